import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { GetToken } from '../requests/exchange';

type Reader<T> = (origin: string, getToken: GetToken, signal: AbortSignal) => Promise<T>;

type Reading<T> = {
  value?: T;
  /** When the value came, or 0 without one. */
  readAt: number;
  loading: boolean;
  failure?: unknown;
};

const beginning = { loading: true, readAt: 0 };

/**
 * Reads when the screen opens and whenever asked again. What was read before stays until the next reading has
 * ended, and only the newest is heard; a failed one leaves no value.
 */
export function useReading<T>(reader: Reader<T>, origin: string, getToken: GetToken) {
  const [reading, setReading] = useState<Reading<T>>(beginning);
  const running = useRef<AbortController>(undefined);

  async function read() {
    running.current?.abort();
    const mine = new AbortController();
    running.current = mine;
    const end = (outcome: Partial<Reading<T>>) => {
      if (!mine.signal.aborted) setReading({ readAt: 0, ...outcome, loading: false });
    };
    setReading(({ value, readAt }) => ({ value, readAt, loading: true }));
    await reader(origin, getToken, mine.signal).then(
      (value) => end({ value, readAt: Date.now() }),
      (failure) => end({ failure }),
    );
  }

  const start = useEffectEvent(read);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another account is read anew
  useEffect(() => {
    setReading(beginning);
    void start();
    return () => running.current?.abort();
  }, [origin, getToken]);

  return { ...reading, read };
}
