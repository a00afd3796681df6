/*
 * Runs a reader for a screen and tells its value, loading and failure. Each reading has its own
 * AbortController: a new read, another account or leaving the screen aborts the one before.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { apiMessage } from '#/core/apiError';
import type { GetToken } from '#/core/exchange';

type Reader<T> = (origin: string, getToken: GetToken, signal: AbortSignal) => Promise<T>;
type Reading<T> = { value?: T; loading: boolean; failure: string };

/** Reads when the screen opens and whenever asked again. Meanwhile, and after a failure, there is no value. */
export function useReading<T>(reader: Reader<T>, origin: string, getToken: GetToken) {
  const [reading, setReading] = useState<Reading<T>>({ loading: true, failure: '' });
  const running = useRef<AbortController>(undefined);

  async function read() {
    running.current?.abort();
    const mine = new AbortController();
    running.current = mine;
    const end = (outcome: Partial<Reading<T>>) => {
      // An aborted reading may still end; its outcome is dropped so that it cannot overwrite the
      // newer one.
      if (!mine.signal.aborted) setReading({ failure: '', ...outcome, loading: false });
    };
    setReading({ loading: true, failure: '' });
    await reader(origin, getToken, mine.signal).then(
      (value) => end({ value }),
      (error) => end({ failure: apiMessage(error) }),
    );
  }

  // Lets the effect call the latest read without running again at each render.
  const start = useEffectEvent(read);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another account is read anew
  useEffect(() => {
    void start();
    return () => running.current?.abort();
  }, [origin, getToken]);

  return { ...reading, read };
}
