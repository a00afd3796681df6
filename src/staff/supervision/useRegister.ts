/*
 * Holds the state of the screen for one register and turns what the person does there into
 * commands. A reading supplies the detail and its full history. Each action goes through
 * `prepare`, which builds a command and puts it up for confirmation; nothing is sent until
 * `confirm` hands it to `command.send`. The snapshot is stored with the form and the confirmation,
 * so that either can be compared with the latest data.
 */
import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useCurrentReading } from '#/core/screen/useCurrentReading';
import { named } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { backLevel, useLeaving, useNativeBack } from '#/ui/NativeBack';
import type { Confirmation } from './MissionParts';
import type { Answers } from './registerAnswers';
import { completeSupervisionPage, readSupervisionDetail, type SupervisionScope } from './supervision';
import type { SupervisionCommand, SupervisionCommands } from './supervisionCommands';
import type { SupervisionDetail, SupervisionEvent } from './supervisionRecords';
import { useSupervisionCommand } from './useSupervisionCommand';

type RegisterAction = 'acceptGuide' | 'saveDraft' | 'submit' | 'amend';
/**
 * The condition is applied to each action separately, so every one keeps its own fields. The
 * omitted ones are filled in by `prepare`.
 */
type Own<Action> = Action extends RegisterAction
  ? Omit<SupervisionCommands[Action], 'merchantId' | 'requestKey' | 'expectedRevision' | 'registerId'>
  : never;

type Read = { detail: SupervisionDetail; events: SupervisionEvent[] };

/** One mission register: what it says, and what is being done with it on this phone. */
export function useRegister(scope: SupervisionScope, getToken: GetToken, onClose: () => void) {
  const { t, preferences } = useAppPreferences();
  const reading = useCurrentReading<Read>({
    about: [JSON.stringify(scope), getToken],
    again: [preferences.language],
    // The detail has to come first because it contains the page of events from which the rest is
    // fetched.
    async read(stillWanted) {
      const detail = await readSupervisionDetail(scope, getToken);
      const events = await completeSupervisionPage(scope, getToken, 'events', detail.events, stillWanted);
      return { detail, events };
    },
  });
  const command = useSupervisionCommand(scope, getToken, reading.read, reading.invalidate);
  /** The register as it was when its form was opened. */
  const [form, setForm] = useState<{ detail: SupervisionDetail; snapshot: string }>();
  const [note, setNote] = useState<string>();
  const [confirmation, setConfirmation] = useState<Confirmation>();

  const detail = reading.value?.detail;
  const snapshot = detail ? snapshotOf(detail) : '';
  const { ready, busy, pending } = command;
  // A pending command blocks new ones until it is settled, and so do data that are out of date.
  const disabled = !reading.fresh || !ready || busy || pending !== null;

  const leaving = useLeaving();
  // Closes one layer at a time, topmost first. A confirmation goes at once, as the form beneath
  // keeps what was typed; the form and the note go through `leaving`.
  function back() {
    if (confirmation) setConfirmation(undefined);
    else if (form) leaving(() => setForm(undefined));
    else if (note !== undefined) leaving(() => setNote(undefined));
    else onClose();
  }
  useNativeBack(true, back, backLevel.step);

  // Store, register, revision and request key come from the detail as last read, not from the
  // caller, so they belong together.
  function prepare(own: Own<RegisterAction>, label: string, summary: string[]) {
    if (disabled || !detail) return;
    const { action, ...fields } = own;
    const { merchantId, registerId, revision } = detail.register;
    const { requestKey } = detail;
    const about = { action, merchantId, requestKey, expectedRevision: revision, registerId };
    setConfirmation({ command: { ...about, ...fields } as SupervisionCommand, label, summary, snapshot });
  }

  return {
    reading,
    command,
    disabled,
    snapshot,
    form,
    note,
    confirmation,
    back,
    setNote,
    openForm: () => detail && setForm({ detail, snapshot }),
    closeForm: () => setForm(undefined),
    cancel: () => setConfirmation(undefined),
    acceptGuide() {
      if (!detail) return;
      const { guide, version } = detail.register;
      // When `t` returns the guide unchanged there is no translation to show, and the text isn't
      // listed twice.
      const translation = t(guide) === guide ? [] : [t('Traduzione di supporto'), t(guide)];
      const summary = [guide, ...translation, named(t, 'Versione', version)];
      prepare({ action: 'acceptGuide', confirmed: true }, 'Ho letto la guida', summary);
    },
    previewAnswers(action: 'saveDraft' | 'submit', answers: Answers, summary: string[]) {
      if (action === 'submit') prepare({ action, answers, confirmed: true }, 'Riepilogo e invio', summary);
      else prepare({ action, answers }, 'Salva bozza', summary);
    },
    previewAmendment(written: string) {
      prepare({ action: 'amend', note: written }, 'Rettifica aggiuntiva', [written]);
    },
    confirm() {
      if (!confirmation) return;
      // The layers close before sending. `confirmation` still holds the command below, because
      // setting state doesn't change the value of this render.
      setConfirmation(undefined);
      setForm(undefined);
      setNote(undefined);
      void command.send(confirmation.command, confirmation.label);
    },
  };
}

/** What answers and confirmations rest on. The history and the anomalies may grow meanwhile. */
function snapshotOf({ register, recipients, signatureName, manager }: SupervisionDetail): string {
  // Snapshots are compared as strings, so any change in these four parts, such as a new revision
  // of the register, yields a different one.
  return JSON.stringify([register, recipients, signatureName, manager]);
}
