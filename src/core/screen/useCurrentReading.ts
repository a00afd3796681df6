import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { AppState } from 'react-native';
import { onEndedElsewhere } from './endedElsewhere';
import { type Ended, type Reading, type ReadingOptions, useReading } from './useReading';

export type CurrentReading<T> = Pick<Reading<T>, 'value' | 'failure' | 'loading'> & {
  /** What is shown is what the server last said: commands are built on nothing else. */
  fresh: boolean;
  read(): Promise<Ended>;
  /** A command is about to change what is shown. `onRead` is called whenever that was read from then on. */
  invalidate(onRead: () => void): void;
};

type Options<T> = Pick<ReadingOptions<T>, 'about' | 'again'> & {
  /** `stillWanted` is asked between the requests of a long reading. */
  read(stillWanted: () => boolean): Promise<T>;
  /** Somebody has left the app: what they had begun there is dropped. */
  onLeave?(): void;
};

/**
 * What a screen at work reads to build commands on. It counts as current until a command goes out or somebody
 * leaves the app, and is read again when they come back.
 */
export function useCurrentReading<T>(options: Options<T>): CurrentReading<T> {
  const { about, again, read } = options;
  const [isStale, setStale] = useState(false);
  const onRead = useRef<() => void>(undefined);
  const reading = useReading<T>({
    about,
    again,
    async read(signal) {
      const value = await read(() => !signal.aborted);
      if (!signal.aborted) {
        setStale(false);
        onRead.current?.();
      }
      return value;
    },
  });
  const { value, failure, loading, read: readAgain } = reading;

  const changed = useEffectEvent((isActive: boolean) => {
    if (isActive) return void readAgain();
    setStale(true);
    options.onLeave?.();
  });
  useEffect(() => {
    const subscription = AppState.addEventListener('change', (state) => changed(state === 'active'));
    return () => subscription.remove();
  }, []);
  /** Silently: a scanner or a field that somebody is at stays open meanwhile. */
  const catchUp = useEffectEvent(async () => {
    if ((await reading.refresh()).failure) setStale(true);
  });
  useEffect(() => onEndedElsewhere(() => void catchUp()), []);

  return {
    value,
    failure,
    loading,
    fresh: value !== undefined && !isStale && !loading && !failure,
    read: readAgain,
    invalidate(whenRead) {
      setStale(true);
      onRead.current = whenRead;
    },
  };
}
