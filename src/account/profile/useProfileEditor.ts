import { useEffect, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { newChatKey } from '#/core/requests/requestKey';
import { useOneAction } from '#/core/screen/useOneAction';
import { filled } from '#/i18n/filled';
import type { PersonalDetails, PersonalProfileView } from '#/member/accountViews';
import {
  type PersonalProfileChanges,
  type PersonalProfileCommand,
  PersonalProfileError,
  personalProfileMessage,
  sendPersonalProfile,
} from '#/onboarding/personalProfile';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { addressMessage } from '../addresses/addresses';
import { type HomeFields, syncHomeAddress } from '../addresses/homeAddress';
import { addressHere } from './addressHere';
import {
  clearPersonalProfilePending,
  persistPersonalProfilePending,
  restorePersonalProfilePending,
} from './keptProfileCommand';
import {
  changesFromDraft,
  draftFromDetails,
  type FieldErrors,
  type ProfileDraft,
  profileFieldErrors,
} from './profileDraft';

export type ProfileEditorProps = {
  origin: string;
  getToken: GetToken;
  profile: PersonalProfileView;
  /** The service has another profile than the one shown: it is to be read again, and the outcome told. */
  onSaved(outcome: Message): void;
  onClose(): void;
  /** A plain block of a page that its host scrolls. */
  embedded?: boolean;
  /** What a form begins with that takes the place of a saved one. */
  firstMessage?: Message;
};

export type Message = { text: string; kind: 'error' | 'good' | 'info' };
const silence: Message = { text: '', kind: 'info' };
const saved: Message = { text: 'Modifiche salvate.', kind: 'good' };

/** The profile being edited, and its way to the service. */
export function useProfileEditor(props: ProfileEditorProps) {
  const { origin, getToken, profile, onSaved, onClose, embedded, firstMessage = silence } = props;
  const { accountId, details, editing, revision } = profile;
  const { t } = useAppPreferences();
  const [draft, setDraft] = useState(() => draftFromDetails(details));
  const [errors, setErrors] = useState<FieldErrors>({});
  const [message, setMessage] = useState(firstMessage);
  const [kept, setKept] = useState<PersonalProfileCommand | null>(null);
  const [locating, setLocating] = useState(false);
  const { busy, run } = useOneAction();

  const complain = (text: string) => setMessage({ text, kind: 'error' });

  useEffect(() => {
    let isOpen = true;
    restorePersonalProfilePending(origin, accountId).then(
      (command) => {
        if (isOpen && command) setKept(command);
      },
      () => undefined,
    );
    return () => {
      isOpen = false;
    };
  }, [origin, accountId]);

  function edit(changes: Partial<ProfileDraft>) {
    setDraft((now) => ({ ...now, ...changes }));
    setErrors((now) => Object.fromEntries(Object.entries(now).filter(([field]) => !(field in changes))));
    setMessage(silence);
  }

  /** An embedded form stays where it is: at least it is as it was. */
  function cancel() {
    setDraft(draftFromDetails(details));
    setErrors({});
    setMessage(silence);
    onClose();
  }

  async function deliver(command: PersonalProfileCommand, leaving: AbortSignal, again: boolean) {
    setMessage(silence);
    try {
      await sendPersonalProfile(origin, getToken, command);
    } catch (error) {
      return refused(command, error, leaving, again);
    }
    // A copy that can't be deleted is at worst sent once more, under the same key.
    await forget();
    if (!leaving.aborted) onSaved(saved);
    try {
      await syncHomeAddress(origin, getToken, homeAfter(command.changes, details), newChatKey());
    } catch (error) {
      const partly = t(
        'Profilo salvato, ma l’indirizzo Casa non è stato aggiornato. {reason} Premi Salva per riprovare.',
      );
      const text = filled(partly, { reason: t(addressMessage(error)) });
      complain(text);
      // An embedded form is gone by now, with its message line.
      if (embedded) tellElsewhere(getToken, t, 'Il mio profilo', text);
      return;
    }
    onClose();
  }

  async function refused(
    command: PersonalProfileCommand,
    error: unknown,
    leaving: AbortSignal,
    again: boolean,
  ) {
    const text = personalProfileMessage(error);
    if (leaving.aborted) tellElsewhere(getToken, t, 'Il mio profilo', text);
    if (isOpenEnded(error, again)) {
      setKept(command);
      return complain(text);
    }
    await forget();
    const isOutdated = error instanceof PersonalProfileError && error.message === 'PERSONAL_PROFILE_CHANGED';
    if (isOutdated && !leaving.aborted) onSaved({ text, kind: 'error' });
    complain(text);
  }

  async function forget() {
    await clearPersonalProfilePending(origin, accountId).catch(() => undefined);
    setKept(null);
  }

  async function save(leaving: AbortSignal) {
    if (editing !== 'editable' || revision === null) return;
    const found = profileFieldErrors(draft);
    setErrors(found);
    const count = Object.keys(found).length;
    if (count > 0) {
      const text = t('Controlla i campi evidenziati in rosso: {count} da correggere.');
      return complain(filled(text, { count }));
    }

    const changes = possibleChanges(draft, details);
    if (!changes) return complain('Controlla i dati: foto e testi nei limiti.');
    if (Object.keys(changes).length === 0) return alignAddress(leaving);

    const command = { requestKey: newChatKey(), expectedRevision: revision, changes };
    try {
      await persistPersonalProfilePending(origin, accountId, command);
    } catch {
      return complain('Impossibile salvare la modifica sul telefono. Riprova.');
    }
    await deliver(command, leaving, false);
  }

  /** Nothing changed in the profile, but the address book may have gone its own way. */
  async function alignAddress(leaving: AbortSignal) {
    setMessage(silence);
    let wasNeeded: boolean;
    try {
      wasNeeded = await syncHomeAddress(origin, getToken, draft, newChatKey());
    } catch (error) {
      return complain(addressMessage(error));
    }
    setMessage(wasNeeded ? saved : { text: 'Nessuna modifica da salvare.', kind: 'info' });
    if (wasNeeded && !leaving.aborted) onClose();
  }

  async function discard() {
    try {
      await clearPersonalProfilePending(origin, accountId);
      setKept(null);
      setMessage(silence);
    } catch {}
  }

  async function locate() {
    if (locating) return;
    setLocating(true);
    setMessage(silence);
    const { found, text } = await addressHere();
    if (found) {
      setDraft((now) => ({
        ...now,
        address: found.address,
        city: found.city ?? now.city,
        postalCode: found.postalCode ?? now.postalCode,
        country: found.country ?? now.country,
      }));
      setMessage({ text, kind: 'info' });
    } else complain(text);
    setLocating(false);
  }

  return {
    draft,
    edit,
    cancel,
    errors,
    message,
    busy,
    locating,
    locate,
    isKept: kept !== null,
    save: () => run(save),
    sendAgain: () =>
      run(async (leaving) => {
        if (kept) await deliver(kept, leaving, true);
      }),
    discard: () => run(discard),
  };
}

function possibleChanges(
  draft: ProfileDraft,
  details: PersonalDetails | null,
): PersonalProfileChanges | null {
  try {
    return changesFromDraft(draft, details);
  } catch {
    return null;
  }
}

/** Whether the service may still have made the change, or may yet make it. */
function isOpenEnded(error: unknown, again: boolean): boolean {
  if (error instanceof PersonalProfileError && error.retryable) return true;
  // Without a way in, a change sent again was not answered: what became of it the first time stays open.
  const isOutside = !(error instanceof PersonalProfileError) || error.message === 'UNAUTHENTICATED';
  return again && isOutside;
}

/** Where the member lives once the change is made; what the form says meanwhile may be another matter. */
function homeAfter(changes: PersonalProfileChanges, details: PersonalDetails | null): HomeFields {
  const now = {
    address: details?.address,
    city: details?.city,
    postal_code: details?.postalCode,
    phone: details?.phone,
    ...changes,
  };
  return {
    address: now.address ?? '',
    city: now.city ?? '',
    postalCode: now.postal_code ?? '',
    phone: now.phone ?? '',
  };
}
