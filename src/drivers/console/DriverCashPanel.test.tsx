import { screen } from '@testing-library/react-native';
import { emitEndedElsewhere } from '#/core/screen/endedElsewhere';
import { addRun, runsOf } from '#dev/circuit/areas/delivery/runs';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { pizzeria } from '#dev/circuit/town/stores';
import { open, press, settled } from '#dev/testing/screen';
import { DriverCashPanel } from './DriverCashPanel';

test.each([false, true])(
  'a settlement whose answer got lost counts for its own cash only (offline after it: %s)',
  async (isOffline) => {
    const circuit = createCircuit();
    open(
      (account) => <DriverCashPanel merchantId={pizzeria.id} onClose={() => {}} scope={account} />,
      'Marco Esposito',
      circuit,
    );
    const { answer } = circuit;
    circuit.answer = (call) => {
      if (isOffline && call.body?.action === 'settle')
        circuit.fail({ action: 'summary', kind: 'unreachable' });
      return answer(call);
    };
    circuit.fail({ action: 'settle', kind: 'lost' });
    await press('Ricevuto');
    await press('Conferma: ricevuti €36.00');
    if (isOffline) await screen.findByText('Esito non ricevuto. Riprova.');
    else await screen.findByText('Cassa chiusa — €36.00 da Karim Benali.');

    const brought = runsOf(circuit).find(({ cashSettledAt }) => cashSettledAt !== null);
    if (!brought) throw new Error('No cash');
    const later = { ...brought, id: crypto.randomUUID(), amountMinor: 3150, cashSettledAt: null };
    addRun(later, circuit);
    if (isOffline) {
      await press('Ricevuto');
      await press('Conferma: ricevuti €36.00');
      await screen.findByText('Cassa chiusa — €36.00 da Karim Benali.');
    } else emitEndedElsewhere();
    await settled();

    await press('Ricevuto');
    await press('Conferma: ricevuti €31.50');
    await screen.findByText('Cassa chiusa — €31.50 da Karim Benali.');
    expect(later.cashSettledAt).not.toBeNull();
  },
);

test('what the driver took until the last moment is told too where the answer got lost', async () => {
  const circuit = createCircuit();
  open(
    (account) => <DriverCashPanel merchantId={pizzeria.id} onClose={() => {}} scope={account} />,
    'Marco Esposito',
    circuit,
  );
  const { answer } = circuit;
  circuit.answer = (call) => {
    const held = runsOf(circuit).find((run) => run.cashCollectedAt !== null && run.cashSettledAt === null);
    if (held && call.body?.action === 'settle')
      addRun({ ...held, id: crypto.randomUUID(), amountMinor: 500 }, circuit);
    return answer(call);
  };
  circuit.fail({ action: 'settle', kind: 'lost' });
  await press('Ricevuto');
  await press('Conferma: ricevuti €36.00');
  await screen.findByText('Cassa chiusa — €41.00 da Karim Benali.');
});

test('cash that a colleague has received meanwhile is received no more', async () => {
  const circuit = createCircuit();
  open(
    (account) => <DriverCashPanel merchantId={pizzeria.id} onClose={() => {}} scope={account} />,
    'Marco Esposito',
    circuit,
  );
  await press('Ricevuto');
  for (const run of runsOf(circuit)) if (run.cashCollectedAt !== null) run.cashSettledAt ??= circuit.now();
  await press('Conferma: ricevuti €36.00');
  await screen.findByText('Nessun contante da chiudere.');
});
