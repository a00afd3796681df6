/*
 * Holds the state behind a manager's list of people and carries a decision from its opening to the
 * command that is sent. A decision is opened and filled in, then turned into a confirmation, and
 * only confirming sends the command. One lock reason, worked out anew on each render from the
 * reading, the decision and the running work, stands in the way of these steps. Reading again
 * through `refresh` drops any confirmation and account lookup, since both rest on the earlier
 * data. Changes in the team that are announced from elsewhere wait until nothing is open or
 * running.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { unread } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { useCurrentReading } from '#/core/screen/useCurrentReading';
import { useLatest } from '#/core/screen/useLatest';
import type { Ended } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Share } from '#/ui/kit';
import { type EmployeeScope, readEmployeeRoster } from '../../lifecycle/employeeClient';
import { employeeMessage } from '../../lifecycle/employeeMessages';
import type { EmployeeAccountPreview, EmployeeProfile } from '../../lifecycle/employeeRecords';
import { employeeLocale } from '../../onboarding/employeeLabels';
import { useEmployeeCommand } from '../../onboarding/useEmployeeCommand';
import { onTeamChanged } from '../../teamChanges';
import {
  acceptedRequest,
  archivedPerson,
  linkedAccount,
  type PersonConfirmation,
  refusedImport,
  refusedRequest,
  savedPerson,
} from './confirmations';
import { type Decision, hasChanged, isStillAllowed, reopened } from './decisions';
import type { RecordedFields } from './personFields';
import { lockReason } from './registerLock';
import { useAccountPreview } from './useAccountPreview';

export type RegisterView = 'people' | 'activation';

type Start = {
  initialView: RegisterView;
  initialNew: boolean;
  /**
   * A counter: a new value asks for the form of a new person, whatever the number is.
   */
  newcomers: number;
  onClose(): void;
  inline: boolean;
};

/** A store's people as its manager sees them, and the one decision that is open about them. */
export function usePeopleRegister(scope: EmployeeScope, getToken: GetToken, start: Start) {
  const { preferences, t } = useAppPreferences();
  const locale = employeeLocale(preferences.language);
  const [view, setView] = useState(start.initialView);
  const [search, setSearch] = useState('');
  const [showsFormer, setShowsFormer] = useState(false);
  const [openId, setOpenId] = useState<string>();
  const [decision, setDecision] = useState<Decision | undefined>(
    start.initialNew ? { kind: 'form' } : undefined,
  );
  const [confirmation, setConfirmation] = useState<PersonConfirmation>();
  const [newcomers, setNewcomers] = useState(start.newcomers);
  // State is set during the render, and React then renders again at once. Storing the new count
  // first makes the condition false the next time, without which this would loop. If a decision or
  // confirmation is open, the count is noted but no form opens, then or later.
  if (newcomers !== start.newcomers) {
    setNewcomers(start.newcomers);
    if (!decision && !confirmation) setDecision({ kind: 'form' });
  }
  const [isScanning, setScanning] = useState(false);
  const [problem, setProblem] = useState('');
  const preview = useAccountPreview();

  /** What was asked of data that are being read again holds no more. */
  function dropAnswers() {
    preview.drop();
    setConfirmation(undefined);
  }

  const reading = useCurrentReading({
    about: [getToken],
    read: () => readEmployeeRoster(scope, getToken),
    onLeave: dropAnswers,
  });
  const { value: roster, failure, loading, fresh } = reading;

  function refresh(): Promise<Ended> {
    dropAnswers();
    setProblem('');
    return reading.read();
  }

  const command = useEmployeeCommand(scope, getToken, refresh, reading.invalidate);

  // What is open keeps its data until it closes.
  useTeamChanges(!decision && !confirmation && !command.busy && !loading, reading.read);

  // Compares the open decision with the latest roster, so a decision made on older data locks
  // itself until it is reopened or closed.
  const changed = roster !== undefined && decision !== undefined && hasChanged(decision, roster);
  // `allowed` holds while there is no roster or no decision, so that another reason is told
  // instead. `writable` is the opposite: it needs a roster that says so.
  const reason = lockReason({
    loading,
    fresh,
    changed,
    allowed: !roster || !decision || isStillAllowed(decision, roster),
    ready: command.ready,
    kept: command.pending !== null,
    writable: roster?.writable === true,
    running: command.busy || preview.running,
  });
  const locked = reason !== '';
  // Answers and callbacks can arrive after later renders, so they read the current state here and
  // not the values they were created with.
  const latest = useLatest({ fresh, reason });
  const person = roster?.profiles.find(({ profileId }) => profileId === openId);

  // Called without an argument it closes the decision. A lookup still under way is dropped, or its
  // answer would open a confirmation over something else.
  function open(next?: Decision) {
    preview.drop();
    setProblem('');
    setDecision(next);
  }

  /** What was said of one person is not said of the next. */
  function openPerson(next?: Pick<EmployeeProfile, 'profileId'>) {
    setProblem('');
    command.hush();
    setOpenId(next?.profileId);
  }

  // The only way to a confirmation apart from an account lookup. A lock shows its reason as the
  // problem and leaves the decision as it was.
  function ask(next: PersonConfirmation) {
    if (latest.current.reason) return setProblem(latest.current.reason);
    setProblem('');
    setConfirmation(next);
  }

  // Merges typed values into the open decision and does nothing when none is open, so a late input
  // can't create one.
  function change(part: { account?: string; reason?: string; profileId?: string }) {
    setDecision((now) => now && { ...now, ...part });
  }

  function previewAccount(text: string) {
    if (locked || (decision?.kind !== 'account' && decision?.kind !== 'imported')) return;
    const { profile, kind } = decision;
    setProblem('');
    void preview.ask({
      scope,
      getToken,
      text,
      onFound(account: EmployeeAccountPreview) {
        // The roster may have gone stale while the lookup ran; then the account is not offered for
        // confirmation.
        if (latest.current.fresh) setConfirmation(linkedAccount(profile, kind === 'imported', account, t));
      },
      onFailure: (failed) => setProblem(employeeMessage(failed, unread)),
    });
  }

  /** The scanner gives a code once: what can't be looked up just now waits in its field. */
  function scanned(text: string) {
    setScanning(false);
    // The text is stored before the lookup, which returns silently while the screen is locked.
    change({ account: text });
    previewAccount(text);
  }

  function decide() {
    if (locked || !roster || (decision?.kind !== 'imported' && decision?.kind !== 'request')) return;
    const why = decision.reason.trim();
    if (decision.verdict === 'reject') {
      if (why === '') return setProblem('Inserisci il motivo del rifiuto.');
      return ask(
        decision.kind === 'imported'
          ? refusedImport(decision.profile, why)
          : refusedRequest(decision.request, why),
      );
    }
    // An imported person is accepted by linking an account, through `previewAccount`, so only a
    // refusal is decided here.
    if (decision.kind === 'imported') return;
    const { request, profileId } = decision;
    const profile = roster.profiles.find((one) => one.profileId === profileId);
    // A request may name no person, which is fine. One that names a person who is not in the
    // roster is stopped.
    if (profileId && !profile) {
      return setProblem('I dati sono cambiati. Aggiorna e verifica di nuovo la persona.');
    }
    ask(acceptedRequest(request, profile, t));
  }

  // The lock is checked again because it may have changed since the confirmation opened. Both
  // layers close before sending, so a second press finds nothing to confirm.
  function confirm() {
    if (locked || !confirmation) return;
    setConfirmation(undefined);
    setDecision(undefined);
    void command.send(confirmation.command, confirmation.name);
  }

  // Closes one layer at a time, the topmost first: scanner, confirmation, decision, person, then
  // the page itself.
  function back() {
    if (isScanning) return setScanning(false);
    if (confirmation) return setConfirmation(undefined);
    if (decision) return open();
    if (person) return openPerson();
    // Activation leads back to the people, except when it is shown inline and was the first view;
    // then going back closes the register.
    const isOwnPage = view === 'activation' && !(start.inline && start.initialView === 'activation');
    if (isOwnPage) setView('people');
    else start.onClose();
  }

  return {
    roster,
    locale,
    loading,
    stale: roster !== undefined && !fresh,
    /** What shows is old or missing, and nobody will read again unless they are asked to. */
    waitsForReading: !fresh && !loading && !command.busy,
    message: problem || (failure === undefined ? '' : employeeMessage(failure, unread)),
    command,
    isBusy: loading || command.busy || preview.running,
    locked,
    reason,
    view,
    setView,
    search,
    setSearch,
    showsFormer,
    toggleFormer: () => setShowsFormer(!showsFormer),
    person,
    openPerson,
    decision,
    changed,
    open,
    change,
    reopen: () => setDecision(decision && roster && reopened(decision, roster)),
    // Without a profile in the decision the form is for a new person.
    save(fields: RecordedFields) {
      if (decision?.kind === 'form' && roster) {
        ask(savedPerson(fields, decision.profile, roster, t, locale));
      }
    },
    previewAccount,
    isScanning,
    setScanning,
    scanned,
    decide,
    // Needs no open decision, so a confirmation can stand alone; that is why other code here
    // checks for both.
    archive: (profile: EmployeeProfile) => ask(archivedPerson(profile, t)),
    confirmation,
    // The decision stays open beneath, with what was typed in it.
    cancel: () => setConfirmation(undefined),
    confirm,
    refresh,
    back,
    async share() {
      if (!roster?.activationQr) return;
      setProblem('');
      const content = { message: roster.activationQr, title: 'QR Attivazione Dipendente' };
      // A failed share becomes a message that offers copying by hand, so the promise does not
      // reject.
      await Share.share(content).catch(() =>
        setProblem('Condivisione non disponibile. Tieni premuto il codice per copiarlo.'),
      );
    },
  };
}

/** Reads again once somebody has scanned the store's code, perhaps beside the manager, and nothing else is going on. */
function useTeamChanges(isResting: boolean, read: () => unknown) {
  // Remembers a change that came at a busy moment, until there is time to read.
  const [isOutdated, setOutdated] = useState(false);
  useEffect(() => onTeamChanged(() => setOutdated(true)), []);
  // An effect event sees the newest `read` without being a dependency, so a new function on each
  // render does not run the effect again.
  const catchUp = useEffectEvent(() => {
    // Lowered before reading, so a change announced during the reading raises it again and leads
    // to one more.
    setOutdated(false);
    read();
  });
  useEffect(() => {
    if (isOutdated && isResting) catchUp();
  }, [isOutdated, isResting]);
}

export type PeopleRegister = ReturnType<typeof usePeopleRegister>;
