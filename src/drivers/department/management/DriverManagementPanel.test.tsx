import { act, screen } from '@testing-library/react-native';
import { CustomerQRScanner } from '#/ui/qr/CustomerQRScanner';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { driversOf } from '#dev/circuit/town/drivers';
import { pizzeria } from '#dev/circuit/town/stores';
import { keystore } from '#dev/testing/keystore';
import { canPress, open, press, write } from '#dev/testing/screen';
import { DriverManagementPanel } from './DriverManagementPanel';

jest.mock('#/platform/files');
jest.mock('#/ui/qr/CustomerQRScanner', () => ({ CustomerQRScanner: jest.fn(() => null) }));

const onClose = jest.fn();

function manage({ initialLifecycle = false, circuit = createCircuit() } = {}) {
  open(
    (account) => (
      <DriverManagementPanel
        {...account}
        initialLifecycle={initialLifecycle}
        merchantId={pizzeria.id}
        onClose={onClose}
      />
    ),
    'Marco Esposito',
    circuit,
  );
  const driver = (name: string) =>
    driversOf(circuit).find((one) => one.merchantId === pizzeria.id && one.name === name);
  return { circuit, driver };
}

beforeEach(() => keystore.clear());

test('whoever shows their code drives for the store at the rate that is confirmed', async () => {
  const { circuit, driver } = manage();
  async function scan() {
    await press('Leggi QR del driver');
    const scanned = jest.mocked(CustomerQRScanner).mock.lastCall?.[0].onScan;
    await act(async () => scanned?.(circuit.person('Giulia Ferrari').memberId ?? ''));
    expect(await screen.findByDisplayValue('0.30')).toBeOnTheScreen();
  }
  await scan();
  expect(canPress('Disabilita per questo negozio')).toBe(false);
  await write('Tariffa driver in euro', '12345');
  await press('Confermo identità e tariffa: abilita');
  await screen.findByText('Controlla QR e tariffa.');
  await write('Tariffa driver in euro', ' 0,45 ');
  await press('Confermo identità e tariffa: abilita');
  await screen.findByText('Driver abilitato e tariffa salvata.');
  expect(driver('Giulia Ferrari')).toMatchObject({ status: 'approved', pay: { rateMinor: 45 } });
  // Whoever is known to the store begins anew, and nobody has changed that meanwhile.
  await scan();
  await press('Confermo identità e tariffa: abilita');
  await screen.findByText('Driver abilitato e tariffa salvata.');
  expect(driver('Giulia Ferrari')?.pay.rateMinor).toBe(30);
});

test('a form that was open while a colleague removed the driver brings nobody back unseen', async () => {
  const { driver } = manage();
  await press(/^Inès Claessens · Abilitato/);
  await write('Tariffa driver in euro', '3,20');
  const pay = { mode: 'per_delivery', rateMinor: 400 };
  Object.assign(driver('Inès Claessens') ?? {}, { status: 'removed', pay });
  await press('Confermo identità e tariffa: abilita');
  await screen.findByText(/^Questo driver è stato modificato nel frattempo/);
  await press(/^Inès Claessens · Disabilitato/);
  await screen.findByDisplayValue('4.00');
  expect(driver('Inès Claessens')).toMatchObject({ status: 'removed', pay });
  await write('Tariffa driver in euro', '3,20');
  await press('Confermo identità e tariffa: abilita');
  await screen.findByText('Driver abilitato e tariffa salvata.');
  expect(driver('Inès Claessens')).toMatchObject({ status: 'approved', pay: { rateMinor: 320 } });
});

test('an applicant is approved once, though the answer is lost and the app dies', async () => {
  const { circuit, driver } = manage({ initialLifecycle: true });
  circuit.fail({ action: 'driverLifecycle', kind: 'lost' });
  await press('Approva Yanis Leroy');
  await screen.findByText(/^Decisione conservata: approve/);

  screen.unmount();
  manage({ initialLifecycle: true, circuit });
  await screen.findByText(/^Decisione conservata: approve/);
  expect(canPress(/^Rimuovi /)).toBe(false);
  await press('Riprendi decisione');
  await screen.findByText('Operazione confermata. Stato aggiornato.');
  await screen.findByText('Candidature in attesa (0)');
  expect(driver('Yanis Leroy')).toMatchObject({ status: 'approved', revision: 2 });

  await press('Rimuovi Yanis Leroy');
  expect(driver('Yanis Leroy')?.status).toBe('approved');
  await press('Conferma rimozione');
  await screen.findByText('Rimosso');
  await press('Torna alla gestione Driver');
  expect(onClose).toHaveBeenCalled();
});
