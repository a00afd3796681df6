import { isUnsound } from './kept';

export const againMs = 2_000;
/** A phone that never tells is asked ever less often. */
const longestMs = 30_000;

/**
 * Reads what the phone keeps, and asks again for as long as it doesn't say. Fails for what was read and doesn't fit, or
 * once nobody waits any more.
 */
export async function readKept<T>(read: () => Promise<T>, isOver: () => boolean): Promise<T> {
  for (let pause = againMs; ; pause = Math.min(2 * pause, longestMs)) {
    try {
      return await read();
    } catch (failure) {
      if (isUnsound(failure) || isOver()) throw failure;
    }
    await new Promise((resolve) => setTimeout(resolve, pause));
  }
}
