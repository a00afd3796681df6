/*
 * Joins a reading of a store's points settings with a kept command that writes new ones. What is
 * typed lies over the values read; prepare makes a command of both, confirm sends it, and resend
 * calls the same sending without naming a command. Reading waits until the kept command is ready
 * with nothing pending, and rests after a confirmed saving or a discarded command until load asks
 * again.
 */
import { useState } from 'react';
import { isSame } from '#/core/kept/kept';
import { useKeptCommand } from '#/core/kept/useKeptCommand';
import type { Ended } from '#/core/screen/useReading';
import { useReading } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { backLevel } from '#/ui/NativeBack';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { useUnsaved } from '#/ui/useUnsaved';
import type { StoreAccess } from '../../storeRequest';
import { pointsStore } from './keptPoints';
import {
  isOutdated,
  type PointsSettings,
  type PointsSettingsCommand,
  type PointsValues,
  pointsFailure,
  preparedCommand,
  readPointsSettings,
  savePointsSettings,
  type TypedPoints,
} from './pointsSettings';

const unread = 'Impossibile caricare le impostazioni. Riprova senza modificare i valori.';
const wrong = 'Inserisci percentuali da 0 a 100 e un minimo da 0 a 10.000 €, con massimo due decimali.';
const unreleased = 'Impossibile liberare il comando salvato.';

/** A store's points settings: read unless the phone still keeps some whose outcome nobody knows. */
export function usePointsSettings(store: StoreAccess) {
  const { origin, getToken, actorId, storeId } = store;
  const { t } = useAppPreferences();
  const [typed, setTyped] = useState<Partial<TypedPoints>>({});
  const [prepared, setPrepared] = useState<PointsSettingsCommand>();
  const [notice, setNotice] = useState('');
  /** Each asked-for reading begins without what was read before. */
  const [reading, setReading] = useState({ round: 0, isWanted: true });

  // The command is its own record: what prepare built is kept as it is, and savePointsSettings
  // gets that same shape when it is sent.
  const command = useKeptCommand<PointsSettingsCommand, PointsSettingsCommand, void>({
    store: pointsStore(store),
    record: (given) => given,
    send: (sent) => savePointsSettings(store, sent),
    isFinal: isOutdated,
    message: pointsFailure,
    // Whoever can't tell what was sent sees at least what holds.
    refresh: async (): Promise<Ended> => (ready ? {} : settings.read()),
    closing: 'asked',
    tell: ({ message }) => tellElsewhere(getToken, t, 'Impostazioni Nubix', message),
    texts: { done: '', uncleared: pointsFailure(undefined), closed: '' },
  });
  const { ready, damaged, pending, fresh, confirmed, done } = command;
  // Holds the value of done that was already there at the start or at the last load, so an earlier
  // saving is not announced as a new one: saved needs a confirmed command and a done that differs
  // from this.
  const [seen, setSeen] = useState(done);
  const saved = confirmed && done !== seen;

  const settings = useReading<PointsSettings>({
    about: [origin, getToken, actorId, storeId, done, reading.round],
    enabled: ready && pending === null && !saved && reading.isWanted,
    read: (signal) => readPointsSettings(store, signal),
  });
  const { value: view, failure, loading } = settings;
  // Restoring lasts while the kept command is neither ready nor has a message. Once it has one and
  // still isn't ready, cannotRead takes over, unless the record is damaged.
  const isRestoring = !ready && !command.message;
  const cannotRead = failure !== undefined || (!ready && !isRestoring && !damaged);

  function forgetTyped() {
    setTyped({});
    setPrepared(undefined);
    setNotice('');
  }

  // A new round changes what the reading is about. With isWanted false the reading also stays off,
  // until load starts another round with true.
  function startAgain(isWanted: boolean) {
    forgetTyped();
    setReading(({ round }) => ({ round: round + 1, isWanted }));
  }

  // Marking done as seen comes first: as long as saved holds, the reading is disabled. With
  // settings in view they are read again in place; otherwise a new round begins, and the kept
  // command is restored if it wasn't ready.
  async function load() {
    setSeen(done);
    command.hush();
    if (ready && view) {
      // The fields stay meanwhile: without them, what stands below would come up under the finger.
      forgetTyped();
      return settings.read();
    }
    startAgain(true);
    if (!ready) await command.restore();
  }

  function prepare() {
    if (!view?.enabled || !view.values) return;
    try {
      // Typed texts win over the stored ones, so an untouched field goes along with the value it
      // shows. Input that preparedCommand throws on ends in the notice, and what was prepared
      // before stays.
      setPrepared(preparedCommand(storeId, view, { ...shownValues(view.values), ...typed }));
      setNotice('');
    } catch {
      setNotice(wrong);
    }
  }

  async function discard() {
    // After a dismissed command the page waits for load instead of reading by itself. If the
    // dismissal fails, typed and prepared values stay as they were.
    if (await command.dismiss()) startAgain(false);
    else setNotice(unreleased);
  }

  async function send(given?: PointsSettingsCommand) {
    setNotice('');
    await command.send(given);
  }

  const busy = isRestoring || command.busy || loading;
  const shown = shownValues(view?.values);
  const values = { ...shown, ...typed };
  // Compares texts, not touches: a stored 500 shows as "5", and typing "6" and then "5" again
  // leaves nothing unsaved.
  useUnsaved(isSame(values, shown) ? {} : typed, backLevel.page, !busy && !saved && pending === null);
  return {
    view,
    values,
    type: (field: keyof PointsValues, text: string) => setTyped((now) => ({ ...now, [field]: text })),
    command,
    busy,
    /** Nothing can be changed just now. */
    locked: busy || !ready,
    message: notice || (ready && command.message) || (cannotRead ? unread : ''),
    /** On its way for the first time, it still stands where it was confirmed. */
    kept: fresh ? null : pending,
    discardable: command.closable,
    prepared,
    saved,
    load,
    prepare,
    // Drops only the prepared command; the typed texts stay, so the fields can be corrected and
    // prepared again.
    cancel: () => setPrepared(undefined),
    confirm: () => send(prepared),
    resend: () => send(),
    discard,
  };
}

export type PointsSettingsState = ReturnType<typeof usePointsSettings>;

function shownValues(values?: PointsValues | null): TypedPoints {
  // Stored values are hundredths, of a percent or of a euro: 250 shows as "2.5" and 1500 as "15".
  // A missing value shows as an empty text, while a stored 0 shows as "0".
  const shown = (value?: number) => (value === undefined ? '' : String(value / 100));
  return {
    issuanceRateBps: shown(values?.issuanceRateBps),
    maximumSpendBps: shown(values?.maximumSpendBps),
    minimumSpendMinor: shown(values?.minimumSpendMinor),
  };
}
