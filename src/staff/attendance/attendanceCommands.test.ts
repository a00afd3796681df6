import { askForLocation, currentPosition, locationPermission } from '#/platform/location';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { clockFenceOf, clockQr } from '#dev/circuit/town/clockQr';
import { staffOf } from '#dev/circuit/town/staff';
import { pizzeria } from '#dev/circuit/town/stores';
import { readAttendanceState } from './attendance';
import {
  type AttendanceCommand,
  sendAttendanceCommand,
  validateAttendanceCommand,
} from './attendanceCommands';
import { attendanceMessage, attendanceRefused } from './attendanceMessages';
import { clockingWith } from './timeClock';

jest.mock('#/platform/location', () => ({
  locationPermission: jest.fn(),
  askForLocation: jest.fn(),
  currentPosition: jest.fn(),
  switchLocationOn: async () => {},
}));

const id = '3F2504E0-4F89-41D3-9A0C-0305E82C3301';
const qr = JSON.stringify({ type: 'employee_clock', punto_vendita_id: 'pv-1', code: '0a1b2c3d4e5f' });
const about = { merchantId: id, profileId: id, requestKey: id, expectedBinding: '' };
const clockIn = {
  ...about,
  action: 'clockIn',
  qr,
  expectedPlanId: id,
  expectedPlanRevision: '1',
  expectedRulesDigest: 'a'.repeat(64),
};
const clockOut = { ...about, action: 'clockOut', qr, sessionId: id, expectedSessionRevision: '0' };

test.each([
  ['a shift of the rota', clockIn, null],
  ['no shift', { ...clockIn, expectedPlanId: null, expectedPlanRevision: null }, null],
  ['half a shift', { ...clockIn, expectedPlanRevision: null }, 'INVALID_ATTENDANCE_COMMAND'],
  ['a shift at revision 0', { ...clockIn, expectedPlanRevision: '0' }, 'INVALID_ATTENDANCE_COMMAND'],
  ['more than it takes', { ...clockIn, sessionId: id }, 'INVALID_ATTENDANCE_COMMAND'],
  ['a session', clockOut, null],
  ['a session changed since', { ...clockOut, expectedSessionRevision: '1' }, 'INVALID_ATTENDANCE_COMMAND'],
  ['a member’s code', { ...clockOut, qr: id }, 'INVALID_CLOCK_QR'],
])('a clocking with %s', (_case, command, code) => {
  if (code) return expect(() => validateAttendanceCommand(command)).toThrow(code);
  expect(validateAttendanceCommand(command)).toMatchObject({ merchantId: id.toLowerCase(), qr });
});

/** Emma at the door of a store that wants to know where she is. */
async function atTheDoor() {
  const circuit = createCircuit();
  const { origin, actorId, getToken } = signedIn(circuit, 'Emma Dubois');
  clockFenceOf(pizzeria, circuit).enabled = true;
  const emma = staffOf(circuit).profiles.find(({ userId }) => userId === actorId);
  if (!emma) throw new Error('Emma works nowhere.');
  emma.rulesAcceptedAt = new Date().toISOString();
  const scope = { origin, actorId, merchantId: emma.merchantId, profileId: emma.profileId };
  const state = await readAttendanceState(scope, getToken, 'it');
  const command = clockingWith(clockQr(pizzeria, circuit.now()).storeQr, 'clockIn', state);
  const posts = () =>
    circuit.requests
      .filter(({ text }) => text.includes('"clockIn"'))
      .map(({ text }) => 'geo' in JSON.parse(text));
  return { posts, clock: () => sendAttendanceCommand(scope, getToken, command as AttendanceCommand) };
}

const granted = { granted: true, canAskAgain: true };
const refused = { granted: false, canAskAgain: true };
const roughly = { ...granted, approximate: true };

beforeEach(() => {
  jest.mocked(askForLocation).mockReset();
  jest.mocked(currentPosition).mockResolvedValue({ ...pizzeria, accuracy: 8 });
});

test.each([
  ['nothing', refused],
  ['roughly where it is', roughly],
])('a phone that tells %s is asked once the store wants it, and not before', async (_case, permission) => {
  jest.mocked(locationPermission).mockResolvedValue(permission);
  jest.mocked(askForLocation).mockResolvedValue(granted);
  const { clock, posts } = await atTheDoor();
  await expect(clock()).resolves.toMatchObject({ status: 'in_progress' });
  expect(posts()).toEqual([false, true]);
  expect(askForLocation).toHaveBeenCalledTimes(1);
});

test.each([
  ['who doesn’t say where they are', refused, {}, 'GEOFENCE_POSITION_REQUIRED', [false]],
  ['who says only roughly where they are', roughly, {}, 'GEOFENCE_POSITION_REQUIRED', [false]],
  ['far away', granted, { latitude: 51 }, 'GEOFENCE_OUTSIDE', [true]],
  ['whose phone hardly knows', granted, { accuracy: null }, 'GEOFENCE_LOW_ACCURACY', [true]],
])('somebody %s is refused, and told why', async (_case, permission, position, code, sent) => {
  jest.mocked(locationPermission).mockResolvedValue(permission);
  jest.mocked(askForLocation).mockResolvedValue(permission);
  jest.mocked(currentPosition).mockResolvedValue({ ...pizzeria, accuracy: 8, ...position });
  const { clock, posts } = await atTheDoor();
  const failure = await clock().catch((error: unknown) => error);
  expect([(failure as Error).message, attendanceRefused(failure), posts()]).toEqual([code, true, sent]);
  expect(attendanceMessage(failure)).toMatch(/posizione|fuori/i);
});
