import { useRef } from 'react';
import { type ReadingOptions, useReading } from '#/core/screen/useReading';

/** A reading that a command can wait for. */
export function useAwaitedReading<T>({ read, ...options }: ReadingOptions<T>) {
  const failure = useRef<unknown>(undefined);
  const reading = useReading<T>({
    ...options,
    read:
      read &&
      (async (signal, held) => {
        failure.current = undefined;
        try {
          return await read(signal, held);
        } catch (error) {
          failure.current = error;
          throw error;
        }
      }),
  });

  /** Reads again, and fails when that does. */
  async function readAgain() {
    await reading.read();
    if (failure.current) throw failure.current;
  }

  return { ...reading, readAgain };
}
