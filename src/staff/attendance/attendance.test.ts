import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { failuresOnMutations } from '#dev/testing/mutations';
import { readAttendanceContext, readAttendanceState } from './attendance';
import { attendanceContext, attendanceState } from './attendanceRecords';
import { readEmployeeStanding } from './employeeStanding';

async function stateOf(name: string) {
  const { origin, actorId, getToken } = signedIn(createCircuit(), name);
  const context = await readAttendanceContext(origin, getToken, actorId);
  const [registration] = context.registrations;
  if (!registration) throw new Error(`${name} works nowhere.`);
  const { merchantId, profileId } = registration;
  const scope = { origin, actorId, merchantId, profileId };
  return { context, scope, getToken, state: await readAttendanceState(scope, getToken, 'fr') };
}

test.each([
  ['Luca Moretti', { employee: true, inShift: true, rulesPending: false }],
  ['Emma Dubois', { employee: true, inShift: false, rulesPending: true }],
  ['Giulia Ferrari', { employee: false, inShift: false, rulesPending: false }],
])('the standing of %s', async (name, expected) => {
  const { origin, getToken } = signedIn(createCircuit(), name);
  const readers = { context: readAttendanceContext, state: readAttendanceState };
  const standing = await readEmployeeStanding(origin, getToken, 'it', readers);
  expect(standing).toEqual({ known: true, pending: false, ...expected });
});

test('replies are taken whole or not at all', async () => {
  const { context, state } = await stateOf('Luca Moretti');
  expect(failuresOnMutations(context, attendanceContext)).toEqual([]);
  expect(failuresOnMutations(state, attendanceState)).toEqual([]);

  const { registrations } = context;
  expect(attendanceContext({ ...context, registrations: [...registrations, ...registrations] })).toBe(false);

  const [plan] = state.plans;
  const [item] = state.history.items;
  const withHistory = (change: object) => ({ ...state, history: { ...state.history, ...change } });
  const wrong = {
    'a plan that is not on the rota': { ...state, chosenPlan: { ...plan, revision: '2' } },
    'a running shift that has ended': {
      ...state,
      activeSession: { ...state.activeSession, clockOut: state.serverNow },
    },
    'a rate in digits': { ...state, policy: { ...state.policy, currentRateMinor: '1520' } },
    'a clock without a zone': { ...state, serverNow: '2025-03-01T10:00:00' },
    'an item whose id hides its session': withHistory({
      items: [{ ...item, sessionId: null, session: null }],
    }),
    'a last page that goes on': withHistory({ complete: true, nextCursor: 'more' }),
  };
  for (const [what, reply] of Object.entries(wrong))
    expect([what, attendanceState(reply)]).toEqual([what, false]);
});

test('the answer must be about what was asked', async () => {
  const { state, scope, getToken } = await stateOf('Luca Moretti');
  globalThis.fetch = async () => new Response(JSON.stringify(state));
  await expect(readAttendanceState(scope, getToken, 'fr')).resolves.toEqual(state);
  await expect(readAttendanceState(scope, getToken, 'it')).rejects.toThrow('INVALID_ATTENDANCE_RESPONSE');
  const other = { ...scope, profileId: scope.merchantId };
  await expect(readAttendanceState(other, getToken, 'fr')).rejects.toThrow('INVALID_ATTENDANCE_RESPONSE');
});
