import { useRef, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { type Reading, useReading } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import type { SupervisionScope } from './supervision';

export type MissionReading<T> = Pick<Reading<T>, 'value' | 'failure' | 'loading'> & {
  /** What is shown is what the server last said: commands are built on nothing else. */
  fresh: boolean;
  /** Reads again; false when that failed. */
  read(): Promise<boolean>;
  /** A command is about to change what is shown. */
  invalidate(): void;
};

/** What a screen of shift missions shows. It is read again whenever somebody comes back to the app. */
export function useMissionReading<T>(
  scope: SupervisionScope,
  getToken: GetToken,
  readAll: (stillWanted: () => boolean) => Promise<T>,
): MissionReading<T> {
  const { language } = useAppPreferences().preferences;
  const [isStale, setStale] = useState(false);
  const replies = useRef(0);
  const { value, failure, loading, read } = useReading({
    about: [JSON.stringify(scope), getToken],
    again: [language],
    async read(signal) {
      const reply = await readAll(() => !signal.aborted);
      if (!signal.aborted) {
        replies.current += 1;
        setStale(false);
      }
      return reply;
    },
    onReturn: 0,
    whenSilent: 'tell',
  });

  return {
    value,
    failure,
    loading,
    fresh: value !== undefined && failure === undefined && !isStale,
    async read() {
      const before = replies.current;
      await read();
      return replies.current > before;
    },
    invalidate: () => setStale(true),
  };
}
