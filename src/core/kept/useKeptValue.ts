import { useEffect, useRef, useState } from 'react';
import type { Kept } from './kept';

type State<T> = {
  /** As the phone has it; null when it keeps none, or has not said yet. */
  value: T | null;
  /** The phone has said what it keeps: nothing is saved before. */
  ready: boolean;
  busy: boolean;
  failure: 'read' | 'save' | null;
};

export type KeptValue<T> = State<T> & {
  /** Shows a value once the phone has it; null lets it go. Ignored while another one is being saved. */
  save(value: T | null): Promise<void>;
  read(): Promise<void>;
};

const unread = { value: null, ready: false, busy: false, failure: null };

/** A kept value on a screen. Another key is another value: nothing of the old one shows any more. */
export function useKeptValue<T>(kept: Kept<T>): KeptValue<T> {
  const { key } = kept;
  const [{ key: shown, ...state }, setState] = useState<State<T> & { key: string }>({ ...unread, key });
  // What a superseded read or save brings is dropped: each holds the generation it began in.
  const generation = useRef(0);
  const saving = useRef(false);
  const change = (changes: Partial<State<T>>) => setState((now) => ({ ...now, ...changes }));

  if (shown !== key) setState({ ...unread, key });

  async function read() {
    const mine = ++generation.current;
    saving.current = false;
    change({ ready: false, busy: false, failure: null });
    const outcome = await kept.read().then(
      (value) => ({ value, ready: true }),
      () => ({ failure: 'read' as const }),
    );
    if (mine === generation.current) change(outcome);
  }

  async function save(value: T | null) {
    if (!state.ready || saving.current) return;
    const mine = generation.current;
    saving.current = true;
    change({ busy: true, failure: null });
    const saved = value === null ? kept.clear() : kept.write(value);
    const outcome = await saved.then(
      () => ({ value }),
      () => ({ failure: 'save' as const }),
    );
    if (mine !== generation.current) return;
    saving.current = false;
    change({ ...outcome, busy: false });
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: read anew for another key only
  useEffect(() => {
    void read();
    return () => {
      generation.current++;
    };
  }, [key]);

  return { ...state, save, read };
}
