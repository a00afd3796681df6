import { localParts } from '#/core/formats/storeTime';
import { need } from '../../machine/refusal';
import { type Plan, type Profile, type Session, sha256 } from '../../town/staff';
import { earnedOf, minutesOf } from '../../town/worked';

export const graceMinutes = 5;

/** The clock counts a plan's changes from one. */
export function planView({ merchantId, profileId, revision, ...plan }: Plan) {
  return { ...plan, revision: String(revision + 1) };
}

export function sessionView(session: Session, plans: Plan[]) {
  const { sessionId, clockIn, clockOut, rateMinor, planId, revision } = session;
  const earned = earnedOf(session);
  const plan = plans.find((candidate) => candidate.planId === planId);
  return {
    sessionId,
    revision: String(revision),
    clockIn,
    clockOut,
    rateMinor: rateMinor ?? 0,
    breakMinutes: 0,
    durationMinutes: minutesOf(session),
    earnedMinor: earned === null ? null : String(earned),
    planId,
    sourceShiftId: null,
    evidence: plan ? punctuality(clockIn, plan) : null,
  };
}

function punctuality(clockIn: string, { startsAt, endsAt }: Plan) {
  const late = Math.floor((Date.parse(clockIn) - Date.parse(startsAt)) / 60_000);
  return {
    policy: { graceMinutes },
    policyProvenance: 'employee_explicit',
    expectedStart: localParts(new Date(startsAt)).time,
    expectedEnd: localParts(new Date(endsAt)).time,
    scheduleProvenance: 'plan',
    lateMinutes: Math.max(0, late),
    earlyMinutes: Math.max(0, -late),
    isPunctual: late <= graceMinutes,
  };
}

const pageLength = 25;

export function historyPage(profile: Profile, plans: Plan[], cursor = '0') {
  const { merchantId, profileId, userId: actorId, sessions } = profile;
  const from = Number(cursor);
  need(Number.isInteger(from) && from >= 0, 'INVALID_CURSOR');
  const to = from + pageLength;
  const complete = to >= sessions.length;
  return {
    actorId,
    merchantId,
    profileId,
    complete,
    fingerprint: sha256(sessions),
    nextCursor: complete ? null : String(to),
    items: sessions
      .toReversed()
      .slice(from, to)
      .map((session) => historyItem(session, plans)),
  };
}

function historyItem(worked: Session, plans: Plan[]) {
  const isNative = worked.provenance === 'native';
  const session = sessionView(worked, plans);
  const { sessionId, clockIn, clockOut, durationMinutes, earnedMinor } = session;
  return {
    id: `${worked.provenance}:${sessionId}`,
    sessionId: isNative ? sessionId : null,
    provenance: worked.provenance,
    status: clockOut ? 'completed' : 'in_progress',
    clockIn,
    clockOut,
    durationMinutes,
    earnedMinor,
    session: isNative ? session : null,
  };
}
