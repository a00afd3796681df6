import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Alert, type AlertButton, Text } from 'react-native';
import { unknownStanding } from '#/staff/attendance/employeeStanding';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { profileOf } from '#dev/circuit/town/profiles';
import { keystore } from '#dev/testing/keystore';
import { press, settled, write } from '#dev/testing/screen';
import { AccountHubPanel, type AccountHubPanelProps } from './AccountHubPanel';

const circuit = createCircuit();
const known = { ...unknownStanding, known: true };
const none = jest.fn();

async function open(name: string, props: Partial<AccountHubPanelProps> = {}) {
  const { origin, getToken } = signedIn(circuit, name);
  render(
    <AccountHubPanel
      allowedQuickKeys={['orders']}
      getToken={getToken}
      isDriver={false}
      onBare={none}
      onDriverArea={none}
      onLogout={none}
      onManagement={none}
      onNetwork={none}
      onNotifications={none}
      onOpenQuick={none}
      onOrders={none}
      onRefreshStanding={none}
      onWallet={none}
      origin={origin}
      pvAccess={false}
      quickSettings={<Text>tutti i tasti</Text>}
      standing={known}
      unread={0}
      {...props}
    />,
  );
  await settled();
}

const rows = [
  'Avvia servizio',
  'Punto vendita',
  'Driver',
  'Turni',
  'Lavora in un locale',
  'Diventa driver',
  'Aggiungi negozio',
  'Amministrazione',
];
const offered = () => rows.filter((row) => screen.queryByLabelText(row));

test.each<[string, Partial<AccountHubPanelProps>, string[]]>([
  ['Giulia Ferrari', {}, ['Lavora in un locale', 'Diventa driver', 'Aggiungi negozio']],
  ['Giulia Ferrari', { standing: unknownStanding }, []],
  ['Chiara Romano', { standing: unknownStanding }, ['Amministrazione']],
  ['Marco Esposito', { pvAccess: true, allowedQuickKeys: ['cash'] }, ['Avvia servizio', 'Punto vendita']],
  [
    'Karim Benali',
    { isDriver: true, allowedQuickKeys: ['cash'], standing: { ...known, employee: true } },
    ['Driver', 'Turni'],
  ],
])('%s with %j is offered %j', async (name, props, expected) => {
  await open(name, props);
  expect(offered()).toEqual(expected);
});

test('an administrator finds the console though the first look at the roles gets lost', async () => {
  circuit.fail({ path: '/network-dashboard', kind: 'lost' });
  await open('Chiara Romano');
  await screen.findByLabelText('Amministrazione');
});

test('a service begun goes on until it is ended, also after the app was closed', async () => {
  const onOpenQuick = jest.fn();
  const props = { allowedQuickKeys: ['cash', 'orders'], identity: 'zefo|marco', onOpenQuick };
  await open('Marco Esposito', props);
  await press('Avvia servizio');
  await press('Cassa rapida');
  expect(onOpenQuick).toHaveBeenCalledWith('cash');
  await press('Indietro');
  screen.getByText('Attivo');

  screen.unmount();
  await open('Marco Esposito', props);
  await press('Servizio');
  await press('Termina servizio');
  screen.getByLabelText('Avvia servizio');
  expect(keystore.size).toBe(0);
});

test('an employee sees how the shift stands, and the rules come before it', async () => {
  const standing = { ...known, employee: true, inShift: true, pending: true, rulesPending: true };
  await open('Luca Moretti', { standing });
  screen.getByText('In turno');
  await press('Turni');
  await screen.findByText('Luca Moretti · Pizzeria Vesuvio');
  expect(screen.queryByLabelText('Tasti veloci')).toBeNull();
});

test.each([
  [0, 'Notifiche', null],
  [9, 'Notifiche 9', '9'],
  [10, 'Notifiche 10', '9+'],
])('the bell with %d unread', async (unread, label, badge) => {
  await open('Giulia Ferrari', { unread });
  screen.getByLabelText(label);
  expect(screen.queryByText(/^9\+?$/)?.props.children ?? null).toBe(badge);
});

test('the quick keys are counted, and open in place', async () => {
  await open('Giulia Ferrari', { quickCount: 1 });
  screen.getByText('1 funzione nel tuo Kwikko');
  expect(screen.queryByText('tutti i tasti')).toBeNull();
  await press('Tasti veloci');
  screen.getByText('tutti i tasti');
  screen.getByText('Scegli cosa mostrare e assegna gli accessi');
});

test('each way back leads where the person came from', async () => {
  const onRefreshStanding = jest.fn();
  await open('Giulia Ferrari', { onRefreshStanding });
  expect(onRefreshStanding).toHaveBeenCalledTimes(1);
  await press('Come funziona');
  await press('Indietro');
  expect(onRefreshStanding).toHaveBeenCalledTimes(2);
  await press('Giulia Ferrari');
  await write('CITTÀ', 'Seraing');
  for (const section of ['Guida Nubix', 'Il mio QR', 'Accesso e sessione', 'Chi mi vede']) {
    await press(section);
    expect(JSON.stringify(screen.toJSON())).not.toContain('Gestione rapida');
    await press('Indietro');
    screen.getByText('Gestione rapida');
    screen.getByDisplayValue('Seraing');
  }
  await press('Indietro');
  screen.getByText('PREFERENZE');
});

test('a form left for another page goes on from the profile as it was read since', async () => {
  const alert = jest.spyOn(Alert, 'alert').mockImplementation();
  await open('Giulia Ferrari');
  await press('Giulia Ferrari');
  await write('CITTÀ', 'Seraing');
  const profile = profileOf(circuit.person('Giulia Ferrari'), circuit);
  profile.details.phone = '+32 470 99 99 99';
  profile.revision += 1;
  circuit.fail({ path: 'personal-profile', kind: 'late', milliseconds: 50 });
  fireEvent.press(screen.getByLabelText('Salva modifiche'));
  await press('Il mio QR');
  await waitFor(() => expect(alert).toHaveBeenCalled());
  alert.mockRestore();
  await settled();
  await press('Indietro');
  await screen.findByDisplayValue('+32 470 99 99 99');
  await press('Salva modifiche');
  expect(profile.details).toMatchObject({ phone: '+32 470 99 99 99', city: 'Seraing' });
});

test('only the work hub hides the shell’s header', async () => {
  const onBare = jest.fn();
  await open('Luca Moretti', { onBare, standing: { ...known, employee: true } });
  await press('Turni');
  expect(onBare).toHaveBeenLastCalledWith(true);
  screen.unmount();
  expect(onBare).toHaveBeenLastCalledWith(false);
});

test('without the member’s data the profile stays within reach, and can be read again', async () => {
  circuit.fail({ path: '/me', kind: 'refused', status: 503 });
  await open('Giulia Ferrari');
  circuit.fail({ path: '/me', kind: 'refused', status: 503 });
  await press('Riprova');
  screen.getByText(/^Dati non disponibili/);
  circuit.fail({ path: '/me', kind: 'refused', status: 503 });
  await press('Profilo');
  expect(screen.getByLabelText('Dati personali')).toBeDisabled();
  await press('Riprova');
  screen.getByText('Informazioni Personali & Foto');
});

test('signing out asks first', async () => {
  const onLogout = jest.fn();
  const ask = jest.spyOn(Alert, 'alert').mockImplementation();
  await open('Giulia Ferrari', { initialSection: 'profile', onLogout });
  await press('Esci dall’account');
  expect(onLogout).not.toHaveBeenCalled();
  const buttons = ask.mock.calls[0]?.[2] as AlertButton[];
  expect(buttons[0]?.onPress).toBeUndefined();
  buttons[1]?.onPress?.();
  expect(onLogout).toHaveBeenCalledTimes(1);
});

test('somebody employed and driving finds their work, somebody outside the circuit only their names', async () => {
  await open('Luca Moretti', { initialSection: 'profile' });
  await press('Lavoro e app');
  screen.getByLabelText('I miei turni');
  screen.getByLabelText('Diventa driver');

  circuit.person('Davide Conti').linked = true;
  await open('Davide Conti', { initialSection: 'profile' });
  screen.getByText('Profilo del circuito non ancora collegato.');
  expect(screen.queryByText('Preferenze')).toBeNull();
  expect(screen.queryByLabelText('Il mio QR')).toBeNull();
});
