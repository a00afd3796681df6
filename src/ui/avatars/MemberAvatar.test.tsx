import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { MemberAvatar } from './MemberAvatar';
import { avatarChanged, avatarReset, setAvatarContext } from './photoCache';

const circuit = createCircuit();
const { origin, getToken } = signedIn(circuit, 'Giulia Ferrari');
const own = circuit.person('Giulia Ferrari').memberId as string;
const marco = circuit.person('Marco Esposito').memberId as string;

const asked = () =>
  circuit.requests.map(({ address }) => new URLSearchParams(address.split('?')[1]).get('view'));

beforeEach(() => {
  avatarReset();
  circuit.requests.length = 0;
});

test('avatars drawn before anybody says where photos come from get theirs, one fetch for each member', async () => {
  render(
    <>
      <MemberAvatar id={marco} name=" marco" size={40} />
      <MemberAvatar id={marco} name="Marco" size={80} />
      <MemberAvatar id={own} name="Giulia" self size={40} />
      <MemberAvatar id="1" name="" size={40} />
    </>,
  );
  expect(screen.getAllByText('M')).toHaveLength(2);
  act(() => setAvatarContext(origin, getToken));
  expect(await screen.findAllByLabelText(/^Foto di +[Mm]arco$/)).toHaveLength(2);
  await screen.findByLabelText('Foto di Giulia');
  screen.getByText('?');
  expect(asked().sort()).toEqual(['avatar', 'peerAvatar']);

  act(avatarChanged);
  screen.getByLabelText('Foto di Giulia');
  await waitFor(() => expect(asked()).toHaveLength(4));
});

test('a photo that can’t be drawn leaves the initial', async () => {
  render(<MemberAvatar {...{ getToken, origin }} id={marco} name="Marco" size={40} />);
  fireEvent(await screen.findByLabelText('Foto di Marco'), 'error');
  screen.getByText('M');
});

test('an older address stands in until it fails', async () => {
  const emma = circuit.person('Emma Dubois').memberId as string;
  render(<MemberAvatar id={emma} legacyUrl="https://zefo.test/emma.jpg" name="Emma" size={40} />);
  fireEvent(screen.getByLabelText('Foto di Emma'), 'error');
  screen.getByText('E');
});
