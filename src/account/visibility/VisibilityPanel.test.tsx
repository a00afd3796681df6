/*
 * Loses the answer to a change on the panel and checks that the switch still ends up off, with
 * nothing on the screen that calls the change a failure.
 */
import { screen, waitFor } from '@testing-library/react-native';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { open, press } from '#dev/testing/screen';
import { VisibilityPanel } from './VisibilityPanel';

// The last column holds the alerts expected: the last-seen switch tells its new state in one, the
// location switch tells nothing.
test.each([
  ['Condividi la mia posizione', 'setLocation', []],
  ['Mostra il mio ultimo accesso', 'privacy', ['Ultimo accesso nascosto.']],
])('“%s” is not said to have failed once it has changed', async (name, action, told) => {
  const circuit = createCircuit();
  const memberId = circuit.person('Luca Moretti').memberId ?? '';
  open(
    (account) => <VisibilityPanel {...account} memberId={memberId} onClose={() => {}} />,
    'Luca Moretti',
    circuit,
  );
  await screen.findByLabelText(name);
  circuit.fail({ action, kind: 'lost' });
  await press(name);
  await waitFor(() => expect(screen.getByLabelText(name).props.accessibilityState.checked).toBe(false));
  expect(screen.queryAllByRole('alert').map(({ props }) => props.children)).toEqual(told);
});
