import { inboxOf } from '#dev/circuit/areas/notifications';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { calendarDay, schedulingToday } from './calendar';
import {
  readSchedulingContext,
  readSchedulingRequests,
  readSchedulingSchedule,
  readSwapOptions,
  type SchedulingScope,
  schedulingMessage,
  schedulingRefused,
  sendSchedulingCommand,
} from './scheduling';
import { validateSchedulingCommand } from './schedulingCommands';

// A Wednesday; the pizzeria is closed on Mondays.
const now = Date.parse('2027-01-06T09:00:00Z');
const today = schedulingToday(now);
const until = calendarDay(today, 14);
const key = () => crypto.randomUUID();

async function atWork(circuit: ReturnType<typeof createCircuit>, name: string) {
  const { origin, actorId, getToken } = signedIn(circuit, name);
  const { schedulingMerchants, registrations } = await readSchedulingContext(origin, getToken, actorId);
  const [own] = registrations;
  const scope: SchedulingScope = own
    ? { origin, actorId, merchantId: own.merchantId, profileId: own.profileId, mode: 'self' }
    : { origin, actorId, merchantId: schedulingMerchants[0]?.id ?? '', profileId: null, mode: 'manager' };
  return {
    scope,
    schedule: () => readSchedulingSchedule(scope, getToken, today, until),
    requests: async () => (await readSchedulingRequests(scope, getToken)).requests,
    swaps: async () => (await readSwapOptions(scope, getToken, today, calendarDay(today, 7))).plans,
    send: (command: object) =>
      sendSchedulingCommand(scope, getToken, { merchantId: scope.merchantId, requestKey: key(), ...command }),
    told: () => inboxOf(circuit.person(name), circuit).notifications[0]?.title,
  };
}

/** On a Sunday: nobody works then as a rule. */
const offer = {
  date: '2027-01-17',
  start: '18:00',
  end: '00:00',
  role: 'cuoco',
  urgency: 'high',
  capacity: 1,
  offeredRateMinor: 1300,
  description: '',
};

test('an offered place is applied for, given and on the rota, and each side is told', async () => {
  const circuit = createCircuit({ now: () => now });
  const marco = await atWork(circuit, 'Marco Esposito');
  const emma = await atWork(circuit, 'Emma Dubois');
  const { openShiftId } = await marco.send({
    action: 'createOpenShift',
    expectedRevision: '0',
    fields: offer,
  });
  expect(emma.told()).toBe('C’è un turno libero');

  const { profiles } = await emma.schedule();
  const { profileId } = emma.scope;
  const application = {
    action: 'applyOpenShift',
    expectedRevision: '0',
    profileId,
    openShiftId,
    expectedOpenShiftRevision: '0',
    notes: '',
    expectedBinding: profiles[0]?.expectedBinding,
  };
  await emma.send(application);
  await expect(emma.send(application)).rejects.toThrow('SCHEDULING_STATE_CONFLICT');
  expect(marco.told()).toMatch(/^Emma Dubois si candida/);

  const [asked] = await marco.requests();
  expect(asked).toMatchObject({
    displayName: 'Emma Dubois',
    openShiftId,
    allowedActions: ['approve', 'reject'],
  });
  await marco.send({
    action: 'reviewRequest',
    requestId: asked?.requestId,
    expectedRevision: asked?.revision,
    decision: 'approve',
    expectedTargets: asked?.expectedTargets,
  });
  expect(emma.told()).toBe('Richiesta approvata');
  const { plans, openShifts } = await emma.schedule();
  expect(plans).toContainEqual(
    expect.objectContaining({ date: offer.date, start: '18:00', end: '00:00', profileId }),
  );
  expect(openShifts).toContainEqual(expect.objectContaining({ openShiftId, status: 'filled', remaining: 0 }));
});

test('two shifts change hands once the manager agrees', async () => {
  const circuit = createCircuit({ now: () => now });
  const luca = await atWork(circuit, 'Luca Moretti');
  const marco = await atWork(circuit, 'Marco Esposito');
  const { profileId } = luca.scope;
  const options = await luca.swaps();
  const original = options.find((plan) => plan.profileId === profileId && plan.date > today);
  const target = options.find(({ displayName, date }) => displayName === 'Fatima El Idrissi' && date > today);
  await luca.send({
    action: 'requestSwap',
    expectedRevision: '0',
    profileId,
    originalPlanId: original?.planId,
    targetPlanId: target?.planId,
    expectedOriginalRevision: original?.revision,
    expectedTargetRevision: target?.revision,
    expectedBindings: { original: original?.expectedBinding, target: target?.expectedBinding },
    notes: '',
  });
  const [asked] = await marco.requests();
  const { requestId, revision, expectedTargets } = asked ?? {};
  const review = { action: 'reviewRequest', requestId, expectedRevision: revision, expectedTargets };
  await marco.send({ ...review, decision: 'approve' });
  const own = (await luca.schedule()).plans.map(({ planId }) => planId);
  expect([own.includes(target?.planId ?? ''), own.includes(original?.planId ?? '')]).toEqual([true, false]);
  const late = await marco.send({ ...review, decision: 'approve' }).catch((error) => error);
  expect([schedulingRefused(late), schedulingMessage(late)]).toEqual([
    true,
    'La richiesta o il turno sono già cambiati.',
  ]);
});

test('a planned shift may not meet another one, and is struck out with its reason', async () => {
  const circuit = createCircuit({ now: () => now });
  const marco = await atWork(circuit, 'Marco Esposito');
  const { profiles } = await marco.schedule();
  const emma = profiles.find(({ displayName }) => displayName === 'Emma Dubois');
  const { profileId, expectedBinding } = emma ?? {};
  const shift = {
    action: 'planShift',
    expectedRevision: '0',
    profileId,
    expectedBinding,
    date: '2027-01-13',
    start: '11:00',
    end: '15:00',
    notes: '',
  };
  const { planId } = await marco.send(shift);
  await expect(marco.send({ ...shift, start: '14:00' })).rejects.toThrow('SCHEDULING_OVERLAP');
  const strike = { action: 'cancelPlan', planId, expectedRevision: '0', confirmed: true, reason: 'Chiuso' };
  await marco.send(strike);
  const { plans } = await marco.schedule();
  expect(plans.find((plan) => plan.planId === planId)).toMatchObject({
    status: 'cancelled',
    allowedActions: [],
  });
});

test('nobody sends what is not theirs to send', async () => {
  const circuit = createCircuit({ now: () => now });
  const luca = await atWork(circuit, 'Luca Moretti');
  const { length } = circuit.requests;
  const fields = { expectedRevision: '0', fields: offer };
  await expect(luca.send({ action: 'createOpenShift', ...fields })).rejects.toThrow('INVALID_SAVED_COMMAND');
  const withdrawal = { action: 'withdrawRequest', expectedRevision: '0', requestId: key(), profileId: key() };
  await expect(luca.send(withdrawal)).rejects.toThrow('INVALID_SAVED_COMMAND');
  expect(circuit.requests).toHaveLength(length);
});

const ids = { merchantId: key(), requestKey: key() };
const strike = { ...ids, action: 'cancelPlan', planId: key(), expectedRevision: '4', confirmed: true };
const review = {
  ...ids,
  action: 'reviewRequest',
  requestId: key(),
  expectedRevision: '2',
  expectedTargets: {},
};
const open = { ...ids, action: 'createOpenShift', expectedRevision: '0' };

test.each<[string, object]>([
  ['a reason of blanks', { ...strike, reason: '  ' }],
  ['a field of another action', { ...strike, reason: 'Chiuso', date: '' }],
  ['a line break', { ...strike, reason: 'Chiuso\noggi' }],
  ['a revision of 19 digits', { ...strike, reason: 'Chiuso', expectedRevision: '1'.repeat(19) }],
  ['a rejection without a reason', { ...review, decision: 'reject' }],
  ['targets too long', { ...review, decision: 'approve', expectedTargets: { a: 'x'.repeat(2041) } }],
  ['a list of targets', { ...review, decision: 'approve', expectedTargets: [] }],
  ['51 places', { ...open, fields: { ...offer, capacity: 51 } }],
  ['a ninth field', { ...open, fields: { ...offer, notes: '' } }],
  [
    'an offer at a time that never comes',
    { ...open, fields: { ...offer, date: '2027-03-28', start: '02:30' } },
  ],
  ['a new offer with a history', { ...open, expectedRevision: '1', fields: offer }],
])('%s makes no command', (_case, command) => {
  expect(() => validateSchedulingCommand(command)).toThrow('INVALID_SCHEDULING_COMMAND');
});

test('a command keeps its words and has its identifiers in lower case', () => {
  const command = { ...review, merchantId: ids.merchantId.toUpperCase(), decision: 'reject', reason: ' No ' };
  expect(validateSchedulingCommand(command)).toEqual({ ...command, merchantId: ids.merchantId });
});
