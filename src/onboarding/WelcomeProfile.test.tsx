/*
 * Runs the screen against a simulated circuit, checking what it sends and what it tells after a
 * refusal. Each test opens a circuit of its own, fills the form through the labels and presses the
 * one main button.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { WelcomeProfile } from './WelcomeProfile';

const name = 'Davide Conti';

/**
 * Token and subject are both taken for the same name, so that they belong to one person.
 */
function open(hasInvite = false) {
  const circuit = createCircuit();
  const onDone = jest.fn();
  const { origin, getToken } = signedIn(circuit, name);
  const { subject } = circuit.person(name);
  const account = { origin, getToken, subject };
  render(<WelcomeProfile {...account} hasInvite={hasInvite} onDone={onDone} onLogout={jest.fn()} />);
  return { circuit, onDone };
}

const go = () => screen.getByRole('button', { name: 'Continua' });
const type = (label: string, text: string) => fireEvent.changeText(screen.getByLabelText(label), text);

/**
 * The spaces around the first name are deliberate: the name sent must come out as "Davide Conti".
 */
function fill() {
  type('Nome', ' Davide ');
  type('Cognome', 'Conti');
  type('Telefono', '0470 99 88 77');
}

test('a whole name and a phone make one profile, though the phone can’t be saved yet', async () => {
  const { circuit, onDone } = open();
  type('Nome', 'Davide');
  type('Telefono', '0470 99 88 77');
  // The surname is still missing, so the name isn't whole and the phone alone doesn't open the
  // button.
  expect(go()).toBeDisabled();
  fill();
  // Kept for both presses, because the button gets another accessibility label while busy and a
  // second search for "Continua" could miss it.
  const button = go();
  fireEvent.press(button);
  fireEvent.press(button);
  await waitFor(() => expect(onDone).toHaveBeenCalledTimes(1));
  // Two presses give one pair of requests, the identity before the phone. The phone keeps its
  // inner spaces.
  expect(circuit.requests.map(({ address, text }) => [address.split('/').pop(), JSON.parse(text)])).toEqual([
    ['identity-enrollment', { displayName: name }],
    [
      'personal-profile',
      { requestKey: expect.any(String), expectedRevision: 0, changes: { phone: '0470 99 88 77' } },
    ],
  ]);
});

// The last code has no text of its own, so it shows the screen's general sentence.
test.each([
  ['VERIFIED_EMAIL_REQUIRED', 'Verifica l’email nel servizio di accesso, poi accedi di nuovo.'],
  ['IDENTITY_CONFLICT', 'Questo accesso richiede assistenza prima di creare un profilo.'],
  ['SOMETHING_ELSE', 'Il servizio non ha risposto in tempo. Riprova.'],
])('a refusal with %s is told, and the form stays filled', async (code, text) => {
  const { circuit, onDone } = open(true);
  expect(screen.getByText(/^Hai un invito/)).toBeTruthy();
  // Refuses the first of the two requests, so the screen must stop there without calling onDone.
  circuit.fail({ path: 'identity-enrollment', kind: 'refused', code });
  fill();
  fireEvent.press(go());
  await screen.findByText(text);
  expect(screen.getByLabelText('Cognome')).toHaveDisplayValue('Conti');
  expect(go()).toBeEnabled();
  expect(onDone).not.toHaveBeenCalled();
});
