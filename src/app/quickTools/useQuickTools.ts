import { useEffect, useRef, useState } from 'react';
import { allowedQuickTools, type QuickToolCapabilities } from './catalogue';
import { keptQuickTools, quickToolsStorageKey } from './selection';

type Selection = { key: string; saved: string[] | null; ready: boolean; busy: boolean; error: string };

const unread = (key: string): Selection => ({ key, saved: null, ready: false, busy: false, error: '' });

export type QuickToolsState = ReturnType<typeof useQuickTools>;

/** The quick tools that this person chose on this phone, and those they may choose from. */
export function useQuickTools(origin: string, identity: string, capabilities: QuickToolCapabilities) {
  const key = quickToolsStorageKey(origin, identity);
  const [selection, setSelection] = useState(() => unread(key));
  // What a superseded read or save brings is dropped: each holds the generation it began in.
  const generation = useRef(0);
  const saving = useRef(false);

  // The former person's choice is not shown to the next, not even for one frame.
  if (selection.key !== key) setSelection(unread(key));

  async function read() {
    const mine = ++generation.current;
    saving.current = false;
    setSelection(unread(key));
    try {
      const saved = await keptQuickTools(key).read();
      if (mine === generation.current) setSelection({ ...unread(key), saved, ready: true });
    } catch {
      const error = 'Le preferenze dei tasti veloci non sono leggibili. Riprova.';
      if (mine === generation.current) setSelection({ ...unread(key), error });
    }
  }

  /** Null goes back to the defaults. */
  async function save(chosen: string[] | null) {
    if (!selection.ready || saving.current) return;
    const mine = generation.current;
    saving.current = true;
    setSelection((now) => ({ ...now, busy: true, error: '' }));
    let outcome: Partial<Selection> = { saved: chosen };
    try {
      await (chosen ? keptQuickTools(key).write(chosen) : keptQuickTools(key).clear());
    } catch {
      outcome = {
        error: 'Salvataggio dei tasti veloci non completato. La selezione precedente resta attiva.',
      };
    }
    if (mine !== generation.current) return;
    saving.current = false;
    setSelection((now) => ({ ...now, ...outcome, busy: false }));
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: read anew for another person or origin only
  useEffect(() => {
    void read();
    return () => {
      generation.current++;
    };
  }, [key]);

  const { saved, ready, busy, error } = selection;
  return { saved, ready, busy, error, allowed: allowedQuickTools(capabilities), save, retry: read };
}
