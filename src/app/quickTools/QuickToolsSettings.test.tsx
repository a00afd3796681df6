import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { pizzeria } from '#dev/circuit/town/stores';
import { allowedQuickTools } from './catalogue';
import { QuickToolsSettings } from './QuickToolsSettings';
import type { QuickToolsState } from './useQuickTools';

const preferences = (now: Partial<QuickToolsState> = {}): QuickToolsState => ({
  saved: ['cash'],
  ready: true,
  busy: false,
  error: '',
  allowed: allowedQuickTools({ cash: true, delivery: true }),
  save: jest.fn(),
  retry: jest.fn(),
  ...now,
});

test('counts the person’s own choice, and names what the owner assigned', () => {
  const state = preferences();
  render(<QuickToolsSettings assigned={['delivery', 'transfer']} preferences={state} />);
  expect(screen.getByText('1 funzioni selezionate')).toBeTruthy();
  expect(screen.getByText('Assegnati dal titolare: Scontrini e fotocamera')).toBeTruthy();
  fireEvent.press(screen.getByRole('checkbox', { name: 'Scontrini e fotocamera' }));
  expect(state.save).toHaveBeenCalledWith(['cash', 'delivery']);
  fireEvent.press(screen.getByText('Personali'));
  fireEvent.press(screen.getByRole('checkbox', { name: 'I miei ordini' }));
  expect(state.save).toHaveBeenLastCalledWith(['cash', 'orders']);
});

test('nothing can be chosen before the choice was read', () => {
  const state = preferences({ ready: false, error: 'Illeggibile.', allowed: allowedQuickTools({}) });
  render(<QuickToolsSettings preferences={state} />);
  expect(screen.queryByText('Personali')).toBeNull();
  fireEvent.press(screen.getByRole('checkbox', { name: 'Notifiche' }));
  fireEvent.press(screen.getByText('Ripristina predefiniti'));
  expect(state.save).not.toHaveBeenCalled();
  fireEvent.press(screen.getByText('Rileggi preferenze'));
  expect(state.retry).toHaveBeenCalledTimes(1);
});

test('the owner switches one tool at a time, and a refusal changes nothing', async () => {
  const circuit = createCircuit();
  const { origin, getToken, actorId } = signedIn(circuit, 'Marco Esposito');
  const staff = { origin, getToken, actorId, merchantId: pizzeria.id };
  render(<QuickToolsSettings preferences={preferences()} staff={staff} />);
  const luca = () => screen.getByRole('switch', { name: 'Cassa veloce per Luca Moretti' });
  await screen.findByText('Luca Moretti');
  fireEvent.press(luca());
  fireEvent.press(screen.getByRole('switch', { name: 'Foto consegne per Emma Dubois' }));
  await waitFor(() => expect(luca()).toBeChecked());
  expect(circuit.requests.filter(({ text }) => text.includes('setStaffQuickTool'))).toHaveLength(1);

  circuit.fail({
    action: 'setStaffQuickTool',
    kind: 'refused',
    status: 409,
    code: 'STAFF_PROFILE_NOT_LINKED',
  });
  fireEvent.press(luca());
  await screen.findByText('Il collaboratore non ha più un account staff attivo.');
  expect(luca()).toBeChecked();

  circuit.fail({ action: 'setStaffQuickTool', kind: 'lost' });
  fireEvent.press(luca());
  await waitFor(() => expect(luca()).not.toBeChecked());
  expect(screen.queryByRole('alert')).toBeNull();
});
