import { act, screen } from '@testing-library/react-native';
import { Share } from '#/ui/kit';
import { CustomerQRScanner } from '#/ui/qr/CustomerQRScanner';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { driversOf } from '#dev/circuit/town/drivers';
import { importedRunsOf } from '#dev/circuit/town/importedRuns';
import { staffOf } from '#dev/circuit/town/staff';
import { pizzeria, restaurant } from '#dev/circuit/town/stores';
import { keystore } from '#dev/testing/keystore';
import { canPress, open, press, settled, write } from '#dev/testing/screen';
import { OperationsPanel } from './OperationsPanel';
import { payoutTotals } from './storeWork';

jest.mock('#/platform/files');
jest.mock('#/ui/qr/CustomerQRScanner', () => ({ CustomerQRScanner: jest.fn(() => null) }));

const unconfirmed = 'Operazione non confermata. Riprendi la stessa richiesta.';

beforeEach(() => keystore.clear());

function openConsole(circuit = createCircuit(), name = 'Marco Esposito', merchantId = pizzeria.id) {
  return open(
    (account) => <OperationsPanel {...account} merchantId={merchantId} onClose={() => {}} />,
    name,
    circuit,
  );
}

async function scan(button: string, code: string) {
  await press(button);
  await act(async () => jest.mocked(CustomerQRScanner).mock.lastCall?.[0].onScan(code));
  await settled();
}

const emmaIn = (circuit: ReturnType<typeof createCircuit>) => {
  const emma = staffOf(circuit).profiles.find(({ displayName }) => displayName === 'Emma Dubois');
  if (!emma) throw new Error('No Emma');
  return { sessions: emma.sessions, code: JSON.stringify({ type: 'employee', profile_id: emma.profileId }) };
};

test('whoever shows their code is clocked once, though the answer is lost and the app dies', async () => {
  const { circuit } = openConsole();
  const { sessions, code } = emmaIn(circuit);
  const before = sessions.length;
  await press('Team / timbratura QR');
  circuit.fail({ action: 'clockIn', kind: 'lost' });
  await scan('Entrata QR', code);
  expect(await screen.findAllByText(unconfirmed)).not.toHaveLength(0);

  screen.unmount();
  openConsole(circuit);
  await press('Team / timbratura QR');
  await scan('Uscita QR', code);
  expect(sessions.at(-1)?.clockOut).toBeNull();
  await press('Driver');
  await press('Riprendi timbratura non confermata');
  await screen.findByText('Entrata registrata');
  await press('Team / timbratura QR');
  expect(sessions).toHaveLength(before + 1);
  await scan('Uscita QR', code);
  await screen.findByText('Uscita registrata');
  expect(sessions.at(-1)?.clockOut).not.toBeNull();
});

test('a refused code, and a kept one that nobody can read, give way to the next', async () => {
  const { circuit, account } = openConsole();
  const { code, sessions } = emmaIn(circuit);
  await press('Team / timbratura QR');
  await scan('Entrata QR', 'tavolo 4');
  await press('Ho verificato: chiudi invio rifiutato');
  expect(canPress('Riprendi timbratura non confermata')).toBe(false);

  screen.unmount();
  keystore.set(`zefo.attendance.${account.actorId}.${pizzeria.id}`, '{');
  openConsole(circuit);
  await press('Elimina timbratura non leggibile');
  await press('Team / timbratura QR');
  await scan('Entrata QR', code);
  await screen.findByText('Entrata registrata');
  expect(sessions.at(-1)?.clockOut).toBeNull();
});

test('the hours go out for a sound period only', async () => {
  const share = jest.spyOn(Share, 'share').mockResolvedValue({ action: 'sharedAction' });
  openConsole();
  await press('Team / timbratura QR');
  await write('Dal AAAA-MM-GG', '1/12/2026');
  await press('Condividi riepilogo ore Nowjob');
  await screen.findByText(unconfirmed);
  expect(share).not.toHaveBeenCalled();
  await write('Dal AAAA-MM-GG', '2026-12-01');
  await press('Driver');
  await press('Team / timbratura QR');
  await press('Condividi riepilogo ore Nowjob');
  expect(share.mock.lastCall?.[0]).toMatchObject({
    title: 'Ore Nowjob',
    message: expect.stringContaining('2026-12-01 → oggi'),
  });
});

test('after a shift that was planned, and not read again, another one waits for that', async () => {
  const { circuit } = openConsole();
  await press('Team / timbratura QR');
  await press(/^Emma Dubois/);
  await write('AAAA-MM-GG', '2027-02-20');
  circuit.fail({ action: 'operations', kind: 'unreachable' });
  await press('Salva turno');
  await screen.findByText(/^Operazione confermata/);
  await write('AAAA-MM-GG', '2027-02-21');
  expect(canPress('Salva turno')).toBe(false);
  await press('Aggiorna');
  await press('Salva turno');
  await screen.findByText(/^21\/02\/2027/);

  circuit.fail({ action: 'clockIn', kind: 'unreachable' });
  circuit.fail({ action: 'operations', kind: 'unreachable' });
  await scan('Entrata QR', emmaIn(circuit).code);
  await screen.findByText(/^Dati non disponibili/);
  expect(screen.queryByText(/^Operazione confermata/)).toBeNull();
});

test('an old delivery gets its verified amount, and is noted as paid', async () => {
  const { circuit } = openConsole(createCircuit(), 'Sophie Lambert', restaurant.id);
  const maxime = driversOf(circuit).find(({ name }) => name === 'Maxime Girard')?.profileId;
  const his = () => importedRunsOf(circuit).filter(({ profileId }) => profileId === maxime);
  const run = his().find(({ payoutMinor }) => payoutMinor === null);
  await press(/^Maxime Girard/);
  await press('Confermo importo storico');
  await screen.findByText(unconfirmed);
  await write('Compenso storico verificato €', '4,5');
  circuit.fail({ action: 'reviewPayout', kind: 'lost' });
  await press('Confermo importo storico');
  await screen.findByText(/4\.50 € · Da pagare$/);
  expect(run?.payoutMinor).toBe(450);
  await press('Registra compenso pagato');
  expect(his().filter(({ paid }) => paid)).toHaveLength(4);

  await write('Tariffa futura €', '0,355');
  await press('Salva tariffa futura');
  await screen.findByText(unconfirmed);
  await write('Tariffa futura €', '0,35');
  await press('Salva tariffa futura');
  await screen.findByText(/^A km · 0.35 €$/);
});

test('another amount that a colleague confirmed meanwhile is not told as one’s own', async () => {
  const { circuit } = openConsole(createCircuit(), 'Sophie Lambert', restaurant.id);
  await press(/^Maxime Girard/);
  await write('Compenso storico verificato €', '4,5');
  for (const run of importedRunsOf(circuit)) run.payoutMinor ??= 300;
  circuit.fail({ action: 'reviewPayout', kind: 'unreachable' });
  await press('Confermo importo storico');
  await screen.findByText(unconfirmed);
});

test('amounts add up, however the service writes them', () => {
  const run = { id: '', profile_id: '', source_snapshot: {} };
  const runs = [
    { ...run, payout_minor: '1500' as never, paid: true },
    { ...run, payout_minor: 700 },
    { ...run, payout_minor: null },
  ];
  expect(payoutTotals(runs)).toEqual({ registered: 2200, unpaid: 700, unknown: 1 });
});
