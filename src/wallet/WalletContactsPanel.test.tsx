import { act, render, screen } from '@testing-library/react-native';
import { Alert } from '#/ui/kit';
import { canPress, open, press, settled, write } from '#dev/testing/screen';
import { WalletContactsPanel } from './WalletContactsPanel';

jest.useFakeTimers();

const onRecipient = jest.fn();
const show = (enabled = true) =>
  open((account) => <WalletContactsPanel {...account} enabled={enabled} onRecipient={onRecipient} />);

test('searches once for what was typed in one go, and hands over whoever is chosen', async () => {
  const { circuit } = show();
  const searches = () => circuit.requests.filter(({ address }) => address.includes('view=search'));
  await write('Cerca contatti', ' m ');
  screen.getByText('Inserisci almeno 2 caratteri per cercare.');
  await write('Cerca contatti', 'ma');
  await write('Cerca contatti', 'marco esp');
  await press('Invia punti a Marco Esposito');
  expect(onRecipient).toHaveBeenCalledWith(circuit.person('Marco Esposito').memberId);
  expect(searches()).toHaveLength(1);
  circuit.fail({ path: 'wallet', kind: 'unreachable' });
  await write('Cerca contatti', 'zz zz');
  await screen.findByText(/^Dati non disponibili/);
  await press('Riprova');
  await screen.findByText('Nessun utente trovato.');
});

test('keeps favourites first, and the list as it was after a change that failed', async () => {
  const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {});
  const { circuit } = show();
  await press('Contatti salvati');
  await screen.findByText('Altri contatti');
  const [first] = screen.getAllByLabelText(/^Aggiungi ai preferiti /);
  const spoken = first?.props.accessibilityLabel as string;
  const name = spoken.replace('Aggiungi ai preferiti ', '');
  circuit.fail({ action: 'contactFavorite', kind: 'unreachable' });
  await press(spoken);
  await screen.findByText('Aggiornamento non confermato. Ricarica la rubrica prima di riprovare.');
  screen.getByLabelText(spoken);
  await press('Aggiorna');
  circuit.fail({ action: 'contactFavorite', kind: 'lost' });
  await press(spoken);
  circuit.fail({ path: 'wallet', kind: 'unreachable' });
  await press(`Rimuovi dai preferiti ${name}`);
  screen.getByText(/^Operazione confermata/);
  await press('Aggiorna');
  expect(screen.queryByText(/^(Aggiornamento non|Operazione) confermat/)).toBeNull();
  screen.getByLabelText(spoken);

  await press(`Rimuovi contatto ${name}`);
  expect(alert).toHaveBeenCalledWith('Rimuovere questo contatto?', name, expect.anything());
  act(() => alert.mock.lastCall?.[2]?.[1]?.onPress?.());
  await settled();
  expect(screen.queryByText(name)).toBeNull();
  await write('Cerca contatti', 'zz');
  screen.getByText('Nessun contatto trovato.');
});

test('whoever has left hears that a change of the contacts is not confirmed', async () => {
  const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {});
  const { circuit } = show();
  await press('Contatti salvati');
  await screen.findByText('Altri contatti');
  const [first] = screen.getAllByLabelText(/^Aggiungi ai preferiti /);
  let giveUp = () => {};
  const until = new Promise<void>((resolve) => {
    giveUp = resolve;
  });
  circuit.fail({ action: 'contactFavorite', kind: 'lost', until });
  await press(first?.props.accessibilityLabel);
  screen.unmount();
  // Nor can anybody look whether it was done.
  for (const path of ['wallet', 'wallet']) circuit.fail({ path, kind: 'unreachable' });
  giveUp();
  await settled();
  expect(alert).toHaveBeenCalledWith('Contatti', expect.stringMatching(/^Aggiornamento non confermato/));
});

test('whoever is back before a contact was changed finds it changed', async () => {
  const { circuit, account } = show();
  await press('Contatti salvati');
  await screen.findByText('Altri contatti');
  const [first] = screen.getAllByLabelText(/^Aggiungi ai preferiti /);
  const spoken = first?.props.accessibilityLabel as string;
  circuit.fail({ action: 'contactFavorite', kind: 'late', milliseconds: 3_000 });
  await press(spoken);
  screen.unmount();
  render(<WalletContactsPanel {...account} enabled onRecipient={onRecipient} />);
  await press('Contatti salvati');
  await screen.findByLabelText(spoken);
  await screen.findByLabelText(spoken.replace('Aggiungi ai', 'Rimuovi dai'), {}, { timeout: 5_000 });
});

test('with transfers off, contacts can only be read', async () => {
  show(false);
  await press('Contatti salvati');
  await screen.findByText('Altri contatti');
  screen.getByText('Invii e modifiche ai contatti disattivati in questo ambiente.');
  for (const action of [/^Invia punti a/, /preferiti/, /^Rimuovi contatto/]) {
    expect(canPress(action)).toBe(false);
  }
});
