import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { clockQr } from '#dev/circuit/town/clockQr';
import { newProfile, type Profile, staffOf } from '#dev/circuit/town/staff';
import { cafe, pizzeria } from '#dev/circuit/town/stores';
import { mortalPhone } from '#dev/testing/mortalPhone';
import type { AttendanceCommand } from './attendanceCommands';

const mockPhone = mortalPhone();
jest.mock('#/platform/secureStorage', () => mockPhone.secureStorage);
jest.mock('#/platform/files', () => mockPhone.files);
jest.mock('#/platform/location', () => ({
  locationPermission: () => mockPhone.wait(() => ({ granted: true, canAskAgain: true })),
  currentPosition: () => mockPhone.wait(() => ({ latitude: 50.6, longitude: 5.5, accuracy: 8 })),
}));

// What a killed app still waits for never comes, not even the end of its patience.
jest.useFakeTimers({ doNotFake: ['setImmediate', 'Date'] });

const circuit = createCircuit();
const { origin, actorId, getToken } = signedIn(circuit, 'Emma Dubois');

/** Emma works at two stores, and has read the rules of both. */
const profiles = [pizzeria, cafe].map((store) => {
  const profile = newProfile(store.id, {
    userId: actorId,
    displayName: 'Emma Dubois',
    rateMinor: 1_520,
    rulesAcceptedAt: new Date().toISOString(),
  });
  const staff = staffOf(circuit);
  staff.profiles = staff.profiles.filter(
    ({ merchantId, userId }) => merchantId !== store.id || userId !== actorId,
  );
  staff.profiles.push(profile);
  return { profile, store };
});

type Job = (typeof profiles)[number];

/** An app that was just started: it knows nothing but what the phone has kept. */
function startApp() {
  let app = {} as typeof import('./attendancePending') &
    typeof import('./attendance') &
    typeof import('./timeClock') &
    typeof import('#/core/kept/commandRun');
  jest.isolateModules(() => {
    app = {
      ...require('./attendancePending'),
      ...require('./attendance'),
      ...require('./timeClock'),
      ...require('#/core/kept/commandRun'),
    };
  });
  // The phone's modules bring a `fetch` of their own.
  globalThis.fetch = (input, init) => mockPhone.wait(() => circuit.fetch(input, init));
  return app;
}

/** Somebody who wants to be clocked in at one of their stores, and presses on until the app shows it. */
async function live({ profile, store }: Job): Promise<void> {
  const { readAttendanceState, clockingWith, attendanceRules, commandRun } = startApp();
  const scope = { origin, actorId, merchantId: profile.merchantId, profileId: profile.profileId };
  const token = () => mockPhone.wait(getToken);
  const rules = { ...attendanceRules(scope, token), refresh: async () => ({}) };
  const run = commandRun<AttendanceCommand, never, never>(rules.store.key);
  run.open(() => rules as never);
  for (let presses = 0; presses < 5; presses++) {
    const state = await readAttendanceState(scope, token, 'it');
    await new Promise(setImmediate);
    if (run.state.now.pending === null && state.activeSession) return;
    const { storeQr } = clockQr(store, circuit.now());
    await run.send(rules as never, clockingWith(storeQr, 'clockIn', state) as AttendanceCommand);
  }
}

/** Whether the app was killed. */
const begin = (job: Job, waitsLeft: number) => mockPhone.live(waitsLeft, () => live(job));

const open = ({ sessions }: Profile) => sessions.filter(({ clockOut }) => clockOut === null).length;

test.each([
  ['arrives', 20],
  ['gets lost', 26],
] as const)('a clocking whose answer %s is made once, wherever the app is killed', async (answer, least) => {
  const outcomes = [];
  for (let waits = 0, isKilled = true; isKilled; waits += 0.5) {
    isKilled = false;
    // Killed at both stores, what was begun at the one must wait while the other is clocked.
    for (const job of profiles) {
      if (answer === 'gets lost') circuit.fail({ action: 'clockIn', kind: 'lost' });
      if (await begin(job, waits)) isKilled = true;
    }
    for (const job of profiles) await begin(job, Number.POSITIVE_INFINITY);
    const made = profiles.map(({ profile }) => open(profile));
    outcomes.push({ waits, made, kept: mockPhone.values.size + mockPhone.documents.size });
    for (const { profile } of profiles) {
      for (const session of profile.sessions) session.clockOut ??= new Date().toISOString();
    }
  }
  expect(outcomes.filter(({ made, kept }) => made.join() !== '1,1' || kept > 0)).toEqual([]);
  expect(outcomes.length).toBeGreaterThan(least);
});
