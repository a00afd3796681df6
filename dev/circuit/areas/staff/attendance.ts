import { parseStoreClockQr } from '#/staff/lifecycle/employeeQr';
import type { Circuit } from '../../machine/call';
import { type Command, commandArea, nextKey, once } from '../../machine/commandArea';
import { need, needSound } from '../../machine/refusal';
import { clockFenceOf, isShownNow, needInside } from '../../town/clockQr';
import { conductRules } from '../../town/conductRules';
import {
  bindingOf,
  newProfile,
  newSession,
  openSession,
  type Profile,
  plansOf,
  sha256,
  staffOf,
} from '../../town/staff';
import type { Store } from '../../town/stores';
import { duePlan } from '../../town/worked';
import { isMissing } from '../supervision/missions';
import { missionOfSession } from '../supervision/storeMissions';
import { graceMinutes, historyPage, planView, sessionView } from './clockHistory';
import { tellManagers } from './news';

const capabilities = {
  personalClock: true,
  rulesAcceptance: true,
  history: true,
  rewards: false,
  moneyTransfer: false,
  physicalPresenceProof: false,
};

type Own = { merchantId: string; profileId: string; requestKey: string; expectedBinding: string };
type Rules = Own & { documentVersion: string; documentDigest: string; confirmed: boolean };
type Clock = Own & { qr: string };
type ClockIn = Clock & {
  expectedPlanId: string | null;
  expectedPlanRevision: string | null;
  expectedRulesDigest: string;
};
type ClockOut = Clock & { sessionId: string };
type Geo = Parameters<typeof needInside>[1];

/** Where a person may clock, how things stand there, and the clock itself. */
export const employeeAttendance = commandArea('employee-attendance', {
  context,
  profileState: (command: Command<Own & { language: string }>) => state(ownProfile(command), command),
  history: (command: Command<Own & { cursor: string }>) => {
    const profile = ownProfile(command);
    return historyPage(profile, plansOf(profile, command.circuit), command.body.cursor);
  },
  acceptRules: once(acceptRules),
  clockIn: atTheStore(clockIn),
  clockOut: atTheStore(clockOut),
});

function context({ person, circuit }: Command) {
  const { profiles, activations } = staffOf(circuit);
  const own = profiles.filter(({ userId }) => userId === person.userId);
  const asked = activations.filter(
    ({ accountId, status }) => accountId === person.userId && status === 'pending_approval',
  );
  const entry = (merchantId: string, profileId: string, status: string) => ({
    merchantId,
    profileId,
    merchantName: storeById(merchantId, circuit).name,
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

function storeById(id: string, circuit: Circuit): Store {
  return circuit.stores.find((store) => store.id === id) as Store;
}

function ownProfile({ person, body, circuit }: Command<{ merchantId: string; profileId: string }>): Profile {
  const known = staffOf(circuit).profiles.find(({ profileId }) => profileId === body.profileId);
  const profile = known ?? applicationAsProfile(body.profileId, circuit);
  need(profile?.userId === person.userId && profile.merchantId === body.merchantId, 'ATTENDANCE_FORBIDDEN');
  return profile;
}

/** Whoever waits to be taken on has a clock too, which says so. */
function applicationAsProfile(id: string, circuit: Circuit): Profile | undefined {
  const asked = staffOf(circuit).activations.find(({ activationId }) => activationId === id);
  if (asked?.status !== 'pending_approval') return undefined;
  const { merchantId, accountId: userId, displayName, status } = asked;
  return newProfile(merchantId, { profileId: id, userId, displayName, status });
}

function state(profile: Profile, { body, circuit }: Command<{ language: string }>) {
  const { merchantId, profileId, userId, rulesAcceptedAt } = profile;
  const rules = conductRules(body.language);
  const digest = sha256(rules.body);
  const now = circuit.now();
  const open = openSession(profile);
  const rota = plansOf(profile, circuit);
  const plans = rota.filter(({ endsAt }) => Date.parse(endsAt) > now);
  const chosen = open
    ? plans.find(({ planId }) => planId === open.planId)
    : duePlan(plans, profile.sessions, now);
  return {
    actorId: userId,
    merchantId,
    profileId,
    merchantName: storeById(merchantId, circuit).name,
    displayName: profile.displayName,
    status: profile.status,
    expectedBinding: bindingOf(profile),
    requestKey: nextKey(circuit, `clock ${profileId}`),
    serverNow: new Date(now).toISOString(),
    timeZone: 'Europe/Brussels',
    writable: true,
    capabilities,
    ...permitted(profile),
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
      valid: profile.rateMinor !== null,
      currentRateMinor: profile.rateMinor,
      values: {
        expected_shift_start_time: profile.expectedStart,
        expected_shift_end_time: profile.expectedEnd,
        allow_early_clock_in_minutes: 15,
        allow_late_clock_in_minutes: graceMinutes,
        max_daily_hours: 9,
      },
    },
    activeSession: open && sessionView(open, rota),
    plans: plans.map(planView),
    chosenPlan: chosen ? planView(chosen) : null,
    supervision: supervisionOf(profile, circuit),
    history: historyPage(profile, rota),
  };
}

/** The mission of the running shift, which has to be handed in before its worker leaves. */
function supervisionOf(profile: Profile, circuit: Circuit) {
  const mission = missionOfSession(profile, openSession(profile), circuit);
  const { registerId = null, status = null } = mission ?? {};
  return { registerId, status, required: mission ? isMissing(mission) : false, sourceVerified: true };
}

/** What somebody may do at the clock, and why not more. */
function permitted(profile: Profile): { allowedActions: string[]; reasons: string[] } {
  const refused = (reason: string, ...allowedActions: string[]) => ({ allowedActions, reasons: [reason] });
  if (openSession(profile)) return { allowedActions: ['clockOut'], reasons: [] };
  if (profile.status !== 'active') return refused('ATTENDANCE_PROFILE_INACTIVE');
  if (!profile.rulesAcceptedAt) return refused('ATTENDANCE_RULES_REQUIRED', 'acceptRules');
  if (profile.rateMinor === null) return refused('ATTENDANCE_POLICY_INVALID');
  return { allowedActions: ['clockIn'], reasons: [] };
}

function acceptRules(command: Command<Rules>) {
  const { body, circuit } = command;
  const profile = ownProfile(command);
  needBinding(profile, body);
  need(body.confirmed === true, 'INVALID_ATTENDANCE_COMMAND');
  need(permitted(profile).allowedActions.includes('acceptRules'), 'ATTENDANCE_STATE_CONFLICT');
  need(isRulesDigest(body.documentDigest), 'ATTENDANCE_DOCUMENT_CHANGED');
  profile.rulesAcceptedAt = new Date(circuit.now()).toISOString();
  return receipt(command, { acceptanceId: profile.profileId, status: 'accepted' });
}

function needBinding(profile: Profile, { expectedBinding }: Own): void {
  need(expectedBinding === bindingOf(profile), 'ATTENDANCE_BINDING_CHANGED');
}

/** The rules are the same in every language. */
function isRulesDigest(digest: string): boolean {
  return ['it', 'fr', 'en', 'es'].some((language) => sha256(conductRules(language).body) === digest);
}

/**
 * Clocking with the code that the store shows, and from within it where the store asks for that. The phone reads
 * its position anew each time it sends, so that is no part of what makes a command the same.
 */
function atTheStore<Body extends Clock>(perform: (command: Command<Body>, profile: Profile) => object) {
  return ({ body: { geo, ...body }, ...call }: Command<Body & { geo?: Geo }>) =>
    once((command: Command<Body>) => {
      const { circuit } = command;
      const profile = ownProfile(command);
      needBinding(profile, command.body);
      const { storeId, code } = needSound(() => parseStoreClockQr(command.body.qr));
      need(storeId === profile.merchantId, 'EMPLOYEE_QR_MISMATCH');
      need(isShownNow(storeId, code, circuit.now()), 'CLOCK_QR_EXPIRED');
      needInside(clockFenceOf(storeById(storeId, circuit), circuit), geo);
      return perform(command, profile);
    })({ ...call, body: body as unknown as Body });
}

function clockIn(command: Command<ClockIn>, profile: Profile) {
  const { body, circuit } = command;
  const now = circuit.now();
  const { allowedActions, reasons } = permitted(profile);
  need(allowedActions.includes('clockIn'), reasons[0] ?? 'ATTENDANCE_STATE_CONFLICT');
  need(isRulesDigest(body.expectedRulesDigest), 'ATTENDANCE_RULES_CHANGED');
  const plan = duePlan(plansOf(profile, circuit), profile.sessions, now);
  const isSeen =
    body.expectedPlanId === (plan?.planId ?? null) &&
    body.expectedPlanRevision === (plan ? planView(plan).revision : null);
  need(isSeen, 'ATTENDANCE_PLAN_CHANGED');

  const session = newSession({
    clockIn: new Date(now).toISOString(),
    rateMinor: plan?.rateMinor ?? profile.rateMinor,
    planId: body.expectedPlanId,
  });
  profile.sessions.push(session);
  tellManagers(profile, `${profile.displayName} ha iniziato il turno`, circuit);
  return receipt(command, { sessionId: session.sessionId, status: 'in_progress' });
}

function clockOut(command: Command<ClockOut>, profile: Profile) {
  const { body, circuit } = command;
  const session = openSession(profile);
  need(session?.sessionId === body.sessionId, 'ATTENDANCE_SESSION_CHANGED');
  need(!supervisionOf(profile, circuit).required, 'SUPERVISION_REQUIRED');
  session.clockOut = new Date(circuit.now()).toISOString();
  session.revision++;
  tellManagers(profile, `${profile.displayName} ha finito il turno`, circuit);
  return receipt(command, { sessionId: session.sessionId, revision: '1', status: 'completed' });
}

function receipt({ person, body }: Command<Own & { action?: string }>, outcome: object) {
  const { action, merchantId, profileId, requestKey } = body;
  const about = { actorId: person.userId, merchantId, profileId, action, requestKey };
  return { saved: true, ...about, sessionId: null, acceptanceId: null, revision: '0', ...outcome };
}
