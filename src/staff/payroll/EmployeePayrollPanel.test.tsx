/*
 * Drives the register in which a manager marks shifts as paid, against a simulated service. Two
 * counts are compared with the screen's texts: payments lists the request keys that the circuit
 * received, and unpaid counts the closed shifts that it still holds without a payment. Together
 * they show that a shift is paid once even when answers get lost, the register closes or the
 * phone's keystore fails. Each test starts from a new circuit with three unpaid shifts.
 */
import { screen, waitFor } from '@testing-library/react-native';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { type Session, staffOf } from '#dev/circuit/town/staff';
import { pizzeria } from '#dev/circuit/town/stores';
import { keystore } from '#dev/testing/keystore';
import { canPress, open, press, settled } from '#dev/testing/screen';
import { EmployeePayrollPanel } from './EmployeePayrollPanel';

jest.mock('#/platform/files');

let circuit: ReturnType<typeof createCircuit>;

/** Three shifts at the pizzeria wait for their pay. */
beforeEach(() => {
  circuit = createCircuit();
  for (const profile of staffOf(circuit).profiles) {
    const closed = profile.sessions.filter(({ clockOut }) => clockOut !== null);
    // Gives a payment to each closed shift that has none, so that only the shifts reset below are
    // left unpaid.
    for (const session of closed) session.paid ??= { at: session.clockIn, userId: null, origin: 'zefo' };
    if (profile.merchantId === pizzeria.id && names.includes(profile.displayName)) {
      // Reopens the last closed shift of each named person, and removes its review so that a star
      // can still be given.
      Object.assign(closed.at(-1) as Session, { paid: null, payrollReview: null, rateMinor: 1_500 });
    }
  }
});
/**
 * Declared after the hook that uses it, which works because the hook runs only once the whole
 * module has been evaluated.
 */
const names = ['Luca Moretti', 'Elena Ricci', 'Hugo Lemaire'];

function show(onClose = jest.fn()) {
  return open(
    ({ origin, getToken, actorId }) => (
      <EmployeePayrollPanel
        actorId={actorId}
        getToken={getToken}
        merchantId={pizzeria.id}
        onClose={onClose}
        origin={origin}
      />
    ),
    'Marco Esposito',
    circuit,
  );
}

/**
 * The keys appear in the order of arrival, and a request sent twice appears twice. Requests
 * without a body count as empty objects and drop out.
 */
const payments = () =>
  circuit.requests
    .map(({ text }) => (text ? JSON.parse(text) : {}))
    .filter(({ action }) => action === 'markEmployeePayrollPaid')
    .map(({ requestKey }) => requestKey as string);
/**
 * Looks at all stores, which is exact only because the hook has paid everything else.
 */
const unpaid = () =>
  staffOf(circuit)
    .profiles.flatMap(({ sessions }) => sessions)
    .filter(({ clockOut, paid }) => clockOut !== null && paid === null).length;

test('a batch whose answer was lost goes on with the same requests, and everybody is paid once', async () => {
  show();
  await press('Seleziona tutti i compensi caricati');
  await press('Conferma pagamenti selezionati');
  screen.getByText(/^3 compensi · /);
  // The failures are used in order: the first payment is answered a little late, the second is
  // recorded but its answer is lost. The batch stops there, and the third isn't sent.
  circuit.fail({ action: 'markEmployeePayrollPaid', kind: 'late', milliseconds: 1 });
  circuit.fail({ action: 'markEmployeePayrollPaid', kind: 'lost' });
  await press('Confermo: già pagati fuori app');
  await screen.findByText('1 confermati dal server; richieste conservate per il recupero.');
  screen.getByText(/^Esito non confermato/);
  // The service has recorded two of the three, though the phone knows of only one.
  expect(unpaid()).toBe(1);

  screen.unmount();
  show();
  await screen.findByText(/^1 confermati · 2 da riprendere · /);
  // The third payment belongs to the kept batch, so it can't also be started on its own.
  expect(canPress('Segna pagato Hugo Lemaire')).toBe(false);
  await press('Riprendi richieste conservate');
  await screen.findByText('3 compensi registrati come già pagati. Nessun denaro inviato.');
  const [first, lost, again, last] = payments();
  // Four requests for three payments: the first, the lost one, the lost one again under the same
  // key, and the last. The repeated key is what keeps that shift from being paid twice.
  expect([payments().length, again === lost, new Set([first, lost, last]).size]).toEqual([4, true, 3]);
  expect(unpaid()).toBe(0);
  await screen.findByText('Nessun compenso in questa categoria');
});

test('what was refused for good is closed after the list was read again', async () => {
  show();
  await press('Segna pagato Elena Ricci');
  const { sessions = [] } =
    staffOf(circuit).profiles.find(({ displayName }) => displayName === 'Elena Ricci') ?? {};
  const shift = sessions.findLast(({ paid }) => paid === null && true) as Session;
  // Changes the shift at the service after the screen has read it, so the payment arrives with an
  // outdated revision and is refused.
  for (const session of sessions) if (session.paid === null) session.revision++;
  expect(shift).toBeDefined();
  await press('Confermo: già pagati fuori app');
  await screen.findByText('Questo turno è cambiato. Aggiorna prima di confermare una nuova operazione.');
  await press('Chiudi richieste rifiutate');
  // Closing refused requests takes a second press, like paying.
  await press('Conferma chiusura richieste residue');
  await screen.findByText(/^Richieste residue chiuse sul dispositivo/);
  // The list now holds the new revision, so the same shift can be paid.
  await press('Segna pagato Elena Ricci');
  await press('Confermo: già pagati fuori app');
  await screen.findByText('1 compensi registrati come già pagati. Nessun denaro inviato.');
});

test('a payment that only the phone can’t let go of is told as confirmed, and not sent again', async () => {
  show();
  await press('Segna pagato Elena Ricci');
  // Taken from the prototype, because calling the keystore's own delete inside the mock would call
  // the mock again.
  const forget = Map.prototype.delete.bind(keystore);
  const stuck = jest.spyOn(keystore, 'delete').mockImplementation((key) => {
    // Only the kept payments get stuck; other entries can still be removed.
    if (key.startsWith('zefo.payroll.')) throw new Error('Keystore busy');
    return forget(key);
  });
  await press('Confermo: già pagati fuori app');
  await screen.findByText(/^Il server ha confermato la richiesta/);
  stuck.mockRestore();
  // The keystore works again, so resuming has only to let go of the confirmed payment. The single
  // request counted below shows that it wasn't sent a second time.
  await press('Riprendi richieste conservate');
  await screen.findByText('1 compensi registrati come già pagati. Nessun denaro inviato.');
  expect(payments()).toHaveLength(1);
});

test('why a payment was refused stays though the list can’t be read after it', async () => {
  show();
  await press('Segna pagato Elena Ricci');
  const refusal = { kind: 'refused', status: 409, code: 'PAYROLL_CONFLICT' } as const;
  // Two different actions fail: the payment is refused, and the reading of the list after it finds
  // no service. Neither message may replace the other.
  circuit.fail({ action: 'markEmployeePayrollPaid', ...refusal });
  circuit.fail({ action: 'employeePayroll', kind: 'unreachable' });
  await press('Confermo: già pagati fuori app');
  await screen.findByText('Servizio operativo non disponibile. Riprova.');
  screen.getByText('Questo turno è cambiato. Aggiorna prima di confermare una nuova operazione.');
});

test('a confirmation ends when the list is read again; a star counts at once', async () => {
  show();
  await press('Segna pagato Luca Moretti');
  // While a payment awaits its confirmation, the same shift can't be rated.
  expect(canPress('Valuta Luca Moretti 4/5')).toBe(false);
  await press('Aggiorna compensi');
  expect(screen.queryByText('Confermo: già pagati fuori app')).toBeNull();
  await press('Valuta Luca Moretti 4/5');
  await screen.findByText('Valutazione PV salvata. Nessun premio NB assegnato.');
  await screen.findByText('4/5 stelle · valutazione PV salvata, modificabile fino al pagamento');
  // Neither the abandoned confirmation nor the star has paid anything.
  expect([unpaid(), payments().length]).toEqual([3, 0]);
});

test('leaving stops after the payment under way, and says what is left', async () => {
  const onClose = jest.fn();
  show(onClose);
  await press('Seleziona tutti i compensi caricati');
  await press('Conferma pagamenti selezionati');
  // The delay keeps the first payment under way while the register is being closed.
  circuit.fail({ action: 'markEmployeePayrollPaid', kind: 'late', milliseconds: 2_000 });
  await press('Confermo: già pagati fuori app');
  await press('Chiudi registro compensi');
  expect(onClose).toHaveBeenCalled();
  screen.unmount();
  // The payment already sent still counts, so three unpaid shifts become two.
  await waitFor(() => expect(unpaid()).toBe(2));
  // Gives a second payment time to show up, so that the count of one means the batch really
  // stopped.
  await settled();
  expect(payments().length).toBe(1);
  show();
  await screen.findByText(/^1 confermati · 2 da riprendere · /);
});

test('a star counts though the register closes before the answer, and leaves nothing to recover', async () => {
  show();
  await settled();
  // The answer comes only after the register has been closed.
  circuit.fail({ action: 'reviewEmployeePayroll', kind: 'late', milliseconds: 500 });
  await press('Valuta Luca Moretti 4/5');
  screen.unmount();
  show();
  await screen.findByText('4/5 stelle · valutazione PV salvata, modificabile fino al pagamento');
  // Unlike a payment, a star leaves no kept operation behind.
  expect(screen.queryByText('Operazione conservata')).toBeNull();
});

test('a damaged batch locks nobody out for good', async () => {
  show();
  await press('Seleziona tutti i compensi caricati');
  await press('Conferma pagamenti selezionati');
  circuit.fail({ action: 'markEmployeePayrollPaid', kind: 'unreachable' });
  await press('Confermo: già pagati fuori app');
  await screen.findByText('Operazione conservata');
  screen.unmount();
  // Overwrites everything that the phone keeps with text that can't be parsed, so no part of the
  // batch can be recovered.
  for (const key of keystore.keys()) keystore.set(key, '{');
  show();
  await press('Scarta richiesta');
  await press('Seleziona tutti i compensi caricati');
  // After discarding, a new batch can be selected and confirmed.
  expect(canPress('Conferma pagamenti selezionati')).toBe(true);
});
