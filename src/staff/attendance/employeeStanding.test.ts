import {
  type AttendanceReaders,
  readEmployeeStanding,
  rulesPending,
  serviceNeedsShift,
  unknownStanding,
} from './employeeStanding';

type State = Awaited<ReturnType<AttendanceReaders['state']>>;

const rules = { allowedActions: ['acceptRules'], capabilities: { rulesAcceptance: true }, document: {} };
const offShift: State = { ...rules, allowedActions: [], activeSession: null };
const inShift: State = { ...offShift, activeSession: { clockOut: null } };

/** One store for each state; null is a state that can't be read, a word a registration without one. */
function standingAt(
  stores: (State | null | 'pending_approval' | 'terminated')[],
  available = true,
  held = unknownStanding,
) {
  const registrations = stores.map((state, place) => ({
    merchantId: String(place),
    profileId: String(place),
    status: typeof state === 'string' ? state : 'active',
    active: typeof state !== 'string',
  }));
  const readers: AttendanceReaders = {
    context: async () => ({ actorId: '', available, registrations }),
    state: async ({ merchantId }) => {
      const state = stores[Number(merchantId)];
      if (!state || typeof state === 'string') throw new Error('RESULT_UNKNOWN');
      return state;
    },
  };
  return readEmployeeStanding('', async () => '', 'it', readers, held);
}

const known = { ...unknownStanding, known: true };
const employee = { ...known, employee: true };

test.each([
  ['works nowhere', [], known],
  ['waits everywhere', ['pending_approval' as const], { ...employee, pending: true }],
  ['has left', ['terminated' as const], employee],
  ['is in a shift at the second store', [null, inShift, offShift], { ...employee, inShift: true }],
  ['has rules to accept', [{ ...offShift, ...rules }], { ...employee, rulesPending: true }],
])('somebody who %s', async (_name, stores, expected) => {
  await expect(standingAt(stores)).resolves.toEqual(expected);
});

test('without the service no state is read, and without its answer nothing is known', async () => {
  await expect(standingAt([inShift], false)).resolves.toEqual(employee);
  const readers = { context: () => Promise.reject(new Error('RESULT_UNKNOWN')), state: async () => offShift };
  await expect(readEmployeeStanding('', async () => '', 'it', readers)).resolves.toEqual(unknownStanding);
});

test('an answer that got lost ends nobody’s shift, and takes no tools from who may be in one', async () => {
  expect(serviceNeedsShift(await standingAt([null]), false)).toBe(false);
  const held = { ...employee, inShift: true };
  await expect(standingAt([null], true, held)).resolves.toEqual(held);
  await expect(standingAt([offShift], true, held)).resolves.toEqual(employee);
});

test('rules wait only where they can be accepted', () => {
  expect(rulesPending({ ...rules, capabilities: { rulesAcceptance: false } })).toBe(false);
  expect(rulesPending({ ...rules, document: null })).toBe(false);
});

test('an employee serves during a shift, who runs a store at any time', () => {
  expect(serviceNeedsShift(employee, false)).toBe(true);
  expect(serviceNeedsShift(employee, true)).toBe(false);
  expect(serviceNeedsShift({ ...employee, inShift: true }, false)).toBe(false);
  expect(serviceNeedsShift(known, false)).toBe(false);
  expect(serviceNeedsShift(unknownStanding, false)).toBe(false);
});
