import { useRef, useState } from 'react';
import { isSame } from '#/core/kept/kept';
import { partlySaved, personalCommandStore, personalRules } from '#/core/kept/personalCommands';
import { useKeptCommand } from '#/core/kept/useKeptCommand';
import { codeOf } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { newChatKey } from '#/core/requests/requestKey';
import { filledLate } from '#/core/screen/answered';
import { useDraftOf } from '#/core/screen/useDraftOf';
import { useLatest } from '#/core/screen/useLatest';
import { useOneAction } from '#/core/screen/useOneAction';
import type { Ended } from '#/core/screen/useReading';
import { filled } from '#/i18n/filled';
import type { PersonalDetails, PersonalProfileView } from '#/member/accountViews';
import {
  type PersonalProfileChanges,
  type PersonalProfileCommand,
  personalProfileCommand,
  personalProfileMessage,
  sendPersonalProfile,
} from '#/onboarding/personalProfile';
import { useAppPreferences } from '#/ui/AppPreferences';
import { backLevel } from '#/ui/NativeBack';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { useUnsaved } from '#/ui/useUnsaved';
import { addressMessage } from '../addresses/addresses';
import { type HomeFields, syncHomeAddress } from '../addresses/homeAddress';
import { addressHere } from './addressHere';
import {
  changesFromDraft,
  draftFromDetails,
  type FieldErrors,
  type ProfileDraft,
  profileFieldErrors,
  typedSince,
} from './profileDraft';

export type ProfileEditorProps = {
  origin: string;
  getToken: GetToken;
  profile: PersonalProfileView;
  /** The service has another profile than the one shown: it is to be read again, for a form that goes on from here. */
  onSaved(next: Beginning): void;
  /** Reads the profile again under the open form. */
  refresh(): Promise<Ended>;
  onClose(): void;
  /** A plain block of a page that its host scrolls. */
  embedded?: boolean;
  /** The host has closed the form, and still holds it. */
  isClosed?: boolean;
  beginning?: Beginning;
};

/** What a form opens with that takes the place of a saved one. */
export type Beginning = {
  message: Message;
  /** What is still to be saved. */
  typed: Partial<ProfileDraft>;
};

export type Message = {
  text: string;
  kind: 'error' | 'good' | 'info';
  /** It is about a change that was sent again: the button for that is far above the form's end. */
  isAbove?: boolean;
};
const silence: Message = { text: '', kind: 'info' };
const saved: Message = { text: 'Modifiche salvate.', kind: 'good' };

/** A change of the profile stays on the phone from before its first sending until the service has answered. */
const profileCommandStore = personalCommandStore('personal-profile', personalProfileCommand, 12_000);

/** The profile being edited, and its way to the service. */
export function useProfileEditor(props: ProfileEditorProps) {
  const { origin, getToken, profile, onSaved, refresh, onClose, isClosed, beginning } = props;
  const { accountId, editing } = profile;
  const { t } = useAppPreferences();
  const begun = beginning && { ...draftFromDetails(profile.details), ...beginning.typed };
  const { draft, source, change, drop } = useDraftOf(
    profile,
    ({ details }) => draftFromDetails(details),
    begun,
  );
  const latest = useLatest(draft);
  const closed = useLatest(isClosed);
  /** The form as its last change went out. */
  const [sent, setSent] = useState<ProfileDraft>();
  const [errors, setErrors] = useState<FieldErrors>({});
  /** Takes the place of what was last said of a change. */
  const [note, setNote] = useState<Message | undefined>(() => {
    const message = beginning?.message;
    // What was written since may be just what the waiting change says.
    const isAllSaved = message?.kind === 'info' && isSame(begun, draftFromDetails(profile.details));
    return isAllSaved ? { ...message, ...saved } : message;
  });
  const [locating, setLocating] = useState(false);
  const { busy, run } = useOneAction();
  /** Why the change that this form sends was refused. */
  const refusal = useRef<unknown>(undefined);
  const isSending = useRef(false);

  const complain = (text: string) => setNote({ text, kind: 'error' });

  const command = useKeptCommand<PersonalProfileCommand, PersonalProfileCommand, string>({
    ...personalRules,
    store: profileCommandStore(origin, accountId),
    record: (next) => {
      setSent(draft);
      return next;
    },
    send: (next) =>
      deliver(next).catch((failure) => {
        refusal.current = failure;
        throw failure;
      }),
    // A service that doesn't take changes yet says that the phone keeps this one: so it does, until it is discarded.
    isFinal: (failure, again) =>
      codeOf(failure) !== 'PERSONAL_PROFILE_UNAVAILABLE' && personalRules.isFinal(failure, again),
    message: personalProfileMessage,
    texts: {
      ...personalRules.texts,
      unread: '',
      unsaved: 'Impossibile salvare la modifica sul telefono. Riprova.',
    },
    // What this form has sent itself is read by whoever hears of it.
    refresh: async () => (isSending.current ? {} : refresh()),
    tell: ({ message, done }) => tellElsewhere(getToken, t, 'Il mio profilo', message || (done?.reply ?? '')),
  });
  const { pending, fresh } = command;
  const isBusy = busy || command.busy;
  const isKept = pending !== null && !fresh;
  const recorded = draftFromDetails(source.details);
  const isUnsaved = !isSame(draft, (isKept && sent) || recorded);
  useUnsaved(draft, backLevel.workspace, isUnsaved && !isBusy, true);

  /** Changes the profile, then the address book with it. Gives what to say if that failed. */
  async function deliver(next: PersonalProfileCommand): Promise<string> {
    await sendPersonalProfile(origin, getToken, next);
    try {
      await syncHomeAddress(origin, getToken, homeAfter(next.changes, profile.details), newChatKey());
      return '';
    } catch (error) {
      const partly = t(
        'Profilo salvato, ma l’indirizzo Casa non è stato aggiornato. {reason} Premi Salva per riprovare.',
      );
      return filled(partly, { reason: t(addressMessage(error)) });
    }
  }

  function edit(changes: Partial<ProfileDraft>) {
    change((now) => ({ ...now, ...changes }));
    setErrors((now) => Object.fromEntries(Object.entries(now).filter(([field]) => !(field in changes))));
    setNote(silence);
  }

  /** An embedded form stays where it is: at least it is as it was. */
  function cancel() {
    drop();
    setSent(undefined);
    setErrors({});
    setNote(silence);
    onClose();
  }

  /** Sends the kept change if there is one, or else this one. */
  async function send(leaving: AbortSignal, next?: PersonalProfileCommand) {
    setNote(undefined);
    refusal.current = undefined;
    isSending.current = true;
    const done = await command.send(next);
    isSending.current = false;
    const said = (outcome: Message): Message => {
      const isUnseen = closed.current && !leaving.aborted && outcome !== saved;
      if (isUnseen) tellElsewhere(getToken, t, 'Il mio profilo', outcome.text);
      return { ...outcome, isAbove: next === undefined };
    };
    if (done) {
      // Whatever was typed here is newer than a change from before this form.
      const asSent = (done.pending === next ? draft : sent) ?? recorded;
      const typed = typedSince(asSent, latest.current);
      const end = Object.keys(typed).length === 0 ? saved : partlySaved;
      onSaved({ message: said(done.reply ? { text: done.reply, kind: 'error' } : end), typed });
      if (!done.reply && !leaving.aborted) onClose();
    } else if (refusal.current) {
      const message = said({ text: personalProfileMessage(refusal.current), kind: 'error' });
      setNote(message);
      if (codeOf(refusal.current) === 'PERSONAL_PROFILE_CHANGED') {
        onSaved({ message, typed: typedSince(recorded, latest.current) });
      }
    }
  }

  async function save(leaving: AbortSignal) {
    const { details, revision } = source;
    if (editing !== 'editable' || revision === null) return;
    const found = profileFieldErrors(draft);
    setErrors(found);
    const count = Object.keys(found).length;
    if (count > 0) {
      const text = t('Controlla i campi evidenziati in rosso: {count} da correggere.');
      return complain(filled(text, { count }));
    }

    let changes: PersonalProfileChanges;
    try {
      changes = changesFromDraft(draft, details);
    } catch {
      return complain('Controlla i dati: foto e testi nei limiti.');
    }
    if (Object.keys(changes).length === 0) return alignAddress(leaving);
    await send(leaving, { requestKey: newChatKey(), expectedRevision: revision, changes });
  }

  /** Nothing changed in the profile, but the address book may have gone its own way. */
  async function alignAddress(leaving: AbortSignal) {
    // A second tap finds done what the first one did.
    const wasSaved = note?.kind === 'good';
    setNote(silence);
    let wasNeeded: boolean;
    try {
      wasNeeded = await syncHomeAddress(origin, getToken, draft, newChatKey());
    } catch (error) {
      const isUnseen = leaving.aborted || closed.current;
      if (isUnseen) tellElsewhere(getToken, t, 'Il mio profilo', addressMessage(error));
      return complain(addressMessage(error));
    }
    setNote(wasNeeded || wasSaved ? saved : { text: 'Nessuna modifica da salvare.', kind: 'info' });
    if (wasNeeded && !leaving.aborted) onClose();
  }

  async function discard() {
    if (await command.dismiss()) setNote(silence);
  }

  async function locate() {
    if (locating) return;
    setLocating(true);
    setNote(silence);
    const { found, text } = await addressHere();
    if (found) {
      change((now) =>
        filledLate(now, draft, {
          address: found.address,
          city: found.city ?? draft.city,
          postalCode: found.postalCode ?? draft.postalCode,
          country: found.country ?? draft.country,
        }),
      );
    }
    // What was saved meanwhile has a word of its own.
    setNote((now) => (now === silence ? { text, kind: found ? 'info' : 'error' } : now));
    setLocating(false);
  }

  // Whoever left while it was sent, and came back, hears here that it was done, or only in part.
  const isDone = command.done?.reply === '' && !command.message;
  const ended: Message = isDone
    ? saved
    : { text: command.message || (command.done?.reply ?? ''), kind: 'error' };
  const message = note ?? ended;
  return {
    draft,
    edit,
    cancel,
    errors,
    message,
    busy: isBusy,
    locating,
    locate,
    isKept,
    save: () => run(save),
    sendAgain: () => run((leaving) => send(leaving)),
    discard: () => run(discard),
  };
}

/** Where the member lives once the change is made; what the form says meanwhile may be another matter. */
function homeAfter(changes: PersonalProfileChanges, details: PersonalDetails | null): HomeFields {
  const { address, city, postal_code, phone } = { ...details, postal_code: details?.postalCode, ...changes };
  return { address: address ?? '', city: city ?? '', postalCode: postal_code ?? '', phone: phone ?? '' };
}
