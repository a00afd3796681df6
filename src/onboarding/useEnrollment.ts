import { useState } from 'react';
import { codeOf } from '#/core/requests/errorText';
import { type GetToken, within } from '#/core/requests/exchange';
import { newChatKey } from '#/core/requests/requestKey';
import { createStore, type Store, useStore } from '#/core/screen/store';
import { useOneAction } from '#/core/screen/useOneAction';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import {
  type EnrollmentContext,
  type EnrollmentResult,
  enrollmentContextData,
  enrollmentMessage,
  enrollmentRequest,
  enrollmentResult,
  identityEnrollmentRequest,
  inviteCode,
  sponsorLabel,
} from './enrollment';
import { sendPersonalProfile } from './personalProfile';
import { normalizePhone } from './phoneVerification';
import { emitProfileCreated } from './profileCreated';
import { noCheck, type PhoneCheck, usePhoneCheck } from './usePhoneCheck';
import { useSponsor } from './useSponsor';

export type EnrollmentProps = {
  origin: string;
  getToken: GetToken;
  /** What the identity provider calls the signed-in person. */
  subject: string;
  /** The person has a profile now, or a place in the circuit. */
  onEnrolled(): void;
  /** The invitation captured from a link. */
  referralCode?: string;
  /** False while the captured invitation can't be relied on. */
  referralReady?: boolean;
  /** Forgets the captured invitation. */
  onReferralConsumed?(code: string): Promise<void>;
};

export type DocumentKind = 'privacy' | 'terms';
type PerDocument = Record<DocumentKind, boolean>;
/** Tell whether the person has become a member. */
type Steps = (signal: AbortSignal) => Promise<boolean>;
type Notice = { kind: 'good' | 'error'; texts: string[] };

/** What somebody has typed and done in the card. */
type Draft = {
  context?: EnrollmentContext;
  /** The code, and the invitation from a link that it was typed over: a newer one takes its place. */
  typed: { code: string; over?: string };
  read: PerDocument;
  accepted: PerDocument;
  phone: PhoneCheck;
  /** An enrolment was sent whose answer never came: the next context tells how it ended. */
  unanswered: boolean;
  /** What the person has confirmed is on its way, also after they left. */
  isSending: boolean;
};

const neither: PerDocument = { privacy: false, terms: false };
const emptyDraft: Draft = {
  typed: { code: '' },
  read: neither,
  accepted: neither,
  phone: noCheck,
  unanswered: false,
  isSending: false,
};

const drafts = new WeakMap<GetToken, Store<Draft>>();

/** It waits while the person is on another tab, until they are a member. */
function draftOf(getToken: GetToken): Store<Draft> {
  const kept = drafts.get(getToken);
  if (kept && !kept.now.context?.memberId) return kept;
  const draft = createStore(emptyDraft);
  drafts.set(getToken, draft);
  return draft;
}

export const cardTitle = 'Iscrizione e inviti';
const uncheckedPhone = ['PHONE_REQUIRED', 'PHONE_NOT_VERIFIED'];
const codeForm = /^[A-Za-z0-9_-]{1,128}$/;

function failureText(failure: unknown): string {
  const code = codeOf(failure);
  if (code === 'VERIFIED_EMAIL_REQUIRED') {
    return 'Verifica l’email nel servizio di accesso, poi accedi nuovamente.';
  }
  if (code === 'IDENTITY_CONFLICT') return 'Questo accesso richiede assistenza prima di creare un profilo.';
  return enrollmentMessage(failure);
}

/** Everything that the enrolment card does: one action at a time, each within 15 seconds. */
export function useEnrollment(props: EnrollmentProps) {
  const { origin, getToken, subject, onEnrolled, referralCode, referralReady = true } = props;
  const [draft] = useState(() => draftOf(getToken));
  const { context, typed, read, accepted, isSending } = useStore(draft, (now) => now);
  const [needsProfile, setNeedsProfile] = useState(false);
  const [ownCode, setOwnCode] = useState('');
  const [position, setPosition] = useState<EnrollmentResult & { sponsor: string }>();
  const [notice, setNotice] = useState<Notice>();

  const { t } = useAppPreferences();
  const { busy, run } = useOneAction();
  /** What went wrong with the old entries says nothing of the new ones. */
  const forgetFailure = () => setNotice((now) => (now?.kind === 'error' ? undefined : now));
  const phone = usePhoneCheck(draft, origin, getToken, run, forgetFailure);
  const code = typed.over === referralCode ? typed.code : (referralCode ?? '');
  const typedCode = code.trim();
  const hasCode = codeForm.test(typedCode);
  const isOpen = context?.enabled === true && context.memberId === null;
  const sponsor = useSponsor(origin, getToken, typedCode, isOpen && hasCode && referralReady);

  function editCode(text: string) {
    forgetFailure();
    draft.change({ typed: { code: text, over: referralCode } });
  }

  /** Runs `steps` under one limit; when they made a member of the person, the phone is saved after them. */
  function perform(steps: Steps, isConfirmed = false) {
    if (!referralReady) return;
    return run(async (leaving) => {
      setNotice(undefined);
      if (isConfirmed) draft.change({ isSending: true });
      const signal = isConfirmed ? undefined : leaving;
      const limit = { ms: 15_000, signal, failure: () => new Error('CANCELLED') };
      try {
        const isNewMember = await within(limit, steps);
        if (isNewMember) await savePhone(leaving);
      } catch (failure) {
        if (leaving.aborted && isConfirmed) tellElsewhere(getToken, t, cardTitle, failureText(failure));
        if (codeOf(failure) === 'IDENTITY_NOT_LINKED') setNeedsProfile(true);
        if (uncheckedPhone.includes(codeOf(failure))) phone.ask();
        setNotice({ kind: 'error', texts: [failureText(failure)] });
      }
      if (isConfirmed) draft.change({ isSending: false });
    });
  }

  /** What the person has confirmed goes on when they leave this screen. */
  const carryOut = (steps: Steps) => perform(steps, true);

  async function readContext(signal: AbortSignal) {
    return enrollmentContextData(
      await enrollmentRequest(origin, getToken, 'context', undefined, undefined, signal),
    );
  }

  async function forgetInvitation() {
    if (referralCode) await props.onReferralConsumed?.(referralCode);
  }

  const verifyProfile = () =>
    perform(async (signal) => {
      draft.change({ context: undefined, read: neither, accepted: neither });
      setOwnCode('');
      const found = await readContext(signal);
      draft.change({ context: found });
      // It was made, though the answer or the reading after it got lost.
      if (needsProfile) emitProfileCreated();
      if (found.memberId === null) {
        if (needsProfile) profileMade();
        return false;
      }
      setNeedsProfile(false);
      if (needsProfile || draft.now.unanswered) return confirmed(signal);
      await forgetInvitation();
      return false;
    });

  const createProfile = (fullName: string) =>
    carryOut(async (signal) => {
      const userId = await identityEnrollmentRequest(origin, getToken, fullName, subject, signal);
      const found = await readContext(signal);
      if (found.actorUserId !== userId) throw new Error('ENROLLMENT_FORBIDDEN');
      draft.change({ context: found });
      profileMade();
      return false;
    });

  function profileMade() {
    setNeedsProfile(false);
    setNotice({
      kind: 'good',
      texts: ['Profilo creato. Leggi e accetta i documenti per entrare nel circuito.'],
    });
    onEnrolled();
  }

  const showOwnCode = () =>
    perform(async (signal) => {
      if (!context?.memberId) return false;
      const { actorUserId, memberId } = context;
      const reply = await enrollmentRequest(origin, getToken, 'invite', actorUserId, undefined, signal);
      setOwnCode(inviteCode(reply, memberId));
      return false;
    });

  const enroll = () =>
    carryOut(async (signal) => {
      if (!context?.enabled) return false;
      const { actorUserId, privacyVersion, termsVersion } = context;
      const consents = { privacyAccepted: true, termsAccepted: true, privacyVersion, termsVersion };
      draft.change({ unanswered: true });
      const reply = await enrollmentRequest(
        origin,
        getToken,
        'enroll',
        actorUserId,
        { referralCode: typedCode || null, ...consents },
        signal,
      );
      const result = enrollmentResult(reply);
      const { referrer } = sponsor;
      // A first try without an answer may have named somebody else.
      const isTheirs = referrer?.found && referrer.memberId === result.requestedSponsorId;
      setPosition({ ...result, sponsor: isTheirs ? sponsorLabel(referrer, '') : '' });
      draft.change({ context: { ...context, memberId: result.memberId } });
      return confirmed(signal);
    });

  /** The person is a member now: the invitation that led here has done its work. */
  async function confirmed(signal: AbortSignal): Promise<boolean> {
    let text = 'Registrazione confermata. Nessun bonus per la sola iscrizione.';
    try {
      await forgetInvitation();
    } catch {
      text = 'Registrazione confermata. La rimozione dell’invito locale è da verificare.';
    }
    if (signal.aborted) return false;
    draft.change({ unanswered: false });
    setNotice({ kind: 'good', texts: [text] });
    onEnrolled();
    return true;
  }

  async function savePhone(leaving: AbortSignal) {
    const number = normalizePhone(phone.phone);
    if (!number) return;
    const command = { requestKey: newChatKey(), expectedRevision: 0, changes: { phone: number } };
    await sendPersonalProfile(origin, getToken, command).catch(() => {
      const text = 'Il telefono non è stato salvato: aggiungilo dal Profilo.';
      if (leaving.aborted) return tellElsewhere(getToken, t, cardTitle, text);
      setNotice((now) => now && { ...now, texts: [...now.texts, text] });
    });
  }

  return {
    busy: busy || isSending,
    context,
    needsProfile,
    referralReady,
    code: { typed: code, isSound: typedCode === '' || hasCode, isEmpty: typedCode === '', edit: editCode },
    sponsor,
    phone,
    read,
    accepted,
    markRead: (kind: DocumentKind) => draft.change({ read: { ...read, [kind]: true } }),
    toggle: (kind: DocumentKind) => draft.change({ accepted: { ...accepted, [kind]: !accepted[kind] } }),
    ownCode,
    position,
    notice,
    /** What the phone does by itself. */
    attempt(work: () => Promise<unknown>, failed: string) {
      forgetFailure();
      work().catch(() => setNotice({ kind: 'error', texts: [failed] }));
    },
    verifyProfile,
    createProfile,
    showOwnCode,
    enroll,
  };
}

export type Enrollment = ReturnType<typeof useEnrollment>;
