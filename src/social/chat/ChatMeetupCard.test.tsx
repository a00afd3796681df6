/*
 * Checks what a member reads after accepting an offer when the connection breaks down right
 * afterwards. Luca makes the offer by command, Giulia's screen shows the card, and the simulated
 * circuit either has the offer cancelled behind her back or loses the answer to her acceptance. In
 * both cases the card must tell the true outcome and not a connection failure.
 */
import { screen } from '@testing-library/react-native';
import { newChatKey } from '#/core/requests/requestKey';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { open, press, settled } from '#dev/testing/screen';
import { type MeetupCommand, sendMeetupCommand } from '../meetupCommands';
import { readMeetup } from '../meetups';
import { ChatMeetupCard } from './ChatMeetupCard';

test.each([
  ['was taken back', 'La connessione non è attiva.'],
  ['stands, where only the answer got lost', 'Connessione avviata! 🎉'],
])('whoever accepts an offer that %s hears so, though the line fails then', async (what, word) => {
  const circuit = createCircuit();
  const { origin, getToken } = signedIn(circuit, 'Luca Moretti');
  const send = (command: MeetupCommand) => sendMeetupCommand(origin, getToken, command);
  const [luca, giulia] = ['Luca Moretti', 'Giulia Ferrari'].map((name) => circuit.person(name).memberId) as [
    string,
    string,
  ];
  await send({ action: 'offer', requestKey: newChatKey(), receiverMemberId: giulia, offerType: 'coffee' });
  const { live } = await readMeetup(origin, getToken, new AbortController().signal);
  open(
    (account) => (
      <ChatMeetupCard
        {...account}
        myMemberId={giulia}
        onChanged={() => {}}
        otherMemberId={luca}
        title="Luca Moretti"
      />
    ),
    'Giulia Ferrari',
    circuit,
  );
  // The button has to be on screen before the offer is cancelled, so that Giulia presses on a view
  // that is out of date.
  await screen.findByText('Accetta');
  if (what === 'was taken back') {
    await send({ action: 'cancel', requestKey: newChatKey(), connectionId: live?.id as string });
  } else circuit.fail({ action: 'respond', kind: 'lost' });
  const { receive } = circuit;
  // Counts down on each request: at 2 and 1 the circuit still replies, from 0 on the result is
  // null. So the line is down for the third request and later ones.
  let answers = 2;
  circuit.receive = async (request) => (answers-- > 0 ? receive(request) : null);
  await press('Accetta');
  await settled();
  screen.getByText(word);
});
