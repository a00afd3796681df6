import { isAnswered } from '#/staff/supervision/registerAnswers';
import {
  type SupervisionAction,
  type SupervisionCommand,
  type SupervisionCommands,
  validateSupervisionCommand,
} from '#/staff/supervision/supervisionCommands';
import { supervisionCapabilities } from '#/staff/supervision/supervisionRecords';
import { type Command, commandArea, once } from '../../machine/commandArea';
import { need, needSound } from '../../machine/refusal';
import { bindingOf, managedStores, openSession, staffOf } from '../../town/staff';
import {
  acceptGuide,
  assign,
  type Mission,
  namesOf,
  record,
  saveDraft,
  sessionOf,
  submit,
  supervisorOf,
  updateIssue,
} from './missions';
import { missionsOf } from './storeMissions';
import { allowedActions, dashboard, detail, type Kind, pageOf, refusalOf, type Viewer } from './views';

type Asked = { merchantId: string; view?: string; profileId?: string; registerId?: string; cursor?: string };
type Write<Action extends SupervisionAction> = SupervisionCommands[Action];

/** The missions of the stores' shifts, for whoever manages them and whoever works them. */
export const employeeSupervision = commandArea('employee-supervision', {
  context,
  dashboard: (command: Command<Asked>) => dashboard(viewerOf(command)),
  detail: (command: Command<Asked>) => {
    const { viewer, mission } = registerOf(command);
    return detail(viewer, mission);
  },
  registers: page('registers'),
  issues: page('issues'),
  events: page('events'),

  saveConfig: managing<'saveConfig'>(({ store }, { guide, items, expectedRevision }, actor) => {
    const { checklist } = store;
    need(expectedRevision === String(checklist.revision), 'SUPERVISION_REVISION_CONFLICT');
    Object.assign(checklist, { guide, items });
    checklist.version++;
    checklist.revision++;
    record(store, actor, 'saveConfig', { details: { revision: String(checklist.version) } });
    return { status: 'configured', revision: checklist.revision };
  }),

  setSupervisor: managing<'setSupervisor'>((viewer, command, actor) => {
    const { store } = viewer;
    const { profileId } = staffMember(viewer, command);
    const { revision } = supervisorOf(store, profileId);
    need(command.expectedRevision === String(revision), 'SUPERVISION_REVISION_CONFLICT');
    store.supervisors.set(profileId, { enabled: command.enabled, revision: revision + 1 });
    const status = command.enabled ? 'enabled' : 'disabled';
    record(store, actor, 'setSupervisor', { profileId, details: { status } });
    return { status, revision: revision + 1 };
  }),

  assign: managing<'assign'>((viewer, command, actor) => {
    const { store } = viewer;
    const { reason = '', expectedOpenRegisters, sessionId } = command;
    const profile = staffMember(viewer, command);
    const session = openSession(profile);
    const open = dashboard(viewer).expectedOpenRegisters;
    need(session?.sessionId === sessionId, 'SUPERVISION_STATE_CONFLICT');
    need(refusalOf(store, profile) === null, refusalOf(store, profile) ?? '');
    need(open.join() === expectedOpenRegisters.join(), 'SUPERVISION_STATE_CONFLICT');
    need(open.length === 0 || reason.trim() !== '', 'SUPERVISION_REPLACEMENT_REQUIRED');
    const { registerId } = assign(store, profile, session, reason, actor);
    return { status: 'expected', revision: 0, registerId };
  }),

  updateIssue: managing<'updateIssue'>(({ store }, command, actor) => {
    const issue = store.issues.find(({ issueId }) => issueId === command.issueId);
    need(issue, 'SUPERVISION_NOT_FOUND');
    need(command.expectedRevision === String(issue.revision), 'SUPERVISION_REVISION_CONFLICT');
    const { status, responsibleProfileId, note } = command;
    updateIssue(store, issue, { status, responsibleProfileId, note }, actor);
    return { status, revision: issue.revision, registerId: issue.registerId };
  }),

  exceptionalCheckout: managing<'exceptionalCheckout'>((viewer, command, actor) => {
    const { store, circuit } = viewer;
    const mission = store.missions.find(
      ({ sessionId, status }) => sessionId === command.sessionId && status !== 'cancelled',
    );
    need(mission, 'SUPERVISION_NOT_FOUND');
    need(command.expectedRevision === String(mission.revision), 'SUPERVISION_REVISION_CONFLICT');
    need(allowedActions(mission, viewer).includes('exceptionalCheckout'), 'SUPERVISION_STATE_CONFLICT');
    const { session } = sessionOf(mission, circuit);
    const clockOut = Date.parse(command.clockOutAt);
    need(clockOut > Date.parse(session.clockIn) && clockOut <= circuit.now(), 'INVALID_SHIFT_TIME');
    session.clockOut = new Date(clockOut).toISOString();
    session.revision++;
    session.endedBy = { userId: actor.actorId, at: actor.at };
    mission.revision++;
    record(store, actor, 'exceptionalCheckout', { ...namesOf(mission), note: command.reason });
    return { status: 'exceptional_checkout', revision: mission.revision };
  }),

  acceptGuide: onRegister<'acceptGuide'>(({ store }, mission, _command, actor) =>
    acceptGuide(store, mission, actor),
  ),
  saveDraft: onRegister<'saveDraft'>(({ store }, mission, { answers }, actor) =>
    saveDraft(store, mission, answers, actor),
  ),
  submit: onRegister<'submit'>(({ store, circuit }, mission, { answers }, actor) => {
    const isComplete = mission.items.every((item) => {
      const answer = answers[item.id];
      return item.archived || (answer ? isAnswered(item, answer) : !item.required);
    });
    need(isComplete, 'SUPERVISION_ANSWERS_REQUIRED');
    submit(store, mission, answers, sessionOf(mission, circuit).profile.displayName, actor);
  }),
  amend: onRegister<'amend'>(({ store }, mission, { note }, actor) => {
    mission.revision++;
    record(store, actor, 'amend', { ...namesOf(mission), note });
  }),
});

function context({ person, circuit }: Command) {
  const own = staffOf(circuit).profiles.filter(
    ({ userId, status }) => userId === person.userId && status === 'active',
  );
  return {
    actorId: person.userId,
    available: true,
    writable: true,
    reason: null,
    capabilities: supervisionCapabilities,
    merchants: managedStores(person, circuit).map(({ id, name }) => ({
      merchantId: id,
      displayName: name,
      canNominate: true,
    })),
    registrations: own.map(({ merchantId, profileId, displayName }) => ({
      merchantId,
      profileId,
      merchantName: circuit.stores.find(({ id }) => id === merchantId)?.name ?? '',
      displayName,
      enabled: supervisorOf(missionsOf(merchantId, circuit), profileId).enabled,
    })),
  };
}

function viewerOf({ person, body, circuit }: Command<Asked>): Viewer {
  const { merchantId, view, profileId } = body;
  const isManager = managedStores(person, circuit).some(({ id }) => id === merchantId);
  const profile = staffOf(circuit).profiles.find(
    (one) =>
      one.userId === person.userId &&
      one.merchantId === merchantId &&
      (profileId === undefined || one.profileId === profileId),
  );
  const asManager = isManager && view !== 'self';
  need(asManager || (profile && view !== 'manager'), 'SUPERVISION_FORBIDDEN');
  return {
    person,
    circuit,
    store: missionsOf(merchantId, circuit),
    profile: asManager ? null : (profile ?? null),
  };
}

function registerOf(command: Command<Asked>): { viewer: Viewer; mission: Mission } {
  const viewer = viewerOf(command);
  const mission = viewer.store.missions.find(({ registerId }) => registerId === command.body.registerId);
  need(mission, 'SUPERVISION_NOT_FOUND');
  need(viewer.profile === null || mission.profileId === viewer.profile.profileId, 'SUPERVISION_FORBIDDEN');
  return { viewer, mission };
}

function page(kind: Kind) {
  return (command: Command<Asked>) =>
    pageOf(kind, viewerOf(command), command.body.registerId, command.body.cursor);
}

type Named = { profileId: string; expectedBinding: string };

function staffMember({ store, circuit }: Viewer, { profileId, expectedBinding }: Named) {
  const profile = staffOf(circuit).profiles.find((one) => one.profileId === profileId);
  need(profile?.merchantId === store.merchantId, 'SUPERVISION_NOT_FOUND');
  need(bindingOf(profile) === expectedBinding, 'SUPERVISION_BINDING_CHANGED');
  return profile;
}

type Actor = { actorId: string; at: string };
type Outcome = { status: string; revision: number; registerId?: string };

/** A command that only whoever manages the store may give. */
function managing<Action extends SupervisionAction>(
  perform: (viewer: Viewer, command: Write<Action>, actor: Actor) => Outcome,
) {
  return once((call: Command<Write<Action>>) => {
    const { body, circuit } = call;
    needSound(() => validateSupervisionCommand(body));
    const viewer = viewerOf({ ...call, body: { merchantId: body.merchantId, view: 'manager' } });
    return receipt(call, perform(viewer, body, actorOf(viewer.person.userId, circuit.now())));
  });
}

type RegisterAction = 'acceptGuide' | 'saveDraft' | 'submit' | 'amend';

/** A command about one register, from its worker or from whoever manages the store. */
function onRegister<Action extends RegisterAction>(
  perform: (viewer: Viewer, mission: Mission, command: Write<Action>, actor: Actor) => void,
) {
  return once((call: Command<Write<Action>>) => {
    const { body, circuit } = call;
    needSound(() => validateSupervisionCommand(body));
    const { action, merchantId, registerId, expectedRevision } = body as Write<RegisterAction>;
    const { viewer, mission } = registerOf({ ...call, body: { merchantId, registerId } });
    need(expectedRevision === String(mission.revision), 'SUPERVISION_REVISION_CONFLICT');
    need(action !== 'submit' || mission.guideAcceptedAt, 'SUPERVISION_GUIDE_REQUIRED');
    need(allowedActions(mission, viewer).includes(action), 'SUPERVISION_STATE_CONFLICT');
    perform(viewer, mission, body, actorOf(viewer.person.userId, circuit.now()));
    const { status, revision } = mission;
    return receipt(call, { status, revision, registerId });
  });
}

const actorOf = (actorId: string, now: number): Actor => ({ actorId, at: new Date(now).toISOString() });

function receipt(
  { person, body }: Command<SupervisionCommand>,
  { status, revision, registerId = '' }: Outcome,
) {
  const { action, requestKey, merchantId } = body;
  return {
    saved: true,
    actorId: person.userId,
    action,
    requestKey,
    merchantId,
    status,
    revision: String(revision),
    registerId: registerId || null,
    issueId: 'issueId' in body ? body.issueId : null,
    sessionId: 'sessionId' in body ? body.sessionId : null,
    profileId: 'profileId' in body ? body.profileId : null,
  };
}
