import { useEffect, useState } from 'react';
import { keptValue } from '#/core/kept/keptValue';
import { launchLink, onLink } from '#/platform/links';
import { type ReferralEntry, referralEntry, referralEntryKey, storedReferral } from './referralLink';

type View = {
  entry?: ReferralEntry;
  /** An Italian text, or "". */
  error: string;
  /** The entry, or that there is none, can be relied on. */
  ready: boolean;
};

type ReferralCapture = View & {
  /** Forgets the stored invitation if it still has this code. */
  clear(code: string): Promise<void>;
};

/** Keeps the invitation of the last link that a person opened, until the enrolment has used it. */
export function useNetworkReferralEntry(origin?: string): ReferralCapture {
  const [view, setView] = useState<View>({ error: '', ready: false });
  const [run, setRun] = useState<ReturnType<typeof capture>>();

  useEffect(() => {
    setView({ error: '', ready: !origin });
    if (!origin) return;
    const started = capture(origin, setView);
    setRun(started);
    return () => {
      started.end();
      setRun(undefined);
    };
  }, [origin]);

  return { ...view, clear: async (code) => run?.clear(code) };
}

/** One run of the capture. `show` is told of changes only while it lasts. */
function capture(origin: string, show: (change: (now: View) => View) => void) {
  const kept = keptValue(referralEntryKey(origin), { parse: storedReferral, unreadable: 'goes' });
  let over = false;
  let captures = 0;
  const update = (change: Partial<View>) => {
    if (!over) show((now) => ({ ...now, ...change }));
  };
  const fail = (error: string) => update({ error, ready: false });

  async function received(link: string) {
    let entry: ReferralEntry | null;
    try {
      entry = referralEntry(link, origin);
    } catch {
      captures++;
      return fail('Link di invito non valido. Chiedi un nuovo link.');
    }
    if (!entry) return;
    const mine = ++captures;
    update({ ready: false });
    let error = '';
    try {
      await kept.write(entry);
    } catch {
      error = 'Impossibile conservare l’invito. Riapri il link prima di registrarti.';
    }
    if (mine === captures) update({ entry, error, ready: !error });
  }

  async function begin() {
    // An invitation that can't be read is none: nobody is kept out of the circuit for it.
    const entry = await kept.read().catch(() => null);
    if (captures === 0) update({ entry: entry ?? undefined, ready: true });
    try {
      const link = await launchLink();
      if (link && captures === 0 && !over) await received(link);
    } catch {
      if (captures === 0) fail('Apertura invito non disponibile. Riapri il link.');
    }
  }

  const stopListening = onLink((link) => void received(link));
  void begin();

  return {
    end() {
      over = true;
      stopListening();
    },
    async clear(code: string) {
      let isUsed = false;
      await kept.change((entry) => {
        isUsed = entry?.code === code;
        return isUsed ? null : entry;
      });
      if (isUsed && !over) {
        show((now) => (now.entry?.code === code ? { ...now, entry: undefined } : now));
      }
    },
  };
}
