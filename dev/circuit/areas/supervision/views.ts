import { supervisionCapabilities } from '#/staff/supervision/supervisionRecords';
import type { Circuit } from '../../machine/call';
import { nextKey } from '../../machine/commandArea';
import type { Person } from '../../town/people';
import { bindingOf, openSession, type Profile, sha256, staffOf } from '../../town/staff';
import { type Issue, isMissing, type Mission, type StoreMissions, sessionOf, supervisorOf } from './missions';

/** Who looks at a store's missions: whoever manages it, or a worker at their own. */
export type Viewer = { person: Person; store: StoreMissions; profile: Profile | null; circuit: Circuit };

const pageLength = 20;
const kinds = { registers, issues, events };
export type Kind = keyof typeof kinds;

export function dashboard(viewer: Viewer) {
  const { person, store, profile, circuit } = viewer;
  const { version, revision, ...checklist } = store.checklist;
  const seen = staffOf(circuit).profiles.filter(
    ({ merchantId, profileId }) =>
      merchantId === store.merchantId && (profile === null || profileId === profile.profileId),
  );
  const missing = missionsSeen(viewer).filter(isMissing);
  return {
    actorId: person.userId,
    merchantId: store.merchantId,
    view: profile ? 'self' : 'manager',
    profileId: profile?.profileId ?? null,
    writable: true,
    canNominate: profile === null,
    requestKey: nextKey(circuit, `missions ${person.userId} ${store.merchantId}`),
    capabilities: supervisionCapabilities,
    config: { ...checklist, version: String(version), revision: String(revision) },
    profiles: seen.map((one) => profileView(one, viewer)),
    sessions: seen.flatMap((one) => sessionView(one, viewer)),
    registers: pageOf('registers', viewer),
    issues: pageOf('issues', viewer),
    events: pageOf('events', viewer),
    counts: {
      missing: missing.length,
      openIssues: issues(viewer).filter(({ status }) => status !== 'resolved').length,
    },
    expectedOpenRegisters: missing.map(({ registerId }) => registerId),
  };
}

export function detail(viewer: Viewer, mission: Mission) {
  const { person, store, profile, circuit } = viewer;
  const { registerId, profileId } = mission;
  const colleagues = staffOf(circuit).profiles.filter(
    (one) => one.merchantId === store.merchantId && one.status === 'active' && one.profileId !== profileId,
  );
  return {
    actorId: person.userId,
    merchantId: store.merchantId,
    requestKey: nextKey(circuit, `register ${person.userId} ${registerId}`),
    register: registerView(mission, viewer),
    events: pageOf('events', viewer, registerId),
    issues: issues(viewer, registerId),
    recipients: colleagues.map((one) => ({ profileId: one.profileId, displayName: one.displayName })),
    signatureName: sessionOf(mission, circuit).profile.displayName,
    manager: profile === null,
    capabilities: supervisionCapabilities,
  };
}

export function pageOf(kind: Kind, viewer: Viewer, registerId?: string, cursor = '0') {
  const all = kinds[kind](viewer, registerId);
  const from = Number(cursor);
  const complete = from + pageLength >= all.length;
  return {
    items: all.slice(from, from + pageLength),
    fingerprint: sha256(all),
    complete,
    nextCursor: complete ? null : String(from + pageLength),
  };
}

function missionsSeen({ store, profile }: Viewer): Mission[] {
  return store.missions.filter(({ profileId }) => profile === null || profileId === profile.profileId);
}

function registers(viewer: Viewer) {
  return missionsSeen(viewer).map((mission) => registerView(mission, viewer));
}

function registerView(mission: Mission, viewer: Viewer) {
  const { profile, session } = sessionOf(mission, viewer.circuit);
  return {
    ...mission,
    merchantId: viewer.store.merchantId,
    displayName: profile.displayName,
    revision: String(mission.revision),
    version: String(mission.version),
    clockIn: session.clockIn,
    clockOut: session.clockOut,
    allowedActions: allowedActions(mission, viewer),
  };
}

/** The register is filled in by its worker alone; whoever manages the store can end the shift without it. */
export function allowedActions(mission: Mission, { profile, circuit }: Viewer): string[] {
  const { session } = sessionOf(mission, circuit);
  if (mission.status === 'cancelled') return [];
  if (!isMissing(mission)) return ['amend'];
  if (session.clockOut !== null) return [];
  if (profile === null) return ['exceptionalCheckout'];
  return mission.guideAcceptedAt ? ['saveDraft', 'submit'] : ['acceptGuide', 'saveDraft'];
}

function issues(viewer: Viewer, registerId?: string) {
  const seen = missionsSeen(viewer).map((mission) => mission.registerId);
  const canManage = ({ status }: Issue) => viewer.profile === null && status !== 'resolved';
  return viewer.store.issues
    .filter((issue) => (registerId ? issue.registerId === registerId : seen.includes(issue.registerId)))
    .map((issue) => ({
      ...issue,
      revision: String(issue.revision),
      allowedActions: canManage(issue) ? ['updateIssue'] : [],
    }));
}

function events({ store, profile }: Viewer, registerId?: string) {
  return store.events.filter((event) =>
    registerId ? event.registerId === registerId : profile === null || event.profileId === profile.profileId,
  );
}

function profileView(profile: Profile, { store }: Viewer) {
  const { profileId, displayName, status, userId } = profile;
  const { enabled, revision } = supervisorOf(store, profileId);
  return {
    profileId,
    displayName,
    status,
    expectedBinding: bindingOf(profile),
    enabled,
    revision: String(revision),
    canNominate: status === 'active' && userId !== null,
  };
}

function sessionView(profile: Profile, { store }: Viewer) {
  const session = openSession(profile);
  if (!session) return [];
  const { profileId, displayName } = profile;
  const reason = refusalOf(store, profile);
  return [
    {
      sessionId: session.sessionId,
      profileId,
      displayName,
      clockIn: session.clockIn,
      expectedBinding: bindingOf(profile),
      assignable: reason === null,
      reason,
    },
  ];
}

/** Why the running shift of somebody can't be given a mission. */
export function refusalOf(store: StoreMissions, profile: Profile): string | null {
  if (!supervisorOf(store, profile.profileId).enabled) return 'SUPERVISION_FORBIDDEN';
  const { sessionId } = openSession(profile) ?? {};
  const isHandedIn = store.missions.some(
    (mission) => mission.sessionId === sessionId && mission.submittedAt !== null,
  );
  return isHandedIn ? 'SUPERVISION_ALREADY_ASSIGNED' : null;
}
