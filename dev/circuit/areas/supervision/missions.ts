import type { SupervisionAnswer, SupervisionItem } from '#/staff/supervision/supervisionRecords';
import type { Circuit } from '../../machine/call';
import { type Profile, type Session, staffOf } from '../../town/staff';

/** A store's checklist, who may be given missions, the missions themselves and what came of them. */
export type StoreMissions = {
  merchantId: string;
  checklist: {
    version: number;
    revision: number;
    items: SupervisionItem[];
    guide: string;
    declaration: string;
  };
  /** By profile. */
  supervisors: Map<string, { enabled: boolean; revision: number }>;
  /** Each list has the latest first. */
  missions: Mission[];
  issues: Issue[];
  events: Event[];
};

export type Answers = Record<string, SupervisionAnswer>;

/** The checklist of one shift, as it was when it was given to somebody. */
export type Mission = {
  registerId: string;
  profileId: string;
  sessionId: string;
  status: 'expected' | 'draft' | 'submitted' | 'submitted_anomalies' | 'cancelled';
  revision: number;
  version: number;
  items: SupervisionItem[];
  guide: string;
  declaration: string;
  answers: Answers;
  assignedAt: string;
  guideAcceptedAt: string | null;
  guideAcceptedBy: string | null;
  submittedAt: string | null;
  signedBy: string | null;
  signatureName: string | null;
};

export type Issue = {
  issueId: string;
  registerId: string;
  itemId: string;
  title: string;
  problem: string;
  actionNote: string;
  recipient: string;
  responsibleProfileId: string | null;
  status: 'open' | 'in_progress' | 'resolved';
  revision: number;
};

type Event = {
  eventId: string;
  profileId: string | null;
  registerId: string | null;
  issueId: string | null;
  actorId: string;
  type: string;
  note: string;
  createdAt: string;
  details: object;
};

/** Who does something, and when. */
export type Actor = { actorId: string; at: string };

export const isMissing = ({ status }: Mission) => status === 'expected' || status === 'draft';

export const supervisorOf = (store: StoreMissions, profileId: string) =>
  store.supervisors.get(profileId) ?? { enabled: false, revision: 0 };

export function sessionOf({ profileId, sessionId }: Mission, circuit: Circuit) {
  const profile = staffOf(circuit).profiles.find((candidate) => candidate.profileId === profileId) as Profile;
  return { profile, session: profile.sessions.find((one) => one.sessionId === sessionId) as Session };
}

/** Writes a step into the store's history, where it stays as it was. */
export function record(
  { events }: StoreMissions,
  { actorId, at }: Actor,
  type: string,
  about: Partial<Event>,
): void {
  const nothing = { profileId: null, registerId: null, issueId: null, note: '', details: {} };
  events.unshift({ eventId: crypto.randomUUID(), actorId, type, createdAt: at, ...nothing, ...about });
}

/** Gives a shift the checklist of the day, in place of whatever mission is still open in the store. */
export function assign(
  store: StoreMissions,
  { profileId }: Profile,
  { sessionId }: Session,
  note: string,
  actor: Actor,
): Mission {
  for (const mission of store.missions.filter(isMissing)) {
    mission.status = 'cancelled';
    mission.revision++;
    record(store, actor, 'replaced', { ...namesOf(mission), note });
  }
  const { revision: _, ...checklist } = store.checklist;
  const mission: Mission = {
    ...checklist,
    registerId: crypto.randomUUID(),
    profileId,
    sessionId,
    status: 'expected',
    revision: 0,
    answers: {},
    assignedAt: actor.at,
    guideAcceptedAt: null,
    guideAcceptedBy: null,
    submittedAt: null,
    signedBy: null,
    signatureName: null,
  };
  store.missions.unshift(mission);
  record(store, actor, 'assign', { ...namesOf(mission), note });
  return mission;
}

export function acceptGuide(store: StoreMissions, mission: Mission, actor: Actor): void {
  mission.guideAcceptedAt = actor.at;
  mission.guideAcceptedBy = actor.actorId;
  mission.revision++;
  record(store, actor, 'acceptGuide', namesOf(mission));
}

export function saveDraft(store: StoreMissions, mission: Mission, answers: Answers, actor: Actor): void {
  mission.answers = answers;
  mission.status = 'draft';
  mission.revision++;
  record(store, actor, 'saveDraft', namesOf(mission));
}

/** Hands the register in; what was not done becomes an anomaly for somebody to see to. */
export function submit(
  store: StoreMissions,
  mission: Mission,
  answers: Answers,
  signatureName: string,
  actor: Actor,
): void {
  const found = mission.items.flatMap((item) => {
    const answer = answers[item.id];
    return answer?.value === 'not_done' && !item.archived ? [issueFrom(mission, item, answer)] : [];
  });
  mission.answers = answers;
  mission.status = found.length > 0 ? 'submitted_anomalies' : 'submitted';
  mission.submittedAt = actor.at;
  mission.signedBy = actor.actorId;
  mission.signatureName = signatureName;
  mission.revision++;
  store.issues.unshift(...found);
  record(store, actor, 'submit', namesOf(mission));
}

function issueFrom({ registerId }: Mission, item: SupervisionItem, answer: SupervisionAnswer): Issue {
  const { problem, action_note: actionNote, recipient } = answer;
  return {
    issueId: crypto.randomUUID(),
    registerId,
    itemId: item.id,
    title: item.title,
    problem,
    actionNote,
    recipient,
    responsibleProfileId: recipient === 'PV' ? null : recipient,
    status: 'open',
    revision: 0,
  };
}

export function updateIssue(
  store: StoreMissions,
  issue: Issue,
  { note, ...change }: Pick<Issue, 'status' | 'responsibleProfileId'> & { note: string },
  actor: Actor,
): void {
  Object.assign(issue, change);
  issue.revision++;
  const { issueId, registerId } = issue;
  const mission = store.missions.find((one) => one.registerId === registerId) as Mission;
  record(store, actor, 'updateIssue', { ...namesOf(mission), issueId, note, details: change });
}

export const namesOf = ({ profileId, registerId }: Mission) => ({ profileId, registerId });
