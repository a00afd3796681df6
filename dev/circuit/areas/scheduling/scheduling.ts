import { localDay } from '#/core/formats/storeTime';
import {
  employeeSchedulingCapabilities as capabilities,
  type SchedulingCommand,
  validateSchedulingCommand,
} from '#/staff/scheduling/schedulingCommands';
import type { Circuit } from '../../machine/call';
import { type Command, commandArea, nextKey, once } from '../../machine/commandArea';
import { need, needSound } from '../../machine/refusal';
import type { Person } from '../../town/people';
import { rotaOf } from '../../town/rota';
import { managedStores, type Profile, staffOf } from '../../town/staff';
import * as manager from './managerCommands';
import * as own from './ownCommands';
import { isOpen, offerView, planView, profileView, requestView, swapOption, type Viewer } from './shiftViews';

const command = once(perform);

/** The stores' rota: whoever runs a store plans it, and its staff ask for shifts. */
export const scheduling = commandArea('employee-scheduling', {
  context,
  schedule,
  requests,
  swapOptions,
  planShift: command,
  cancelPlan: command,
  createOpenShift: command,
  cancelOpenShift: command,
  reviewRequest: command,
  applyCalendar: command,
  applyOpenShift: command,
  requestSwap: command,
  withdrawRequest: command,
});

type Asked = { merchantId: string; profileId?: string };
type Period = Asked & { fromDate: string; toDate: string; cursor?: string };

function context({ person, circuit }: Command) {
  const registered = staffOf(circuit).profiles.filter(({ userId }) => userId === person.userId);
  return {
    actorId: person.userId,
    schedulingAvailable: true,
    schedulingWritable: true,
    reason: null,
    schedulingMerchants: managedStores(person, circuit).map(({ id, name }) => ({
      id,
      public_name: name,
      canManageScheduling: true,
    })),
    registrations: registered.map((profile) => ({
      ...profileView(profile),
      merchantId: profile.merchantId,
      merchantName: circuit.stores.find(({ id }) => id === profile.merchantId)?.name ?? '',
      canScheduleSelf: profile.status === 'active' && profile.roleEnabled,
    })),
    capabilities,
  };
}

function ownProfile(person: Person, { merchantId, profileId }: Asked, circuit: Circuit): Profile {
  const profile = staffOf(circuit).profiles.find((candidate) => candidate.profileId === profileId);
  need(profile?.userId === person.userId && profile.merchantId === merchantId, 'FORBIDDEN');
  return profile;
}

/** Who asks: somebody about themselves, or the store's manager. */
function viewerOf({ person, body, circuit }: Command<Asked>): Viewer {
  if (body.profileId !== undefined) {
    ownProfile(person, body, circuit);
    return 'self';
  }
  need(
    managedStores(person, circuit).some(({ id }) => id === body.merchantId),
    'FORBIDDEN',
  );
  return 'manager';
}

function within({ fromDate, toDate }: Period) {
  return ({ startsAt }: { startsAt: string }) => {
    const day = localDay(new Date(startsAt));
    return fromDate <= day && day <= toDate;
  };
}

const byStart = (one: { startsAt: string }, other: { startsAt: string }) =>
  one.startsAt.localeCompare(other.startsAt);

/** To the second: a phone shows it as it comes. */
function readAt(circuit: Circuit): string {
  return new Date(circuit.now()).toISOString().replace(/\.\d+/, '');
}

function schedule(asked: Command<Period>) {
  const { person, body, circuit } = asked;
  const viewer = viewerOf(asked);
  const { merchantId, profileId = null, fromDate, toDate } = body;
  const { profiles, plans } = staffOf(circuit);
  const { cancelled, openShifts } = rotaOf(circuit);
  const isShown = (record: { merchantId: string; profileId: string }) =>
    record.merchantId === merchantId && (profileId === null || record.profileId === profileId);
  return {
    actorId: person.userId,
    merchantId,
    view: viewer,
    profileId,
    fromDate,
    toDate,
    timeZone: 'Europe/Brussels',
    snapshotAt: readAt(circuit),
    writable: true,
    requestKey: nextKey(circuit, `scheduling ${person.userId} ${merchantId}`),
    complete: true,
    profiles: profiles.filter(isShown).map(profileView),
    plans: [...plans, ...cancelled]
      .filter((plan) => isShown(plan) && within(body)(plan))
      .sort(byStart)
      .map((plan) => planView(plan, viewer, circuit)),
    openShifts: openShifts
      .filter((shift) => shift.merchantId === merchantId && within(body)(shift))
      .sort(byStart)
      .map((shift) => offerView(shift, viewer, circuit)),
    requests: [],
    legacyRequests: [],
    capabilities,
  };
}

const pageLength = 40;

function page<T>(records: T[], cursor = '0') {
  const end = Number(cursor) + pageLength;
  const complete = end >= records.length;
  return { records: records.slice(Number(cursor), end), complete, nextCursor: complete ? null : String(end) };
}

function requests(asked: Command<Asked & { cursor?: string }>) {
  const { person, body, circuit } = asked;
  const viewer = viewerOf(asked);
  const { merchantId, profileId, cursor } = body;
  const shown = rotaOf(circuit).requests.filter(
    (request) =>
      request.merchantId === merchantId && (profileId === undefined || request.profileId === profileId),
  );
  const { records, ...rest } = page(shown.toReversed(), cursor);
  return {
    actorId: person.userId,
    merchantId,
    requests: records.map((request) => requestView(request, viewer, circuit)),
    legacyRequests: [],
    ...rest,
    snapshotAt: readAt(circuit),
    writable: true,
  };
}

function swapOptions({ person, body, circuit }: Command<Period>) {
  const { merchantId, profileId } = ownProfile(person, body, circuit);
  const open = staffOf(circuit)
    .plans.filter((plan) => plan.merchantId === merchantId && within(body)(plan) && isOpen(plan, circuit))
    .sort(byStart);
  const { records, ...rest } = page(open, body.cursor);
  return {
    actorId: person.userId,
    merchantId,
    profileId,
    plans: records.map((plan) => swapOption(plan, circuit)),
    ...rest,
    snapshotAt: readAt(circuit),
  };
}

function perform({ person, body, circuit }: Command) {
  const sent = needSound(() => validateSchedulingCommand(body));
  const {
    planId = null,
    requestId = null,
    openShiftId = null,
    ...outcome
  } = outcomeOf(sent, person, circuit);
  const { action, merchantId, requestKey } = sent;
  return {
    saved: true,
    actorId: person.userId,
    merchantId,
    action,
    requestKey,
    planId,
    requestId,
    openShiftId,
    status: outcome.status,
    revision: String(outcome.revision),
  };
}

function outcomeOf(sent: SchedulingCommand, person: Person, circuit: Circuit): manager.Outcome {
  switch (sent.action) {
    case 'applyCalendar':
      return own.applyCalendar(sent, worker(person, sent, circuit), circuit);
    case 'applyOpenShift':
      return own.applyOpenShift(sent, worker(person, sent, circuit), circuit);
    case 'requestSwap':
      return own.requestSwap(sent, worker(person, sent, circuit), circuit);
    case 'withdrawRequest':
      return own.withdrawRequest(sent, worker(person, sent, circuit), circuit);
  }
  viewerOf({ person, body: { merchantId: sent.merchantId }, circuit });
  switch (sent.action) {
    case 'planShift':
      return manager.planShift(sent, circuit);
    case 'cancelPlan':
      return manager.cancelPlan(sent, circuit);
    case 'createOpenShift':
      return manager.createOpenShift(sent, circuit);
    case 'cancelOpenShift':
      return manager.cancelOpenShift(sent, circuit);
    case 'reviewRequest':
      return manager.reviewRequest(sent, circuit);
  }
}

function worker(person: Person, asked: Asked, circuit: Circuit): Profile {
  const profile = ownProfile(person, asked, circuit);
  need(profile.status === 'active' && profile.roleEnabled, 'FORBIDDEN');
  return profile;
}
