/*
 * Drives the screens on which people join a store's team or its drivers, pasting codes and
 * pressing buttons against a simulated service, the circuit. A call to circuit.fail prepares a
 * failure for a coming request with the given action. Several tests close a screen and open it
 * again on the same circuit, so what the service recorded and what the phone kept both outlive the
 * screen. The outcome is read from the Italian texts on the screen and from the circuit's own
 * records.
 */
import { act, screen, waitFor } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { DriverQrApply } from '#/drivers/onboarding/DriverQrApply';
import { driverStoreQrValue, parseDriverStoreQr } from '#/drivers/onboarding/driverRegistrationQr';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { driversOf } from '#dev/circuit/town/drivers';
import { staffOf } from '#dev/circuit/town/staff';
import { pizzeria, restaurant } from '#dev/circuit/town/stores';
import { keystore } from '#dev/testing/keystore';
import { canPress, open, press, settled, write } from '#dev/testing/screen';
import { EmployeeActivationPanel } from './EmployeeActivationPanel';
import { EmployeeQrApply } from './EmployeeQrApply';

jest.mock('#/platform/files');

const onClose = jest.fn();
const teamCode = (store = pizzeria) =>
  JSON.stringify({ type: 'employee_activation', punto_vendita_id: store.id });

async function paste(text: string) {
  await press('Inserisci Codice Manualmente');
  await write('Incolla qui il codice QR...', text);
  await press('Conferma');
}

/** Applies at the activation screen, gets no answer and leaves; gives the circuit, and the way to open it again. */
async function leaveUnanswered(kind: 'lost' | 'unreachable') {
  const circuit = createCircuit();
  // Each opening gets the same circuit, so the second one meets what the first left behind.
  const show = () =>
    open((account) => <EmployeeActivationPanel {...account} onClose={onClose} />, undefined, circuit);
  show();
  await write('Codice attivazione Team', teamCode());
  await press('Verifica punto vendita');
  await press('Richiedi accesso al team');
  // Set only now, so that it strikes the application itself. With 'lost' the service has acted and
  // just the answer goes missing; with 'unreachable' the request doesn't get there.
  circuit.fail({ action: 'applyEmployee', kind });
  await press('Conferma richiesta Team');
  await screen.findByText('Operazione conservata');
  screen.unmount();
  return { circuit, show };
}

/**
 * Counts what the service has recorded, whatever the screen says.
 */
const applicationsOf = (circuit: ReturnType<typeof createCircuit>, userId: string) =>
  staffOf(circuit).activations.filter(({ accountId }) => accountId === userId);

test('who scans a team’s code has applied, once, and finds a lost application again', async () => {
  const circuit = createCircuit();
  const show = () =>
    open((account) => <EmployeeQrApply {...account} onClose={onClose} />, undefined, circuit);
  const { account } = show();
  // This isn't a team code at all, so the screen refuses it without asking the service.
  await paste('altro');
  await screen.findByText('❌ QR non valido per l’attivazione Team. Nessuna richiesta inviata.');
  await press('Scansiona di nuovo');
  circuit.fail({ action: 'applyEmployee', kind: 'lost' });
  // Spaces around a pasted code mustn't matter.
  await paste(`  ${teamCode()} `);
  await screen.findByText('Operazione conservata');

  screen.unmount();
  show();
  // The code isn't scanned again: the store comes from the application that the phone kept.
  await screen.findAllByText(pizzeria.name);
  await press('Riprendi richiesta conservata');
  await screen.findByText('In attesa di approvazione');
  expect(canPress('Scansiona di nuovo')).toBe(false);
  // The service had recorded the application although its answer was lost. A single entry shows
  // that resuming it didn't count as a second one.
  expect(applicationsOf(circuit, account.actorId)).toHaveLength(1);
});

test('whoever began without a network goes on once there is one', async () => {
  const circuit = createCircuit();
  // One failure is for the reading on opening, the other for the first scan; the second scan then
  // gets through.
  for (const _ of ['opening', 'scan']) circuit.fail({ action: 'context', kind: 'unreachable' });
  open((account) => <EmployeeQrApply {...account} onClose={onClose} />, undefined, circuit);
  // Lets the opening use up its failure before the scan begins.
  await settled();
  await paste(teamCode());
  await screen.findByText('❌ Dati non disponibili. Controlla la connessione e riprova.');
  await press('Scansiona di nuovo');
  await paste(teamCode());
  await screen.findByText('In attesa di approvazione');
});

test('whoever began without a network finds a kept application before any other', async () => {
  const { circuit } = await leaveUnanswered('unreachable');
  circuit.fail({ action: 'context', kind: 'unreachable' });
  open((account) => <EmployeeQrApply {...account} onClose={onClose} />, undefined, circuit);
  await settled();
  // The scanned code is the restaurant's, but the kept application is for the pizzeria. The kept
  // one is offered first, and its store is the one shown at the end.
  await paste(teamCode(restaurant));
  await press('Riprendi richiesta conservata');
  await screen.findByText('In attesa di approvazione');
  screen.getByText(pizzeria.name);
});

test('whose application arrived reads so, and can have their standing read again', async () => {
  const { circuit } = open((account) => <EmployeeQrApply {...account} onClose={onClose} />);
  await settled();
  const { receive } = circuit;
  // The failure is prepared only when the application arrives, so it strikes the reading that
  // follows the confirmation and not an earlier one.
  circuit.receive = async (request) => {
    if (request.text.includes('"applyEmployee"')) circuit.fail({ action: 'context', kind: 'unreachable' });
    return receive(request);
  };
  await paste(teamCode());
  await screen.findByText(/^Operazione confermata/);
  // The failed reading mustn't look like a failed application.
  expect(screen.queryByText(/^❌/)).toBeNull();
  // This time the person asked for the reading, so its failure is shown; the next one succeeds and
  // replaces the confirmation with the standing.
  circuit.fail({ action: 'context', kind: 'unreachable' });
  await press('Aggiorna stato');
  await screen.findByText(/^❌/);
  await press('Aggiorna stato');
  await screen.findByText('In attesa di approvazione');
  expect(screen.queryByText(/^Operazione confermata/)).toBeNull();
});

test('an application that the phone can’t read any more locks nobody out', async () => {
  const { show } = await leaveUnanswered('unreachable');
  // Breaks the record and leaves the index readable, so the phone still knows that there is an
  // application but not what it says.
  for (const key of keystore.keys()) if (!key.includes('index')) keystore.set(key, '{');
  show();
  // Discarding must free the account completely, so that the same store can be applied to from the
  // start.
  await press('Scarta richiesta');
  await write('Codice attivazione Team', teamCode());
  await press('Verifica punto vendita');
  await press('Richiedi accesso al team');
  await press('Conferma richiesta Team');
  await screen.findByText('In attesa di approvazione');
});

test('the activation screen sends nothing before the second press', async () => {
  const { circuit, account } = open((signedIn) => (
    <EmployeeActivationPanel {...signedIn} onClose={onClose} />
  ));
  await write('Codice attivazione Team', teamCode(restaurant));
  await press('Verifica punto vendita');
  await press('Richiedi accesso al team');
  // The first press only asks for confirmation; nothing has reached the service yet.
  expect(applicationsOf(circuit, account.actorId)).toHaveLength(0);
  // Reading the standing again withdraws the open confirmation, so the request has to be started
  // anew.
  await press('Aggiorna stato');
  expect(canPress('Conferma richiesta Team')).toBe(false);
  await press('Richiedi accesso al team');
  await press('Conferma richiesta Team');
  await screen.findByText('In attesa di approvazione');
  expect(screen.queryByText('Richiedi accesso al team')).toBeNull();
  expect(applicationsOf(circuit, account.actorId)).toHaveLength(1);

  await press('Torna alle attivazioni');
  // Opened from the list this time, without a code: the application shows its date and can't be
  // made twice.
  await press(restaurant.name);
  await screen.findByText(/^Richiesta del: /);
  expect(screen.queryByText('Richiedi accesso al team')).toBeNull();
});

test('a code found in the phone’s photos counts as soon as the app is back', async () => {
  // The spy must be in place before the screen opens, or the listeners that it registers wouldn't
  // be recorded.
  const listen = jest.spyOn(AppState, 'addEventListener');
  open((account) => <EmployeeActivationPanel {...account} onClose={onClose} />);
  await write('Codice attivazione Team', teamCode());
  await waitFor(() => expect(canPress('Verifica punto vendita')).toBe(true));
  // Plays leaving for the photos and coming back: each recorded listener hears 'background' and
  // then 'active'. The code must be ready to verify without being entered again.
  act(() => {
    for (const state of ['background', 'active'] as const) {
      for (const [, change] of listen.mock.calls) change(state);
    }
  });
  expect(canPress('Verifica punto vendita')).toBe(true);
});

test('a store that the person has applied to is the only one that can go on', async () => {
  const { show } = await leaveUnanswered('lost');

  show();
  await screen.findByText('Operazione conservata');
  // With an application kept there is no choice of another store, so this button closes the whole
  // screen instead of going back to the list.
  await press('Torna alle attivazioni');
  expect(onClose).toHaveBeenCalledTimes(1);
});

test('a driver’s code is read in any case and with more in it, and nothing else is', () => {
  const upper = pizzeria.id.toUpperCase();
  // An id in capitals comes back in the spelling that the service uses, so it can be compared with
  // other ids directly.
  expect(parseDriverStoreQr(driverStoreQrValue(upper))).toBe(pizzeria.id);
  expect(
    parseDriverStoreQr(` {"type":"driver_registration","merchantId":"${pizzeria.id}","name":"Vesuvio"} `),
  ).toBe(pizzeria.id);
  // Refused are empty text, JSON that isn't an object with the right fields, a team's code, and an
  // id that lacks its first character.
  for (const text of ['', 'null', '[]', teamCode(), driverStoreQrValue(pizzeria.id.slice(1))]) {
    expect(parseDriverStoreQr(text)).toBeNull();
  }
});

// The last column says whether the driver area can be opened: not while an application waits, but
// at once for somebody already approved.
test.each([
  ['Giulia Ferrari', 'Candidatura inviata: attendi l’approvazione del titolare', false],
  ['Karim Benali', 'Sei già approvato come Driver', true],
])('%s scans a store’s code for drivers: %s', async (name, result, opensArea) => {
  const { circuit, account } = open(
    (signedIn) => <DriverQrApply {...signedIn} onClose={onClose} onOpenArea={jest.fn()} />,
    name,
  );
  await paste(driverStoreQrValue(pizzeria.id));
  await screen.findByText(result);
  expect(canPress('Apri Driver')).toBe(opensArea);
  const own = driversOf(circuit).filter(
    ({ userId, merchantId }) => userId === account.actorId && merchantId === pizzeria.id,
  );
  // One entry in both cases: the scan mustn't add a second one for a driver whom the store already
  // has.
  expect(own).toHaveLength(1);
});
