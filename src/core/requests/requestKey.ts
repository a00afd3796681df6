import { randomUUID } from 'expo-crypto';

/**
 * The key by which the server knows a command sent again. A screen keeps one key while the command's
 * content stays the same.
 */
export function newChatKey(): string {
  return phoneKey() || patternKey();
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
