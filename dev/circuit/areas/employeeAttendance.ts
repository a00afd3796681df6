/*
 * Shows a worker how things stand with their attendance. The context lists the stores where the
 * person is on the staff or has asked to be; profileState takes one of the person's own profiles
 * and gathers the rules, the plans, the open session and the history. What may be done next
 * follows from the status, the accepted rules and the open session. No profile is changed here;
 * only the plans are stored, when first asked for.
 */
import type { Circuit } from '../machine/call';
import { type Command, commandArea } from '../machine/commandArea';
import { need } from '../machine/refusal';
import { conductRules } from '../town/conductRules';
import { bindingOf, openSession, type Profile, type Session, sha256, staffOf } from '../town/staff';
import { storeTime } from '../town/storeClock';

const capabilities = {
  personalClock: true,
  rulesAcceptance: true,
  history: true,
  rewards: false,
  moneyTransfer: false,
  physicalPresenceProof: false,
};

/** Where a person may clock, and how things stand there. */
export const employeeAttendance = commandArea('employee-attendance', {
  context,
  profileState: ({ person, body, circuit }) => {
    const profile = staffOf(circuit).profiles.find(({ profileId }) => profileId === body.profileId);
    // An unknown profile, somebody else's, and one at a store other than the one named all end in
    // the same refusal.
    const isOwn = profile?.userId === person.userId && profile.merchantId === body.merchantId;
    need(isOwn, 'ATTENDANCE_FORBIDDEN');
    return state(profile, body.language, circuit);
  },
});

function context({ person, circuit }: Command) {
  const { profiles, activations } = staffOf(circuit);
  const own = profiles.filter(({ userId }) => userId === person.userId);
  // Only open requests are taken. An approved one has led to a profile, which is listed already,
  // and would show the store twice.
  const asked = activations.filter(
    ({ accountId, status }) => accountId === person.userId && status === 'pending_approval',
  );
  // Profiles and requests share one form. A request's status is 'pending_approval', so its active
  // is false.
  const entry = (merchantId: string, profileId: string, status: string) => ({
    merchantId,
    profileId,
    merchantName: storeName(merchantId, circuit),
    displayName: person.name,
    status,
    expectedBinding: bindingOf(person),
    active: status === 'active',
  });
  return {
    actorId: person.userId,
    available: true,
    writable: true,
    reason: null,
    capabilities,
    registrations: [
      ...own.map(({ merchantId, profileId, status }) => entry(merchantId, profileId, status)),
      // Until the store decides, a request stands in for the profile that it may become.
      ...asked.map(({ merchantId, activationId, status }) => entry(merchantId, activationId, status)),
    ],
  };
}

function storeName(merchantId: string, circuit: Circuit): string {
  return circuit.stores.find(({ id }) => id === merchantId)?.name ?? '';
}

function state(profile: Profile, language: string, circuit: Circuit) {
  const { merchantId, profileId, userId, rulesAcceptedAt } = profile;
  const rules = conductRules(language);
  const digest = sha256(rules.body);
  const now = circuit.now();
  // Without an open session this is null, and activeSession below is null too.
  const open = openSession(profile);
  // The first plan also serves as the chosen one, so the order in which plansOf builds them
  // matters.
  const plans = plansOf(profile, circuit);
  const scope = { actorId: userId, merchantId, profileId };
  // The history is shown newest first through a reversed copy. The stored sessions must keep their
  // order, because other code takes the last of them as the latest.
  return {
    ...scope,
    merchantName: storeName(merchantId, circuit),
    displayName: profile.displayName,
    status: profile.status,
    expectedBinding: bindingOf(profile),
    requestKey: profile.requestKey,
    serverNow: new Date(now).toISOString(),
    timeZone: 'Europe/Brussels',
    writable: true,
    capabilities,
    allowedActions: allowedActions(profile),
    reasons: rulesAcceptedAt ? [] : ['ATTENDANCE_RULES_REQUIRED'],
    document: { ...rules, digest },
    acceptance: rulesAcceptedAt && {
      acceptanceId: profileId,
      acceptedAt: rulesAcceptedAt,
      digest,
      language: rules.language,
    },
    legacyAcceptance: { accepted: false, acceptedAt: null, versionAttested: false },
    policy: {
      payBasis: 'hourly',
      legacyAcceptancePolicy: null,
      valid: true,
      currentRateMinor: profile.rateMinor,
      values: { maxDailyHours: 9, graceMinutes: 5 },
    },
    activeSession: open && sessionView(open),
    plans,
    chosenPlan: plans[0] ?? null,
    supervision: { registerId: null, status: null, required: false, sourceVerified: true },
    history: {
      ...scope,
      complete: true,
      fingerprint: sha256(profile.sessions),
      nextCursor: null,
      items: profile.sessions.toReversed().map(historyItem),
    },
  };
}

function allowedActions(profile: Profile): string[] {
  // The order of these checks matters. Without an active status nothing is offered, not even the
  // rules; until the rules are accepted, nothing but accepting them; after that, one of the two
  // clock actions, depending on whether a session is open.
  if (profile.status !== 'active') return [];
  if (!profile.rulesAcceptedAt) return ['acceptRules'];
  return [openSession(profile) ? 'clockOut' : 'clockIn'];
}

/** The next four evenings on the rota. */
function plansOf(profile: Profile, circuit: Circuit) {
  // Kept under the profile's id, since each plan gets a random id that would otherwise differ on
  // every call. The days count from the first call: that day, the next, and then the third and
  // fourth after it.
  return circuit.state(`plans ${profile.profileId}`, () =>
    [0, 1, 3, 4].map((days) => ({
      planId: crypto.randomUUID(),
      revision: '1',
      startsAt: storeTime(circuit.now(), days, '17:30'),
      endsAt: storeTime(circuit.now(), days, '22:30'),
      provenance: 'native',
      sourceShiftId: null,
    })),
  );
}

function sessionView({ sessionId, clockIn, clockOut, rateMinor }: Session) {
  // An open session has no clockOut, and its null carries on into the duration and the earnings.
  const minutes = clockOut && Math.round((Date.parse(clockOut) - Date.parse(clockIn)) / 60_000);
  // Earnings are the minutes times the hourly rate, rounded down to a whole minor unit: 17:30 to
  // 22:45 is 315 minutes, and at a rate of 1450 that gives 315 * 1450 / 60 = 7612.5, so '7612'.
  return {
    sessionId,
    revision: '0',
    clockIn,
    clockOut,
    rateMinor,
    breakMinutes: 0,
    durationMinutes: minutes,
    earnedMinor: minutes && String(Math.floor((minutes * rateMinor) / 60)),
    planId: null,
    sourceShiftId: null,
    evidence: null,
  };
}

function historyItem(worked: Session) {
  const session = sessionView(worked);
  // Taken from the view and not from the stored session, so the duration and earnings in the item
  // equal those in the session nested in it.
  const { sessionId, clockIn, clockOut, durationMinutes, earnedMinor } = session;
  return {
    id: `native:${sessionId}`,
    sessionId,
    provenance: 'native',
    status: clockOut ? 'completed' : 'in_progress',
    clockIn,
    clockOut,
    durationMinutes,
    earnedMinor,
    session,
  };
}
