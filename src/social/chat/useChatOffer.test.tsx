import { screen } from '@testing-library/react-native';
import { createCircuit } from '#dev/circuit/machine/circuit';
import type { signedIn } from '#dev/circuit/machine/signedIn';
import { open, press } from '#dev/testing/screen';
import { useChatOffer } from './useChatOffer';

jest.mock('#/core/pushes/chatSounds', () => ({ playChatInvite: () => null }));

const circuit = createCircuit();
const luca = circuit.person('Luca Moretti').memberId as string;

function Offers({ origin, getToken }: ReturnType<typeof signedIn>) {
  const { button, tray } = useChatOffer(origin, getToken, luca);
  return (
    <>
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
