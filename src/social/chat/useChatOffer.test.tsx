/*
 * Runs the offer hook together with the meet-up card, because the card's reports of change are
 * what takes back an outdated error. The circuit loses answers or refuses readings, and the tests
 * follow which text appears and when it goes.
 */
import { act, screen } from '@testing-library/react-native';
import { createCircuit } from '#dev/circuit/machine/circuit';
import type { signedIn } from '#dev/circuit/machine/signedIn';
import { open, press } from '#dev/testing/screen';
import { ChatMeetupCard } from './ChatMeetupCard';
import { useChatOffer } from './useChatOffer';

// Null means that the sound played without a problem, so the note ends after its first sentence.
jest.mock('#/core/pushes/chatSounds', () => ({ playChatInvite: () => null }));

const circuit = createCircuit();
/**
 * Also used with the second test's own circuit, so a person must have the same id in every
 * circuit.
 */
const luca = circuit.person('Luca Moretti').memberId as string;

/**
 * Joined through hush: when the card sees the meet-up change, the hook drops its error.
 */
function Offers({ origin, getToken }: ReturnType<typeof signedIn>) {
  const { button, tray, hush } = useChatOffer(origin, getToken, luca);
  const member = { origin, getToken, myMemberId: null };
  return (
    <>
      <ChatMeetupCard {...member} onChanged={hush} otherMemberId={luca} title="Luca Moretti" />
      {button}
      {tray}
    </>
  );
}

test('an offer whose answer got lost is made, and says so', async () => {
  open((account) => <Offers {...account} />, 'Giulia Ferrari', circuit);
  await press(/^Invita a un caffè/);
  circuit.fail({ path: 'personal-meetup', kind: 'lost' });
  await press(/^Offri .*, 250 punti/);
  await screen.findByText(/^Invito inviato!/);
});

test('why an offer failed is said no longer than it holds', async () => {
  // A circuit of its own, since the offer from the first test still stands in the shared one and
  // would block a new one.
  const circuit = createCircuit();
  jest.useFakeTimers();
  open((account) => <Offers {...account} />, 'Giulia Ferrari', circuit);
  await press(/^Invita a un caffè/);
  circuit.fail({ path: 'personal-meetup', kind: 'lost' });
  const { receive } = circuit;
  let isDown = true;
  // Fails the readings but lets the offer itself through, so the hook can neither get its answer
  // nor look up whether it was made.
  circuit.receive = async (request) => (isDown && request.method === 'GET' ? null : receive(request));
  await press(/^Offri .*, 250 punti/);
  await screen.findByText(/^Nessuna risposta dal servizio/);
  isDown = false;
  // Longer than the card's five seconds between readings: the next one finds the offer, the card
  // reports a change and the error goes.
  await act(() => jest.advanceTimersByTimeAsync(6000));
  expect(screen.queryByText(/^Nessuna risposta dal servizio/)).toBeNull();

  // The offer of 250 stands by now, so this one is refused. Cancelling the first removes the
  // reason, and the text with it.
  await press(/^Offri .*, 400 punti/);
  await screen.findByText(/^Hai già un’offerta in attesa/);
  await press('Annulla offerta');
  expect(screen.queryByText(/^Hai già un’offerta in attesa/)).toBeNull();
});
