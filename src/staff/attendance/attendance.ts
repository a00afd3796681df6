import { distinct } from '#/core/checks/check';
import { cashRequest, soundReader } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';
import type { Language } from '#/i18n/translate';
import {
  type AttendanceContext,
  type AttendanceHistoryPage,
  type AttendanceState,
  attendanceContext,
  attendanceHistoryPage,
  attendanceState,
} from './attendanceRecords';

const unsound = 'INVALID_ATTENDANCE_RESPONSE';
const read = soundReader('employee-attendance', unsound);

/** One staff profile of the signed-in person. */
export type AttendanceScope = { origin: string; actorId: string; merchantId: string; profileId: string };

export async function readAttendanceContext(
  origin: string,
  getToken: GetToken,
  actorId?: string,
): Promise<AttendanceContext> {
  const command = { action: 'context' };
  const context = await read({ origin, actorId }, getToken, command, attendanceContext);
  if (actorId && context.actorId !== actorId) throw unverified();
  return context;
}

export async function readAttendanceState(
  scope: AttendanceScope,
  getToken: GetToken,
  language: Language,
): Promise<AttendanceState> {
  const { merchantId, profileId } = scope;
  const command = { action: 'profileState', merchantId, profileId, language };
  const state = await read(scope, getToken, command, attendanceState);
  const asked =
    isOf(scope, state) &&
    isOf(scope, state.history) &&
    (state.document === null || state.document.language === language);
  if (!asked) throw unverified();
  return state;
}

export function isOf(scope: AttendanceScope, record: Omit<AttendanceScope, 'origin'>): boolean {
  return (
    record.actorId === scope.actorId &&
    record.merchantId === scope.merchantId &&
    record.profileId === scope.profileId
  );
}

const mostCursors = 1000;

/**
 * All that a profile has worked, from its first page on; nothing once the caller doesn't want it any more. A page
 * of another fingerprint means that something was added or changed meanwhile.
 */
export async function completeAttendanceHistory(
  scope: AttendanceScope,
  getToken: GetToken,
  first: AttendanceHistoryPage,
  stillWanted: () => boolean,
): Promise<AttendanceHistoryPage['items']> {
  const { origin, actorId, merchantId, profileId } = scope;
  const cursors = new Set<string>();
  const items: AttendanceHistoryPage['items'] = [];
  let page: unknown = first;
  while (stillWanted()) {
    if (!attendanceHistoryPage(page) || !isOf(scope, page) || page.fingerprint !== first.fingerprint) {
      throw new Error('ATTENDANCE_HISTORY_CHANGED');
    }
    items.push(...page.items);
    const cursor = page.nextCursor;
    if (cursor === null) {
      if (!distinct(items.map(({ provenance, id }) => `${provenance}:${id}`))) throw unverified();
      return items;
    }
    if (cursors.has(cursor) || cursors.size >= mostCursors) throw unverified();
    cursors.add(cursor);
    const command = { action: 'history', merchantId, profileId, cursor };
    page = await cashRequest(origin, getToken, command, actorId, 'employee-attendance');
  }
  return [];
}

function unverified(): Error {
  return new Error(unsound);
}
