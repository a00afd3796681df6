import { act, screen } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { newChatKey } from '#/core/requests/requestKey';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { open, press, settled } from '#dev/testing/screen';
import { type MeetupCommand, sendMeetupCommand } from '../meetupCommands';
import { readMeetup } from '../meetups';
import { SocialPanel } from './SocialPanel';

jest.mock('#/platform/files');

beforeEach(() => {
  AppState.currentState = 'active';
  jest.useFakeTimers();
});

test('why a friend request was refused is told until the friends are read again', async () => {
  const { circuit } = open((account) => <SocialPanel {...account} />);
  await press(/^Amici/);
  circuit.fail({ action: 'respondFriendRequest', kind: 'refused', status: 404, code: 'SOCIAL_NOT_FOUND' });
  await press('Accetta Emma Dubois');
  await settled();
  screen.getByText('Persona o richiesta non trovata.');
  await act(() => jest.advanceTimersByTimeAsync(60_000));
  expect(screen.queryByText('Persona o richiesta non trovata.')).toBeNull();
});

test('whoever accepts an offer that was just taken back hears so', async () => {
  const { circuit } = open((account) => <SocialPanel {...account} />);
  const { origin, getToken } = signedIn(circuit, 'Luca Moretti');
  const send = (command: MeetupCommand) => act(() => sendMeetupCommand(origin, getToken, command));
  const receiverMemberId = circuit.person('Giulia Ferrari').memberId as string;
  await send({ action: 'offer', requestKey: newChatKey(), receiverMemberId, offerType: 'coffee' });
  await act(() => jest.advanceTimersByTimeAsync(5_000));
  const { live } = await readMeetup(origin, getToken, new AbortController().signal);
  await send({ action: 'cancel', requestKey: newChatKey(), connectionId: live?.id as string });
  await press('Accetta');
  screen.getByText('La connessione non è attiva.');
});

test('a map that was never read says nothing of who is on it', async () => {
  const { circuit } = open((account) => <SocialPanel {...account} />);
  circuit.receive = async () => null;
  await act(() => jest.advanceTimersByTimeAsync(1_000));
  await screen.findByText(/^Dati non disponibili/);
  expect(screen.queryAllByText(/^0 persone|^Nessuna posizione/).length).toBe(0);
});
