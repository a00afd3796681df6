/*
 * Checks that a driver's report reaches the store once, whatever happens to the answer, the
 * phone's storage or the screen. `report` mounts the screen on a simulated server; unmounting and
 * calling it again with the same circuit plays a driver who comes back. The server's records and
 * the keystore outlive the unmount, and the tests compare the two. The keystore and `onSent` are
 * cleared before each test.
 */
import { act, screen, waitFor } from '@testing-library/react-native';
import { getItem } from '#/platform/secureStorage';
import { issuesOf } from '#dev/circuit/areas/delivery/issues';
import { runsOf } from '#dev/circuit/areas/delivery/runs';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { keystore } from '#dev/testing/keystore';
import { canPress, open, press, settled, write } from '#dev/testing/screen';
import { DriverIssueReport } from './DriverIssueReport';
import { issueReady, parseIssueDraft } from './deliveryIssue';

const onSent = jest.fn();
const field = 'Descrizione del problema';
const send = 'Invia segnalazione';

function runOf(circuit: ReturnType<typeof createCircuit>) {
  const run = runsOf(circuit).find(({ receiptReference }) => receiptReference === '2038');
  if (!run) throw new Error('The run is gone.');
  return run;
}

function report(circuit = createCircuit(), driver = 'Karim Benali') {
  const run = runOf(circuit);
  open(
    (account) => (
      <DriverIssueReport
        {...account}
        address={run.address}
        deliveryId={run.id}
        onClose={() => {}}
        onSent={onSent}
      />
    ),
    driver,
    circuit,
  );
  return circuit;
}

/** What the store was told of the run, newest first. */
const told = (circuit: ReturnType<typeof createCircuit>) =>
  issuesOf(circuit)
    .filter(({ deliveryId }) => deliveryId === runOf(circuit).id)
    .map(({ description }) => description);

beforeEach(() => {
  keystore.clear();
  onSent.mockClear();
});

test('a report whose answer was lost comes back with the next opening, and is recorded once', async () => {
  const circuit = report();
  circuit.fail({ action: 'issueReport', kind: 'lost' });
  await press('Cliente assente');
  // The space and the line break are there to be trimmed: the kept text comes back below without
  // them.
  await write(field, ' Non risponde nessuno\n');
  await press(send);
  expect(await screen.findByText(/^Invio non riuscito/)).toBeOnTheScreen();

  screen.unmount();
  report(circuit);
  expect(await screen.findByText('Segnalazione non ancora inviata: puoi rimandarla.')).toBeOnTheScreen();
  expect(screen.getByLabelText(field)).toHaveProp('value', 'Non risponde nessuno');
  await press(send);
  expect(onSent).toHaveBeenCalled();
  // Two sends, one record: the first was recorded though its answer got lost, and the second went
  // out under the same restored key.
  expect(told(circuit)).toHaveLength(1);
  expect(keystore.size).toBe(0);
});

test('a report comes back from a phone that tells late, unless another one was begun', async () => {
  const circuit = report();
  circuit.fail({ action: 'issueReport', kind: 'lost' });
  await press('Cliente assente');
  await write(field, 'Non risponde nessuno');
  await press(send);
  await screen.findByText(/^Invio non riuscito/);
  // Nothing is sent in the loop, so the second round finds the same kept report. In the first the
  // field is still empty and takes the kept words; in the second the driver has begun another
  // text, which must win.
  for (const [written, found] of [
    ['', 'Non risponde nessuno'],
    ['Citofono rotto', 'Citofono rotto'],
  ]) {
    screen.unmount();
    jest.useFakeTimers();
    // Only the first read fails. The form opens empty at once instead of waiting, and a later read
    // within the two seconds brings the report.
    jest.mocked(getItem).mockRejectedValueOnce(new Error('Keystore busy'));
    report(circuit);
    await act(() => jest.advanceTimersByTimeAsync(100));
    expect(screen.getByLabelText(field)).toHaveProp('value', '');
    if (written) await write(field, written);
    await act(() => jest.advanceTimersByTimeAsync(2_000));
    jest.useRealTimers();
    expect(screen.getByLabelText(field)).toHaveProp('value', found);
  }
});

test('a report that was still on its way when the driver came back asks for nothing once it has arrived', async () => {
  const circuit = report();
  circuit.fail({ action: 'issueReport', kind: 'late', milliseconds: 300 });
  await press('Cliente assente');
  await write(field, 'Non risponde nessuno');
  await press(send);
  screen.unmount();
  report(circuit);
  // The first screen is gone when its request ends, so this call comes from the second one, which
  // sees that the restored report is no longer kept.
  await waitFor(() => expect(onSent).toHaveBeenCalledTimes(1));
  expect([told(circuit).length, keystore.size]).toEqual([1, 0]);
});

test('another text after a lost answer is a report of its own, from the next opening on', async () => {
  const circuit = report();
  circuit.fail({ action: 'issueReport', kind: 'lost' });
  await press('Altro');
  await write(field, 'Citofono rotto');
  await press(send);
  await write(field, 'Citofono rotto, chiamo il cliente');
  // Same key, other words: the server refuses. The screen then keeps the new words under a new
  // key, which is what the next opening sends.
  await press(send);
  expect(await screen.findByText(/^Questa segnalazione è già stata inviata/)).toBeOnTheScreen();

  screen.unmount();
  report(circuit);
  await settled();
  await press(send);
  // Newest first: the changed text has its own record beside the one whose answer was lost.
  expect(told(circuit)).toEqual(['Citofono rotto, chiamo il cliente', 'Citofono rotto']);
});

test('a run that goes on with another driver on the same phone brings them no words of the first', async () => {
  const circuit = report();
  circuit.fail({ action: 'issueReport', kind: 'unreachable' });
  await press('Altro');
  await write(field, 'Gomma a terra');
  await press(send);
  screen.unmount();
  report(circuit, 'Luca Moretti');
  await settled();
  // The kept report is filed by delivery, so Luca's screen does read it. It is left out because
  // its `actorId` is Karim's.
  expect(screen.getByLabelText(field)).toHaveProp('value', '');
});

test('only a described problem can be sent', async () => {
  report();
  await press('Altro');
  await write(field, '  ');
  expect(screen.getByText('0/1500')).toBeOnTheScreen();
  expect(canPress(send)).toBe(false);
  const ready = (description: string) => issueReady({ issueType: 'other', description });
  // Tab and line break may be written, a control character such as U+0007 may not, and 1501
  // characters are one over the limit.
  expect(['a\tb\nc', 'a\u0007b', 'x'.repeat(1501)].map(ready)).toEqual([true, false, false]);
});

// The last row has a key of the right length and letters, so that the type alone makes it fail.
test.each([
  ['', 'no text'],
  ['{', 'no JSON'],
  ['{"requestKey":"1","issueType":"other","description":""}', 'a short key'],
  [`{"requestKey":"${'0'.repeat(36)}","issueType":"late","description":""}`, 'an unknown type'],
])('%s is no kept report: %s', (stored) => expect(parseIssueDraft(stored)).toBeUndefined());
