import { decimalEuros } from '#/core/formats/money';
import type { GetToken } from '#/core/requests/exchange';
import type { Language } from '#/i18n/translate';
import { type AttendanceScope, completeAttendanceHistory, readAttendanceState } from './attendance';
import type { AttendanceCommand } from './attendanceCommands';
import { attendanceElapsed, attendanceTime, timeAtWork } from './attendanceFormats';
import type { AttendanceHistoryPage, AttendanceState } from './attendanceRecords';

export type HistoryItem = AttendanceHistoryPage['items'][number];

/** What the time clock shows of one profile, and when the phone had it. */
export type TimeClock = { state: AttendanceState; history: HistoryItem[]; readAt: number };

export type AttendanceAction = AttendanceCommand['action'];
export type Clocking = Exclude<AttendanceAction, 'acceptRules'>;

export async function readTimeClock(
  scope: AttendanceScope,
  getToken: GetToken,
  language: Language,
  stillWanted: () => boolean,
): Promise<TimeClock> {
  const state = await readAttendanceState(scope, getToken, language);
  const readAt = Date.now();
  const history = await completeAttendanceHistory(scope, getToken, state.history, stillWanted);
  return { state, history, readAt };
}

export function offers({ allowedActions, capabilities }: AttendanceState, action: AttendanceAction): boolean {
  const isOn = action === 'acceptRules' ? capabilities.rulesAcceptance : capabilities.personalClock;
  return isOn && allowedActions.includes(action);
}

/** All that a clocking is built on: once this text is another, what was to be confirmed is void. */
export function baseOf(state: AttendanceState): string {
  return JSON.stringify({
    binding: state.expectedBinding,
    session: state.activeSession,
    plan: state.chosenPlan,
    document: state.document,
    acceptance: state.acceptance,
    policy: state.policy,
    supervision: state.supervision,
    actions: state.allowedActions,
    capabilities: state.capabilities,
  });
}

/** What a scanned code asks for, still unchecked; null when the state has nothing to clock. */
export function clockingWith(qr: string, action: Clocking, state: AttendanceState): object | null {
  const { activeSession, chosenPlan, document } = state;
  const command = { ...commandFor(state), action, qr };
  if (action === 'clockOut') {
    return (
      activeSession && {
        ...command,
        sessionId: activeSession.sessionId,
        expectedSessionRevision: activeSession.revision,
      }
    );
  }
  return (
    document && {
      ...command,
      expectedPlanId: chosenPlan?.planId ?? null,
      expectedPlanRevision: chosenPlan?.revision ?? null,
      expectedRulesDigest: document.digest,
    }
  );
}

export function acceptanceOf(
  { documentId, version, digest, language }: NonNullable<AttendanceState['document']>,
  state: AttendanceState,
): object {
  return {
    ...commandFor(state),
    action: 'acceptRules',
    documentId,
    documentVersion: version,
    documentDigest: digest,
    language,
    confirmed: true,
  };
}

function commandFor({ merchantId, profileId, requestKey, expectedBinding }: AttendanceState) {
  return { merchantId, profileId, requestKey, expectedBinding };
}

/** The shifts that were ended, and the hours in all. */
export function worked(history: HistoryItem[]) {
  const minutes = history.reduce((sum, { durationMinutes }) => sum + (durationMinutes ?? 0), 0);
  return { shifts: history.filter(({ clockOut }) => clockOut !== null).length, hours: minutes / 60 };
}

/** The shift that runs, as it stands at this moment of the phone's clock. */
export function runningShift({ state, readAt }: TimeClock, now: number, language: Language) {
  const { activeSession: session, serverNow } = state;
  if (!session) return null;
  const [hours, minutes] = attendanceElapsed(session.clockIn, serverNow, readAt, now)?.split(':') ?? [];
  const time = timeAtWork(session.clockIn, serverNow, readAt, now);
  return {
    since: attendanceTime(session.clockIn, language),
    elapsed: hours === undefined ? '—' : `${hours}h ${Number(minutes)}m`,
    earned: time === undefined ? '' : decimalEuros((time / 3_600_000) * session.rateMinor),
    punctual: session.evidence?.isPunctual === true,
  };
}
