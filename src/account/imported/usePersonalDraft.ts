import { useState } from 'react';
import { isSame } from '#/core/kept/kept';
import { keptValue } from '#/core/kept/keptValue';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';

type Notes<T> = {
  /** What was written since the draft was read. */
  written?: T;
  /** What became of the last command. */
  message?: string;
};

/** A draft that stays on the phone until its member deletes it; nothing is kept before they say so. */
export function usePersonalDraft<T>(key: string, initial: T, validate: (value: unknown) => T) {
  const kept = keptValue(key, {
    parse: (text) => validate(JSON.parse(text)),
    most: 12_000,
    // It may say something that its member can still use, once the app reads it again.
    unreadable: 'stays',
  });
  const stored = useReading({ about: [key], read: () => kept.read() });
  const { busy, run } = useOneAction();
  const [{ about, ...notes }, setNotes] = useState<Notes<T> & { about: string }>({ about: key });
  if (about !== key) setNotes({ about: key });

  /** Whatever ends for another key than the one in force is dropped. */
  const note = (news: Notes<T>) => setNotes((now) => (now.about === key ? { ...now, ...news } : now));

  const value = notes.written ?? stored.value ?? initial;
  const isBusy = busy || stored.loading;

  async function write() {
    const isSaved = await succeeds(kept.write(value));
    if (isSaved) stored.replace(value);
    note({
      message: isSaved
        ? 'Bozza salvata su questo dispositivo. Non inviata.'
        : 'Salvataggio non riuscito. La bozza non è confermata.',
    });
  }

  async function clear() {
    const isGone = await succeeds(kept.clear());
    if (isGone) stored.replace(null);
    note(
      isGone
        ? { written: initial, message: 'Bozza locale eliminata.' }
        : { message: 'Eliminazione della bozza non confermata.' },
    );
  }

  return {
    value,
    setValue: (written: T) => note({ written, message: '' }),
    busy: isBusy,
    isUnsaved: !isSame(value, stored.value ?? initial),
    message: notes.message ?? messageOf(stored),
    save: () => void (isBusy || run(write)),
    remove: () => void (isBusy || run(clear)),
  };
}

export type PersonalDraft = Pick<ReturnType<typeof usePersonalDraft>, 'busy' | 'message' | 'save' | 'remove'>;

function messageOf({ value, failure }: { value?: unknown; failure?: unknown }): string {
  if (failure) return 'La bozza salvata non è leggibile.';
  return value ? 'Bozza locale recuperata. Non inviata.' : '';
}

const succeeds = (work: Promise<unknown>) =>
  work.then(
    () => true,
    () => false,
  );
