import { randomUUID } from 'expo-crypto';

/** The key by which the server knows a command sent again. */
export function newChatKey(): string {
  return phoneKey() || patternKey();
}

/** Keeps one key as long as what is sent stays the same, until it is `done`: sent again, it is done once. */
export function keyKeeper() {
  let kept: { content: string; requestKey: string } | undefined;
  return {
    keyFor(content: string): string {
      if (kept?.content !== content) kept = { content, requestKey: newChatKey() };
      return kept.requestKey;
    },
    done() {
      kept = undefined;
    },
  };
}

function phoneKey(): string | undefined {
  try {
    return randomUUID();
  } catch {
    return undefined;
  }
}

function patternKey(): string {
  return 'xxxxxxxx-xxxx-4xxx-yxxx-xxxxxxxxxxxx'.replace(/[xy]/g, (place) => {
    const random = Math.floor(Math.random() * 16);
    return (place === 'x' ? random : 8 + (random & 3)).toString(16);
  });
}
