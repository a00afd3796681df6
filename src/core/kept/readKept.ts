import { isUnsound } from './kept';

const againMs = 2_000;
const longestMs = 30_000;

/** How long a phone that doesn't tell what it keeps is left alone: ever longer, the more often that was. */
export const pauseAfter = (silences: number) => Math.min(againMs * 2 ** (silences - 1), longestMs);

/**
 * Reads what the phone keeps, and asks again for as long as it doesn't say. After the second time `onSilence` may tell
 * whoever waits. Fails for what was read and doesn't fit, or once nobody waits any more.
 */
export async function readKept<T>(
  read: () => Promise<T>,
  isOver: () => boolean,
  onSilence?: () => void,
): Promise<T> {
  for (let silences = 1; ; silences++) {
    try {
      return await read();
    } catch (failure) {
      if (isUnsound(failure) || isOver()) throw failure;
    }
    if (silences === 2) onSilence?.();
    await new Promise((resolve) => setTimeout(resolve, pauseAfter(silences)));
  }
}
