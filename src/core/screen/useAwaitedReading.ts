import { useRef } from 'react';
import { type ReadingOptions, useReading } from './useReading';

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
          // A reading that a newer one has overtaken says nothing of that one.
          if (!signal.aborted) failure.current = error;
          throw error;
        }
      }),
  });

  async function ended(again: Promise<void>) {
    await again;
    if (failure.current) throw failure.current;
  }

  return {
    ...reading,
    /** As `read`, and fails when that does. */
    readOrFail: () => ended(reading.read()),
    /** As `refresh`, and fails when that does. */
    refreshOrFail: () => ended(reading.refresh()),
  };
}
