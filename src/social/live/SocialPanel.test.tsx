/*
 * Runs the whole panel against a simulated service, the circuit, and checks which messages appear
 * and when they go again. A test either makes the circuit fail a chosen request or wraps its
 * receive function, where null stands for no answer. Some tests also send commands as a second
 * person, so that the service changes behind the open panel. Timers are fake, so polling and
 * delays advance when a test moves the clock.
 */
import { act, screen } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { newChatKey } from '#/core/requests/requestKey';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { open, press, settled } from '#dev/testing/screen';
import { type MeetupCommand, sendMeetupCommand } from '../meetupCommands';
import { readMeetup } from '../meetups';
import { SocialPanel } from './SocialPanel';

jest.mock('#/platform/files');

// The clock is replaced before each panel opens, so that its timers are created on the fake one.
beforeEach(() => {
  AppState.currentState = 'active';
  jest.useFakeTimers();
});

test('why a friend request was refused is told until the friends are read again', async () => {
  const { circuit } = open((account) => <SocialPanel {...account} />);
  await press(/^Amici/);
  // Set before the press, so that it is the answer to the request which that press sends.
  circuit.fail({ action: 'respondFriendRequest', kind: 'refused', status: 404, code: 'SOCIAL_NOT_FOUND' });
  await press('Accetta Emma Dubois');
  await settled();
  screen.getByText('Persona o richiesta non trovata.');
  // A minute is enough for the panel to read again by itself; nobody presses anything here.
  await act(() => jest.advanceTimersByTimeAsync(60_000));
  expect(screen.queryByText('Persona o richiesta non trovata.')).toBeNull();
});

test('beside somebody near stands who has asked whom to be friends', async () => {
  open((account) => <SocialPanel {...account} />);
  await press(/^Vicini/);
  screen.getByText('Richiesta ricevuta');
  expect(screen.queryByText('Richiesta inviata')).toBeNull();
});

test('what was done is told and shown, though nothing can be read afterwards', async () => {
  const circuit = createCircuit();
  // The original is kept because the replacement below still passes requests on to it.
  const { receive } = circuit;
  let isDone = false;
  circuit.receive = async (request) => {
    // The POST itself gets through and is carried out; from then on each GET goes unanswered until
    // isDone is set back.
    isDone ||= request.method === 'POST';
    return isDone && request.method === 'GET' ? null : receive(request);
  };
  open((account) => <SocialPanel {...account} />, 'Luca Moretti', circuit);
  await press('Condividi la mia posizione');
  // No GET has been answered since the POST, so the new state of the switch cannot come from a
  // later reading.
  expect(screen.getByRole('switch', { name: 'Condividi la mia posizione' })).not.toBeChecked();
  // Lets the next readings succeed, so that the panel is up to date before the second command
  // shuts them off again.
  isDone = false;
  await press('Aggiorna');
  await press(/^Vicini/);
  await press(/^Invia richiesta di amicizia/);
  screen.getByText(/^Operazione confermata/);
  isDone = false;
  await press('Aggiorna');
  expect(screen.queryByText(/^Operazione confermata/)).toBeNull();
});

test('whoever accepts an offer that was just taken back hears so', async () => {
  const { circuit } = open((account) => <SocialPanel {...account} />);
  const { origin, getToken } = signedIn(circuit, 'Luca Moretti');
  const send = (command: MeetupCommand) => act(() => sendMeetupCommand(origin, getToken, command));
  const receiverMemberId = circuit.person('Giulia Ferrari').memberId as string;
  await send({ action: 'offer', requestKey: newChatKey(), receiverMemberId, offerType: 'coffee' });
  // Gives the open panel time to read the offer and show its button.
  await act(() => jest.advanceTimersByTimeAsync(5_000));
  const { live } = await readMeetup(origin, getToken, new AbortController().signal);
  // The clock does not move after this, so the panel still offers to accept what the service has
  // already cancelled.
  await send({ action: 'cancel', requestKey: newChatKey(), connectionId: live?.id as string });
  await press('Accetta');
  screen.getByText('La connessione non è attiva.');
  await press('Aggiorna');
  expect(screen.queryByText('La connessione non è attiva.')).toBeNull();
});

test('whoever has an offer waiting is not told that the next person they ask has one', async () => {
  const circuit = createCircuit();
  const { origin, getToken } = signedIn(circuit, 'Giulia Ferrari');
  const receiverMemberId = circuit.person('Luca Moretti').memberId as string;
  const offer = { action: 'offer', requestKey: newChatKey(), receiverMemberId, offerType: 'coffee' } as const;
  await sendMeetupCommand(origin, getToken, offer);
  open((account) => <SocialPanel {...account} />, 'Giulia Ferrari', circuit);
  await press(/^Vicini/);
  // The loop only counts: one delay is queued per turn, so two readings come 100 ms late. In that
  // gap the panel must not blame the other person for an offer that is the member's own.
  for (const _ of ['friends', 'meet-ups']) circuit.fail({ path: 'me', kind: 'late', milliseconds: 100 });
  await press(/^Offri .*Sophie/);
  await screen.findByText(/^Hai già/);
  expect(screen.queryByText(/^Sophie Lambert ha già/)).toBeNull();
});

test('“Aggiorna” is asked for after an offer only until the meet-ups are read', async () => {
  const circuit = createCircuit();
  const { receive } = circuit;
  let isRead = false;
  // Only readings of the meet-ups go unanswered; the offer and the friends' view get through.
  circuit.receive = async (request) =>
    !isRead && request.address.includes('view=meetup') ? null : receive(request);
  open((account) => <SocialPanel {...account} />, 'Giulia Ferrari', circuit);
  await press(/^Vicini/);
  await press('Offri un caffè ☕ a Luca Moretti');
  await screen.findByText(/premi Aggiorna/);
  isRead = true;
  await act(() => jest.advanceTimersByTimeAsync(5_000));
  await screen.findByText(/^In attesa che Luca Moretti risponda/);
  expect(screen.queryByText(/premi Aggiorna/)).toBeNull();
});

test('a map that was never read says nothing of who is on it', async () => {
  const { circuit } = open((account) => <SocialPanel {...account} />);
  // Replaced once the panel is open, so readings that reach the circuit from here on find no
  // answer.
  circuit.receive = async () => null;
  await act(() => jest.advanceTimersByTimeAsync(1_000));
  await screen.findByText(/^Dati non disponibili/);
  expect(screen.queryAllByText(/^0 persone|^Nessuna posizione/).length).toBe(0);
});
