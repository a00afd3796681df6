/*
 * Runs the menu panel against a simulated server, the circuit, and checks both the screen and the
 * server's own data. The circuit can fail requests in chosen ways, and a colleague can change the
 * menu behind the panel's back. Most cases concern one change kept on the phone until its outcome
 * is known: it is resent unchanged, given back to its form, or let go. The in-memory keystore
 * shows whether anything is still kept.
 */
import { act, screen, waitFor } from '@testing-library/react-native';
import { deletePicture, encodeJpeg, pickPicture } from '#/platform/pictures';
import { getItem, setItem } from '#/platform/secureStorage';
import type { CatalogItem } from '#/shop/service/pricing';
import { shopsOf } from '#dev/circuit/areas/shop/shops';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { circuitOrigin } from '#dev/circuit/machine/wire';
import { keystore } from '#dev/testing/keystore';
import { canPress, open, press, write } from '#dev/testing/screen';
import { catalogPendingKey } from './catalogPending';
import { PVMenuPanel } from './PVMenuPanel';

jest.mock('#/platform/files');
jest.mock('#/platform/pictures');

/**
 * Opens the panel for one store. Passing the circuit of an earlier start keeps the server's data
 * and its request log, which lets a test close the panel and come back to it.
 */
function start(circuit = createCircuit(), name = 'Pizzeria Vesuvio') {
  const shop = shopsOf(circuit).find((each) => each.name === name);
  if (!shop) throw new Error('No shop');
  open((account) => <PVMenuPanel {...account} storeId={shop.id} />, 'Marco Esposito', circuit);
  // The raw text of the requests, so that comparing two of them shows whether a change was resent
  // exactly as it was.
  const commands = () =>
    circuit.requests.map(({ text }) => text).filter((text) => text.includes('"action":"manageCatalog"'));
  // Looks the product up afresh on each call, so a test sees the server's present state.
  // Promotions are passed over, as one could bear the same name.
  const product = (name: string) => shop.menu.find((item) => item.name === name && !item.promotion);
  /** Another phone changes this about a product. */
  const colleague = (name: string, change: Partial<CatalogItem>) => {
    Object.assign(product(name) ?? {}, change);
    // The revision has to rise with the data: it is what tells the panel's next change that the
    // menu has moved.
    circuit.state(`catalogue ${shop.id}`, () => ({ revision: 0 })).revision += 1;
  };
  return { circuit, shop, commands, product, colleague };
}

const confirmed = () => waitFor(() => screen.getByText('Menu aggiornato.'));

test('availability, price and today’s stock change at once, whatever a colleague has just done to other products', async () => {
  const { circuit, product, colleague } = start();
  await press('Rendi non disponibile Diavola');
  await waitFor(() => expect(product('Diavola')?.is_available).toBe(false));
  await press('Prezzo → Margherita');
  // Three decimals are refused; '9,95' below is accepted with its comma and stored as 9.95.
  await write('Prezzo Margherita', '9,999');
  await press('Salva prezzo');
  await screen.findByText('Prezzo non valido: usa al massimo due decimali.');
  await write('Prezzo Margherita', '9,95');
  await press('Salva prezzo');
  await waitFor(() => expect(product('Margherita')?.base_price).toBe(9.95));

  // Raises the revision without touching Margherita, whose change must still go through.
  colleague('Diavola', { base_price: 12 });
  await press('Esaurito oggi Margherita');
  await waitFor(() => expect(product('Margherita')?.sold_out_date).toBeTruthy());
  // This time the colleague changes the very product that is pressed next, so the change is
  // refused and Diavola stays unavailable.
  colleague('Diavola', { base_price: 13 });
  await press('Rendi disponibile Diavola');
  await screen.findByText(/^Il menu è cambiato nel frattempo/);
  expect(product('Diavola')?.is_available).toBe(false);

  // Only the answer is lost. The button must still turn to the new state, and no error may be
  // shown.
  circuit.fail({ action: 'updateCatalog', kind: 'lost' });
  await press('Riattiva oggi Margherita');
  await waitFor(() => expect(canPress('Esaurito oggi Margherita')).toBe(true));
  expect(screen.queryByText('Servizio non disponibile. Riprova.')).toBeNull();
});

test('a product with a photo, whose answer gets lost, is sent once more as it was and closes its form', async () => {
  const { circuit, commands, product } = start();
  const base64 = Buffer.from([0xff, 0xd8, 0xff, 1, 0xff, 0xd9]).toString('base64');
  jest.mocked(pickPicture).mockResolvedValue({ uri: 'file:///picked', width: 900, height: 1600 });
  jest.mocked(encodeJpeg).mockResolvedValue({ uri: 'file:///small', width: 720, height: 1280, base64 });
  await press('Nuovo Prodotto');
  await write('Nome prodotto', 'Partenope');
  // No price has been typed yet, so the form itself refuses and nothing is sent.
  await press('Crea prodotto');
  await screen.findByText(/^Controlla nome, categoria, prezzi/);
  await write('Prezzo base', '11,5');
  await press('Scegli foto');
  // The photo is upright, so its height is the side that is limited: 900 × 1600 becomes 720 ×
  // 1280.
  expect(encodeJpeg).toHaveBeenCalledWith('file:///picked', { quality: 0.65, height: 1280 });
  circuit.fail({ action: 'manageCatalog', kind: 'lost' });
  await press('Crea prodotto');
  await screen.findByText(/^Salvataggio non confermato/);
  // While the outcome is unknown the form can be left, but neither sent again as a new change nor
  // refreshed.
  expect(['Crea prodotto', 'Annulla', 'Aggiorna'].filter(canPress)).toEqual(['Annulla']);

  await press('Riprendi lo stesso invio');
  await confirmed();
  expect(screen.queryByText('Crea prodotto')).toBeNull();
  // Two requests with one distinct text: the second is the first again, so the product is not
  // created twice.
  expect(new Set(commands()).size).toBe(1);
  expect(commands()).toHaveLength(2);
  expect(product('Partenope')).toMatchObject({ base_price: 11.5, image_id: expect.any(String) });
  expect(deletePicture).toHaveBeenCalledWith('file:///small');
  // Once confirmed, the change must no longer be kept on the phone.
  expect(keystore.size).toBe(0);
});

test('a change refused for good is let go, and its form keeps what was typed', async () => {
  const { circuit, commands } = start();
  await press('Modifica Margherita');
  await write('Descrizione prodotto', 'Come a Napoli');
  circuit.fail({ action: 'manageCatalog', kind: 'refused', status: 409, code: 'CATALOG_CHANGED' });
  await press('Salva modifiche');
  await screen.findByText(/^Il menu è cambiato/);
  screen.getByDisplayValue('Come a Napoli');
  // A definite refusal leaves nothing to resume, unlike a lost answer.
  expect(keystore.size).toBe(0);
  await press('Salva modifiche');
  await confirmed();
  const [first = '', second = ''] = commands();
  // The photo was not touched, so the command must not mention it at all.
  expect(JSON.parse(first)).not.toHaveProperty('photo');
  // The refusal was staged and the menu didn't move, so the second attempt expects the same
  // revision.
  expect(JSON.parse(second).expectedRevision).toBe(JSON.parse(first).expectedRevision);
});

test('a product’s form outlives changes of other products, and overwrites none of its own', async () => {
  const { product, colleague } = start();
  await press('Modifica Margherita');
  // Comes after the form was opened, so the form holds an older revision when it saves.
  colleague('Diavola', { base_price: 20 });
  await write('Descrizione prodotto', 'Come a Napoli');
  await press('Salva modifiche');
  await confirmed();
  expect(product('Margherita')?.description).toBe('Come a Napoli');

  await press('Modifica Margherita');
  // Now the product being edited has changed: saving would put the old price back over 21, so it
  // must be refused.
  colleague('Margherita', { base_price: 21 });
  await press('Salva modifiche');
  await screen.findByText(/^Il menu è cambiato/);
  expect(product('Margherita')?.base_price).toBe(21);
  await press('Annulla');
  // The message belongs to the form and goes with it.
  expect(screen.queryByText(/^Il menu è cambiato/)).toBeNull();
});

test('what was kept is not lost when the menu has changed meanwhile', async () => {
  const { circuit, product, colleague } = start();
  await press('Nuovo Prodotto');
  await write('Nome prodotto', 'Partenope');
  await write('Prezzo base', '11,5');
  circuit.fail({ action: 'manageCatalog', kind: 'unreachable' });
  await press('Crea prodotto');
  await screen.findByText(/^Salvataggio non confermato/);
  // Leaves the form but not the change, which can still be resumed from the menu.
  await press('Annulla');
  // Another product has changed, so the kept change can be resumed without asking.
  colleague('Diavola', { base_price: 20 });
  await press('Riprendi lo stesso invio');
  await confirmed();
  expect(product('Partenope')?.base_price).toBe(11.5);

  await press('Modifica Margherita');
  await write('Descrizione prodotto', 'Come a Napoli');
  circuit.fail({ action: 'manageCatalog', kind: 'unreachable' });
  await press('Salva modifiche');
  await screen.findByText(/^Salvataggio non confermato/);
  await press('Annulla');
  // The same product has changed: resuming is refused, but the form comes back with the typed
  // description instead of losing it.
  colleague('Margherita', { base_price: 21 });
  await press('Riprendi lo stesso invio');
  await screen.findByText(/^Il menu è cambiato nel frattempo/);
  screen.getByDisplayValue('Come a Napoli');
  expect(product('Margherita')?.base_price).toBe(21);
  // Saving from the reopened form goes through, as the user has now seen the warning.
  await press('Salva modifiche');
  await confirmed();
  expect(product('Margherita')?.description).toBe('Come a Napoli');
});

test('what was said of the last change is not said of one that is still being prepared', async () => {
  const { circuit, commands } = start();
  await press('Modifica Margherita');
  await write('Descrizione prodotto', 'Come a Napoli');
  await press('Salva modifiche');
  await confirmed();
  await press('Modifica Diavola');
  await write('Descrizione prodotto', 'Piccante');
  let letGo = () => {};
  // The promise runs its function at once, so letGo is already the real one when it is called
  // below.
  const until = new Promise<void>((resolve) => {
    letGo = resolve;
  });
  // Names no action, so it isn't limited to the saving command: a request made while preparing can
  // be held as well.
  circuit.fail({ kind: 'late', until });
  await press('Salva modifiche');
  expect(canPress('Salva modifiche')).toBe(false);
  // The confirmation of Margherita's change must not look like one for Diavola's.
  expect(screen.queryByText('Menu aggiornato.')).toBeNull();
  await act(async () => letGo());
  await confirmed();
  expect(commands()).toHaveLength(2);
});

test('a change that didn’t arrive goes through after another store’s menu was changed', async () => {
  const { circuit, product } = start();
  await screen.findByText('Margherita');
  circuit.fail({ action: 'manageCatalog', kind: 'unreachable' });
  await press('Sposta su Margherita');
  await screen.findByText(/^Salvataggio non confermato/);
  // Closing the panel stands for leaving the app with a change still kept.
  screen.unmount();
  // Same circuit and person, other store: what is kept for one store must neither block nor be
  // cleared by the other.
  start(circuit, 'Caffè della Cattedrale');
  await press(/^Sposta giù/);
  await confirmed();
  screen.unmount();
  // The answer brings the menu that could not be read.
  for (const _ of 'ab') circuit.fail({ action: 'catalog', kind: 'unreachable' });
  start(circuit);
  await screen.findByText('Servizio non disponibile. Riprova.');
  await press('Riprendi lo stesso invio');
  await confirmed();
  screen.getByText('Margherita');
  expect(screen.queryByText('Servizio non disponibile. Riprova.')).toBeNull();
  // The kept move has arrived: Margherita now stands first.
  expect(product('Margherita')?.sort_order).toBe(0);
});

test('a change that could not begin keeps nothing, and one that can’t be read blocks all others until it is let go', async () => {
  const { circuit, shop } = start();
  await press('Sposta giù Margherita');
  await confirmed();
  // Fails a step before the command itself, so the change never starts and must not be offered for
  // resuming.
  circuit.fail({ action: 'context', kind: 'unreachable' });
  await press('Sposta su Margherita');
  await screen.findByText(/^Salvataggio non avviato/);
  expect(keystore.size).toBe(0);
  screen.unmount();

  const { userId: actorId } = circuit.person('Marco Esposito');
  // A lone brace is not valid JSON, so the kept command can't be read back.
  keystore.set(catalogPendingKey({ origin: circuitOrigin, actorId, storeId: shop.id }), '{');
  start(circuit);
  await screen.findByText(/^Comando salvato non leggibile/);
  await screen.findByText('Margherita');
  // The menu is shown but closed to changes: what the unreadable command did is unknown until the
  // user discards it.
  expect(canPress('Nuovo Prodotto')).toBe(false);
  await press('Scarta richiesta');
  await waitFor(() => expect(canPress('Nuovo Prodotto')).toBe(true));
});

test('a phone that stays silent is not said to keep a change', async () => {
  start();
  await screen.findByText('Margherita');
  // Set after the menu has loaded, so that only the attempt to save runs on the fake clock.
  jest.useFakeTimers();
  jest.mocked(getItem).mockRejectedValue(new Error('asleep'));
  // Nothing can be written to the phone, so the message must be that saving did not start, not
  // that it is unconfirmed.
  jest.mocked(setItem).mockRejectedValue(new Error('asleep'));
  await press('Sposta giù Margherita');
  // Moves the clock on by ten seconds, letting waits and retries end without really waiting.
  await act(() => jest.advanceTimersByTimeAsync(10_000));
  screen.getByText(/^Salvataggio non avviato/);
});
