import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { transfersOf } from '#dev/circuit/town/ledger';
import { type Member, memberOf } from '#dev/circuit/town/members';
import { mortalPhone } from '#dev/testing/mortalPhone';
import type { PendingTransfer, TransferReceipt } from './transfers';

const mockPhone = mortalPhone();
jest.mock('#/platform/secureStorage', () => mockPhone.secureStorage);

// What a killed app still waits for never comes, not even the end of its patience.
jest.useFakeTimers({ doNotFake: ['setImmediate', 'Date'] });

const circuit = createCircuit();
const { origin, getToken } = signedIn(circuit, 'Giulia Ferrari');
const sender = { origin, getToken: () => mockPhone.wait(getToken) };
globalThis.fetch = (input, init) => mockPhone.wait(() => circuit.fetch(input, init));

const giulia = memberOf(circuit.person('Giulia Ferrari'), circuit) as Member;
const marco = memberOf(circuit.person('Marco Esposito'), circuit) as Member;
const transfersMade = () => transfersOf(giulia, circuit).length;

/** An app that was just started: it knows nothing but what the phone has kept. */
function startApp() {
  let app = {} as typeof import('./sending') & typeof import('#/core/kept/commandRun');
  jest.isolateModules(() => {
    app = { ...require('./sending'), ...require('#/core/kept/commandRun') };
  });
  return app;
}

/** Somebody who wants one transfer made. They send it again as long as the app offers that, or nothing was made. */
async function live(before: number): Promise<void> {
  const { readTransferAccount, transferRules, commandRun } = startApp();
  const { memberId, requestKey } = await readTransferAccount(sender);
  const rules = { ...transferRules(sender, memberId), refresh: async () => ({}) };
  const run = commandRun<PendingTransfer, PendingTransfer, TransferReceipt>(rules.store.key);
  run.open(() => rules);
  await new Promise(setImmediate);
  const command = { recipientId: marco.id, points: '5', requestKey };
  for (let presses = 0; presses < 5; presses++) {
    if (run.state.now.pending === null && transfersMade() > before) return;
    await run.send(rules, { memberId, command, displayName: marco.name });
  }
}

/** Whether the app was killed. */
const begin = (before: number, waitsLeft: number) => mockPhone.live(waitsLeft, () => live(before));

test.each([
  ['arrives', 20],
  ['gets lost', 26],
])('a transfer whose answer %s is made once, wherever the app is killed', async (answer, least) => {
  const outcomes = [];
  for (let waits = 0, isKilled = true; isKilled; waits += 0.5) {
    const before = transfersMade();
    if (answer === 'gets lost') circuit.fail({ action: 'send', kind: 'lost' });
    isKilled = await begin(before, waits);
    // Killed again at the same place, the next life brings it to its end.
    if (isKilled && (await begin(before, waits))) await begin(before, Number.POSITIVE_INFINITY);
    outcomes.push({ waits, made: transfersMade() - before, kept: mockPhone.values.size });
  }
  expect(outcomes.filter(({ made, kept }) => made !== 1 || kept > 0)).toEqual([]);
  expect(outcomes.length).toBeGreaterThan(least);
});
