/*
 * Runs the admin tools as an administrator uses them, against a simulated circuit that answers
 * their requests and records them. A test queues faults with `circuit.fail`, presses its way
 * through a tool, then compares what the screen says with the requests sent and the members' state
 * in the circuit. A fault has to be queued before the request it is meant for, so the place of
 * each `fail` among the presses matters.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { emitEndedElsewhere } from '#/core/screen/endedElsewhere';
import { Alert } from '#/ui/kit';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { membersOf } from '#dev/circuit/town/members';
import { canPress, open, press, settled, write } from '#dev/testing/screen';
import { ActivityAdmin } from './ActivityAdmin';
import { FirstPurchaseAdmin } from './FirstPurchaseAdmin';
import { GenealogyAdmin } from './GenealogyAdmin';
import { NetworkGraphAdmin } from './NetworkGraphAdmin';
import { NetworkStatsAdmin } from './NetworkStatsAdmin';

type Circuit = ReturnType<typeof open>['circuit'];

/**
 * A request without a body counts as an empty object, since parsing '' would throw. The 'context'
 * requests are left out so that counts and orders concern the tools' own calls.
 */
const sent = ({ requests }: Circuit) =>
  requests.map(({ text }) => JSON.parse(text || '{}')).filter(({ action }) => action !== 'context');

const childrenAsked = (circuit: Circuit) => sent(circuit).filter(({ mode }) => mode === 'children').length;

test('the matrix unfolds member by member, and asks for everybody’s people once', async () => {
  const { circuit } = open((account) => <GenealogyAdmin {...account} />, 'Chiara Romano');
  await screen.findByText('● Marco Esposito · Owner');
  expect(screen.getByText('● Chiara Romano · Admin')).toBeTruthy();
  // The roots and the first root's people have arrived by now, so the refusal meets the next
  // reading, the one the press below starts.
  circuit.fail({ action: 'genealogy', kind: 'refused', code: 'ACTIVITY_FORBIDDEN' });
  await press('● Marco Esposito · Owner');
  await screen.findByText('Questo account non ha i permessi necessari.');
  expect(screen.queryByText('● Luca Moretti')).toBeNull();
  // The first press reads again after the refusal and unfolds, the second folds up, and the third
  // unfolds from what is already known.
  for (const isShown of [true, false, true]) {
    await press('● Marco Esposito · Owner');
    await settled();
    expect(screen.queryByText('● Luca Moretti') !== null).toBe(isShown);
  }
  expect(screen.queryByText('Questo account non ha i permessi necessari.')).toBeNull();
  // One reading for the root's people, one refused and one answered for the member below; folding
  // and unfolding add none.
  expect(childrenAsked(circuit)).toBe(3);
});

test('a member who is found leads up to the root', async () => {
  open((account) => <GenealogyAdmin {...account} />, 'Chiara Romano');
  await write('Cerca Player', 'luca.moretti@');
  await press('Traccia');
  await screen.findByText('Percorso di Luca Moretti');
  // The member, the one above and the root are three people, hence two levels.
  expect(screen.getByText('Profondità: 2 livelli')).toBeTruthy();
  // The search text is emptied only once the path has arrived, so this also shows that tracing
  // succeeded.
  expect(screen.getByLabelText('Cerca Player').props.value).toBe('');
});

test('the graph keeps what it knows until a root is picked again', async () => {
  const { circuit } = open((account) => <NetworkGraphAdmin {...account} />, 'Chiara Romano');
  await screen.findByLabelText('Nodo Marco Esposito');
  circuit.fail({ action: 'genealogy', kind: 'unreachable' });
  await press('Nodo Marco Esposito');
  // The failed member never opened, so trying again both reads the people and unfolds them.
  await press('Riprova');
  await screen.findByLabelText('Nodo Luca Moretti');
  await press('Nodo Marco Esposito');
  expect(screen.queryByLabelText('Nodo Luca Moretti')).toBeNull();
  await press('Nodo Marco Esposito');
  await screen.findByLabelText('Nodo Luca Moretti');
  // The root's people, the failed reading and its repetition; closing and reopening the node cost
  // nothing.
  expect(childrenAsked(circuit)).toBe(3);

  // A long press draws this member's branch alone, so somebody from a neighbouring branch
  // disappears.
  fireEvent(screen.getByLabelText('Nodo Marco Esposito'), 'longPress');
  expect(screen.queryByLabelText('Nodo Giulia Ferrari')).toBeNull();
  await press('Torna a root');
  // Picking the root starts from an empty tree: the branch opened before is closed and forgotten,
  // and the root's people are read a fourth time.
  await press('Chiara Romano');
  await screen.findByLabelText('Nodo Giulia Ferrari');
  expect(screen.queryByLabelText('Nodo Luca Moretti')).toBeNull();
  expect(childrenAsked(circuit)).toBe(4);
});

test('a suspension asked for again after a lost answer is the same one, and shows at once', async () => {
  const { circuit } = open((account) => <ActivityAdmin {...account} />, 'Chiara Romano');
  await press('Inattivi');
  await press('Sospendi');
  await write('Motivo', ' Account condiviso ');
  // At first the card takes no press: the page has just moved under the finger.
  await act(() => new Promise((resolve) => setTimeout(resolve, 600)));

  // One press sends the command twice when its answer is lost, so both answers must be lost before
  // the screen admits that the outcome is unknown.
  circuit.fail({ action: 'suspend', kind: 'lost' });
  circuit.fail({ action: 'suspend', kind: 'lost' });
  await press('Conferma');
  await screen.findByText('Esito non ricevuto. Controlla l’elenco prima di riprovare.');
  await press('Conferma');
  await screen.findByText(/^Sospendi account: eseguito per /);
  const [first, ...again] = suspensions(circuit);
  // Two requests from the first press and one from the second, equal in every field, the request
  // key included: the circuit can recognise them as one suspension.
  expect(again).toEqual([first, first]);
  // The blanks typed around the reason are trimmed before it is sent.
  expect(first.reason).toBe('Account condiviso');
  const member = membersOf(circuit).find(({ id }) => id === first.memberId);
  expect(member?.status).toBe('suspended');
  expect(screen.getByText(`Sospendi account: eseguito per ${member?.name}.`)).toBeTruthy();
  await waitFor(() => expect(screen.getAllByText(/^Sospeso · /).length).toBeGreaterThan(0));
});

test('whom a colleague has taken back meanwhile is suspended again', async () => {
  const { circuit } = open((account) => <ActivityAdmin {...account} />, 'Chiara Romano');
  const moment = () => act(() => new Promise((resolve) => setTimeout(resolve, 600)));
  await press('Inattivi');
  await press('Sospendi');
  await write('Motivo', 'Account condiviso');
  await moment();
  // Both sendings of the one press lose their answer, which leaves the outcome open.
  for (const _ of ['first', 'second']) circuit.fail({ action: 'suspend', kind: 'lost' });
  await press('Conferma');
  await screen.findByText(/^Esito non ricevuto/);
  await moment();
  const member = membersOf(circuit).find(({ id }) => id === suspensions(circuit)[0].memberId);
  // The status is set in the circuit directly, without a request, so the screen can't know of it
  // until it reads again.
  Object.assign(member ?? {}, { status: 'inactive' });
  act(emitEndedElsewhere);
  await moment();
  // Whoever was changed last stands first.
  fireEvent.press(screen.getAllByText('Sospendi')[0]);
  await moment();
  await press('Conferma');
  await screen.findByText(`Sospendi account: eseguito per ${member?.name}.`);
  // The message alone could come from a repeated old outcome; the status shows that the suspension
  // took effect anew.
  expect(member?.status).toBe('suspended');
});

test('a month that got no answer is given once, and whoever sees old lists is told so', async () => {
  const { circuit } = open((account) => <ActivityAdmin {...account} />, 'Chiara Romano');
  const moment = () => act(() => new Promise((resolve) => setTimeout(resolve, 600)));
  async function grant() {
    await press('Concedi 1 mese');
    await write('Motivo', 'Mese offerto');
    await moment();
    await press('Conferma');
  }
  // The lists must be on the screen before the faults are queued, or the refusal of 'activity'
  // would hit the first reading instead of the one after the lost month.
  await screen.findAllByText('Concedi 1 mese');
  for (const _ of ['first', 'second']) circuit.fail({ action: 'grantMonth', kind: 'lost' });
  circuit.fail({ action: 'activity', kind: 'refused', status: 503 });
  await grant();
  await screen.findByText(/^Esito non ricevuto/);
  await screen.findByText(/^Dati non disponibili/);
  // Leaving the card, and opening and leaving that of another action, must not make the tool
  // forget the month whose outcome is open.
  await press('Annulla');
  await press('Sospendi');
  await press('Annulla');
  await grant();
  await screen.findByText(/^Concedi 1 mese di attività: eseguito per /);
  const months = sent(circuit).filter(({ action }) => action === 'grantMonth');
  // Two sendings from the first confirmation and one from the second, all with the same request
  // key, so that the month isn't given again.
  expect(months).toEqual([months[0], months[0], months[0]]);
});

test('a month whose answer is lost once the tool is left is not said to be refused', async () => {
  // With the tool gone there is no card to write on, so the outcome is expected in an alert.
  const told = jest.spyOn(Alert, 'alert').mockImplementation();
  const { circuit } = open((account) => <ActivityAdmin {...account} />, 'Chiara Romano');
  await press('Concedi 1 mese');
  await write('Motivo', 'Mese offerto');
  await act(() => new Promise((resolve) => setTimeout(resolve, 600)));
  circuit.fail({ action: 'grantMonth', kind: 'lost' });
  circuit.fail({ action: 'grantMonth', kind: 'lost' });
  // The press and the unmounting follow each other without a wait, so the command is still under
  // way when the tool goes.
  fireEvent.press(screen.getByText('Conferma'));
  screen.unmount();
  const text = 'Esito non ricevuto. Controlla l’elenco prima di riprovare.';
  await waitFor(() => expect(told).toHaveBeenCalledWith('Operazione non confermata', text));
});

test('a month under way is given once, though the tool is left and opened again', async () => {
  // The clock is replaced before the tool opens, so the late answer below takes nine simulated
  // seconds.
  jest.useFakeTimers();
  const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
  const { circuit, account } = open((account) => <ActivityAdmin {...account} />, 'Chiara Romano');
  await press('Inattivi');
  await press('Concedi 1 mese');
  await write('Motivo', 'Mese offerto');
  await pass(600);
  circuit.fail({ action: 'grantMonth', kind: 'late', milliseconds: 9_000 });
  fireEvent.press(screen.getByText('Conferma'));
  screen.unmount();

  render(<ActivityAdmin {...account} />);
  await press('Inattivi');
  // The tool is mounted anew and has no state from before, yet it knows of the month under way and
  // blocks a second one.
  expect(canPress('Concedi 1 mese')).toBe(false);
  await pass(9_000);
  expect(canPress('Concedi 1 mese')).toBe(true);
  const read = sent(circuit).map(({ action }) => action);
  // One month, then two readings of the lists: for the reopened tool, and once the month is
  // through.
  expect(read.slice(read.indexOf('grantMonth'))).toEqual(['grantMonth', 'activity', 'activity']);
  jest.useRealTimers();
});

test('lists that take too long leave no outcome open', async () => {
  jest.useFakeTimers();
  // The circuit is made by hand because opening the tool already starts the reading that is to be
  // late.
  const circuit = createCircuit();
  circuit.fail({ action: 'activity', kind: 'late', milliseconds: 60_000 });
  open((account) => <ActivityAdmin {...account} />, 'Chiara Romano', circuit);
  // Fifteen seconds are far short of the sixty the answer takes: the tool gives up by itself, and
  // speaks of missing data, not of an unknown outcome.
  await act(() => jest.advanceTimersByTimeAsync(15_000));
  expect(screen.getByText('Dati non disponibili. Controlla la connessione e riprova.')).toBeTruthy();
  jest.useRealTimers();
});

/**
 * Standing below its users is no problem: the tests run after the whole module has been evaluated.
 */
const suspensions = (circuit: Circuit) => sent(circuit).filter(({ action }) => action === 'suspend');

test('the network’s figures and the first purchases follow the town', async () => {
  const { circuit } = open(
    (account) => (
      <>
        <NetworkStatsAdmin {...account} />
        <FirstPurchaseAdmin {...account} />
      </>
    ),
    'Chiara Romano',
  );
  await screen.findByText('Livello 1 (6% dell’ordine)');
  // The expected total is counted in the circuit and written the Italian way, so it holds however
  // many members the town has.
  expect(screen.getByText(new Intl.NumberFormat('it-IT').format(membersOf(circuit).length))).toBeTruthy();
  await write('Cerca Player', 'marta rinaldi');
  await screen.findByText('Iscritto da 1 giorni, nessun acquisto.');
});
