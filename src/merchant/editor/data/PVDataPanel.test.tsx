/*
 * Drives the store's data panel against a circuit made afresh for each test. start opens the panel
 * and hands back the shop and its settings, which a test alters directly to play a colleague,
 * while circuit.fail makes a chosen action late, lost or unreachable. The revision ties the steps
 * together: a successful change raises it by one, and a change built on an older one is refused
 * and leads to a new reading. The steps of a test therefore build on each other, and waiting for a
 * revision number is how they tell that a change or a reading has come through.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { emitEndedElsewhere } from '#/core/screen/endedElsewhere';
import { askForLocation, currentPosition } from '#/platform/location';
import { showToast } from '#/platform/toast';
import type { SpecialDay } from '#/shop/service/shopTime';
import { shopsOf } from '#dev/circuit/areas/shop/shops';
import { settingsOf } from '#dev/circuit/areas/store/profile';
import type { Circuit } from '#dev/circuit/machine/call';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { canPress, open, press, write } from '#dev/testing/screen';
import { PVDataPanel } from './PVDataPanel';

// Jest lifts these calls above the imports, so the panel gets the same mocks that the tests set up
// and look at.
jest.mock('#/platform/location');
jest.mock('#/platform/toast', () => ({ showToast: jest.fn() }));

function start(
  name = 'Marco Esposito',
  change?: (settings: ReturnType<typeof settingsOf>, circuit: Circuit) => void,
) {
  const circuit = createCircuit();
  const [pizzeria, trattoria] = shopsOf(circuit);
  const shop = (name === 'Marco Esposito' ? pizzeria : trattoria) as NonNullable<typeof pizzeria>;
  const settings = settingsOf(shop, circuit);
  // Runs before the panel opens, so that its first reading already meets the altered settings or
  // the failure.
  change?.(settings, circuit);
  open((account) => <PVDataPanel {...account} storeId={shop.id} />, name, circuit);
  // Looks at the newest request at the moment of the call: a reading that goes out after a write
  // takes its place.
  const lastSent = () => JSON.parse(circuit.requests.at(-1)?.text ?? '');
  return { circuit, shop, settings, lastSent };
}

/**
 * Gives the text as it stands in the field, such as '50,7', not the number that is made of it.
 */
const shownIn = (field: string) => screen.getByLabelText(field).props.value;
const isOn = (name: string) => screen.getByLabelText(name).props.accessibilityState.checked;

test('fields go as they were typed, and every write is built on the newest revision', async () => {
  const { shop, lastSent } = start();
  await screen.findByText('Pizzeria Vesuvio · revisione 1');
  await write('Telefono', '+32 4 222 00 00');
  await write('Ordine minimo €', '12,5');
  await write('Costo base consegna €', '');
  await write('Durata fascia minuti', '15.6');
  await press('Salva configurazione');
  await screen.findByText(/revisione 2/);
  expect(showToast).toHaveBeenCalledWith('Configurazione salvata.');
  // Amounts go in cents and minutes as whole numbers: '12,5' becomes 1250, an empty fee 0 and
  // '15.6' is rounded to 16. The address was not touched and goes along all the same.
  expect(lastSent()).toMatchObject({
    expectedRevision: 1,
    patch: {
      address: 'Rue Saint-Gilles 112',
      phone: '+32 4 222 00 00',
      minOrderMinor: 1250,
      deliveryFeeMinor: 0,
      slotDurationMinutes: 16,
    },
  });
  await press('Consegna');
  await screen.findByText(/revisione 3/);
  // The first pause is the one of deliveries, the last one that of all orders.
  await press('2 ore');
  await screen.findByText('Pausa attiva: i clienti lo vedono subito.');
  await press('Riprendi ora');
  await screen.findByText('Ripreso: i clienti possono ordinare.');
  expect(shop).toMatchObject({ delivery: null, ordersPausedUntil: null });
  await press('Preordini');
  // Delivery made revision 3, the pause 4 and its end 5. Reaching 6 shows that none of these
  // changes was built on an old revision.
  await screen.findByText(/revisione 6/);
});

test('a change to an old state reads the new one, and says so', async () => {
  const { settings, shop } = start();
  await screen.findByText(/revisione 1/);
  // The panel still holds revision 1, so its next write is refused. The email differs too, which
  // makes the reloaded value win over the typed one.
  Object.assign(settings, { revision: 8, email: 'nuova@zefo.test' });
  await write('Email', 'vecchia@zefo.test');
  await press('Salva configurazione');
  await screen.findByText(/revisione 8/);
  screen.getByText('Il profilo è stato modificato altrove: ho ricaricato i dati, riprova.');
  expect(shownIn('Email')).toBe('nuova@zefo.test');

  // Only an order pause was changed: what was typed is still good.
  settings.revision = 9;
  await write('Telefono', '+32 4 222 00 00');
  await press('Salva configurazione');
  await screen.findByText(/revisione 9/);
  expect(shownIn('Telefono')).toBe('+32 4 222 00 00');

  // The latitude is typed once and the button pressed twice. The first press meets revision 12, is
  // refused and only reloads; the second sends the 50,7 that stayed in the field.
  settings.revision = 12;
  await write('Latitudine', '50,7');
  await press('Salva posizione');
  await screen.findByText(/revisione 12/);
  screen.getByText('Il profilo è cambiato. Ricarica e riprova.');
  expect(shop.latitude).not.toBe(50.7);
  await press('Salva posizione');
  await screen.findByText('Posizione salvata.');
  expect(shop.latitude).toBe(50.7);
});

test('a pause that a colleague’s kept out is not told as begun', async () => {
  const { settings, shop } = start();
  await screen.findByText(/revisione 1/);
  // A colleague's pause of one hour, begun after the panel has read revision 1. The first press
  // must not replace it; the second is built on revision 2 and may.
  Object.assign(shop, { ordersPausedUntil: new Date(Date.now() + 3_600_000).toISOString() });
  settings.revision = 2;
  await press('Fino a riattivazione');
  await screen.findByText('Il profilo è cambiato. Ricarica e riprova.');
  expect(screen.queryByText('Pausa attiva: i clienti lo vedono subito.')).toBeNull();
  await press('Fino a riattivazione');
  await screen.findByText('In pausa fino a nuovo avviso');
});

test('two changes never go at once: the later one would be refused, and what was typed lost', async () => {
  const { circuit, shop } = start();
  await screen.findByText(/revisione 1/);
  // Holds the pause up for 100 ms, so that the buttons can be looked at while it is still under
  // way. That look has to follow the press directly, before anything is awaited on the screen.
  circuit.fail({ action: 'setPause', kind: 'late', milliseconds: 100 });
  await press('2 ore');
  expect(['Salva configurazione', 'Consegna', 'Salva orari', 'Salva posizione'].some(canPress)).toBe(false);
  await screen.findByText(/revisione 2/);
  expect(shop.ordersPausedUntil).not.toBeNull();
});

test('a change whose answer got lost shows as the store has it, and the next one counts', async () => {
  const { circuit, shop, lastSent } = start();
  await screen.findByText(/revisione 1/);
  await write('Telefono', '+32 4 222 00 00');
  // The store makes the change and only the answer goes missing, so the panel has to find out by
  // reading whether it was made.
  circuit.fail({ action: 'setPause', kind: 'lost' });
  await press('2 ore');
  await screen.findByText('Pausa attiva: i clienti lo vedono subito.');
  await press('Riprendi ora');
  await screen.findByText('Ripreso: i clienti possono ordinare.');
  await write('Latitudine', '50,7');
  circuit.fail({ action: 'updateProfile', kind: 'lost' });
  await press('Salva posizione');
  await screen.findByText('Posizione salvata.');
  expect(shop).toMatchObject({ latitude: 50.7, ordersPausedUntil: null });
  expect(shownIn('Telefono')).toBe('+32 4 222 00 00');
  circuit.fail({ action: 'updateProfile', kind: 'lost' });
  // The reading that follows the lost answer is slowed down too, which leaves time to see that no
  // unknown outcome is told before that reading is back.
  circuit.fail({ action: 'profile', kind: 'late', milliseconds: 100 });
  await press('Preordini');
  await waitFor(() => expect(lastSent().action).toBe('profile'));
  expect(screen.queryByText(/^Esito non ricevuto/)).toBeNull();
  // Pause, resumption, position and switch make four changes, from revision 1 to 5. Each counts
  // once although three of the answers were lost.
  await screen.findByText(/revisione 5/);
  expect(isOn('Preordini')).toBe(false);
  expect(screen.queryByText(/^Salvataggio non riuscito/)).toBeNull();

  // Nobody could tell whether it was made.
  for (const action of ['updateProfile', 'profile']) circuit.fail({ action, kind: 'lost' });
  // Here the reading fails as well as the write, so the panel can only say that the outcome is
  // unknown. Two presses then end at revision 6, one above 5: they count as a single change, and
  // no colleague is blamed for it.
  await press('Preordini');
  await screen.findByText('Esito non ricevuto. Controlla i dati prima di riprovare.');
  await press('Preordini');
  await screen.findByText(/revisione 6/);
  expect(isOn('Preordini')).toBe(true);
  expect(screen.queryByText(/modificato altrove/)).toBeNull();
});

test('what a colleague has changed stays, also where the same switch was turned by both', async () => {
  const { settings, shop } = start();
  await screen.findByText(/revisione 1/);
  await write('Email', 'vecchia@zefo.test');
  Object.assign(settings, { revision: 8, email: 'nuova@zefo.test' });
  // The press asks for the same "off" that the colleague has already set. Turning the switch again
  // from the reloaded state would put it back on.
  shop.preorders = false;
  await press('Preordini');
  await screen.findByText(/revisione 8/);
  expect([isOn('Preordini'), shownIn('Email')]).toEqual([false, 'nuova@zefo.test']);
  screen.getByText('Il profilo è stato modificato altrove: ho ricaricato i dati, riprova.');
});

// This account opens the second shop and lacks the rights to change it. The switch was on, and has
// to read as on after the refusal.
test('a switch that was refused stays where the store has it', async () => {
  start('Sophie Lambert');
  await screen.findByText(/revisione 1/);
  await press('Preordini');
  await screen.findByText('Solo il titolare o un amministratore può modificare questi dati.');
  expect(isOn('Preordini')).toBe(true);
});

test('a store that is only a checked copy can be read, and its points set', async () => {
  start('Marco Esposito', (settings) => {
    // Set before the first reading. The store's own data are then closed to changes, while the
    // settings of the points keep their button.
    settings.native = false;
  });
  await screen.findByText('Profilo sorgente verificato');
  await screen.findByText('Salva impostazioni punti');
  expect(['Consegna', 'Salva orari', 'Salva posizione', '2 ore', 'Salva configurazione'].some(canPress)).toBe(
    false,
  );
  expect(canPress('Salva impostazioni punti')).toBe(true);
});

test('hours that are being edited outlive another change, and go once they are sound', async () => {
  const { shop } = start();
  await press('Rimuovi orari');
  await press('Imposta orari settimanali');
  // Looked up anew at each use, since the panel renders again in between. A day with two shifts
  // has two such fields; this is the first one.
  const opening = () => screen.getAllByLabelText('Lunedì apre')[0];
  // Unsound because the hour lacks its leading zero. Saving it is stopped with a message and takes
  // no revision: the switch makes 2, and the corrected hours make 3.
  fireEvent.changeText(opening(), '7:30');
  await press('Preordini');
  await screen.findByText(/revisione 2/);
  expect(opening()?.props.value).toBe('7:30');
  await press('Salva orari');
  await screen.findByText(/^Controlla gli orari: .* date valide e senza doppioni\.$/);
  fireEvent.changeText(opening(), '07:30');
  await press('Copia lunedì su tutti');
  // Sunday is closed after the copy, and so goes out with an empty list in place of Monday's
  // shifts.
  await press('Domenica');
  await press('+ Aggiungi data');
  await write('Data AAAA-MM-GG', '2027-12-25');
  await press('Salva orari');
  await screen.findByText(/revisione 3/);
  expect(shop.hours?.friday.shifts).toEqual([
    { open: '07:30', close: '14:30' },
    { open: '18:00', close: '22:30' },
  ]);
  expect(shop.hours?.sunday).toEqual({ closed: true, shifts: [] });
  expect(shop.specialHours).toEqual([{ date: '2027-12-25', closed: true, shifts: [] }]);
});

test('what is being changed outlives a reading by itself, unless a colleague has changed just that', async () => {
  const { shop, settings } = start();
  const overtaken = 'Il profilo è stato modificato altrove: ho ricaricato i dati, riprova.';
  // Makes the panel read without a press: the revision moves on at the store, then the signal
  // tells the panel that something has ended elsewhere.
  const readByItself = async (revision: number) => {
    settings.revision = revision;
    act(emitEndedElsewhere);
    await screen.findByText(new RegExp(`revisione ${revision}`));
  };
  await press('Domenica');
  await write('Latitudine', '50,7');
  await readByItself(5);
  expect([isOn('Domenica'), shownIn('Latitudine')]).toEqual([false, '50,7']);
  expect(screen.queryByText(overtaken)).toBeNull();

  // A closed day may come without its empty list.
  shop.specialHours = [{ date: '2027-12-25', closed: true } as SpecialDay];
  // Weekly hours and special dates are edited as one. The colleague's new date therefore also
  // undoes the unsaved closing of Sunday, whereas the bare change of revision before it left both
  // edits alone.
  await readByItself(6);
  screen.getByText(overtaken);
  expect(isOn('Domenica')).toBe(true);
  expect(shownIn('Data AAAA-MM-GG')).toBe('2027-12-25');
});

test('a position is found by its address or by the phone, and its saving is told', async () => {
  const { circuit, shop } = start();
  await screen.findByText(/revisione 1/);
  // Only the first search fails. Its message goes away as soon as another field is written, and
  // typing the address anew then finds it.
  circuit.fail({ action: 'suggestAddress', kind: 'unreachable' });
  await write('Via e civico', 'Guillemins 4');
  await screen.findByText('Ricerca non riuscita. Riprova.');
  await write('Latitudine', '50,7');
  expect(screen.queryByText('Ricerca non riuscita. Riprova.')).toBeNull();
  await write('Via e civico', 'Gui');
  await write('Via e civico', 'Guillemins 4');
  await screen.findByText('Rue des Guillemins 4, 4000 Liège');
  await write('Via e civico', 'Guillemins 5');
  // A suggestion belongs to the text it was searched for: with number 5 in the field, the one for
  // number 4 can't be chosen any more.
  expect(canPress('Rue des Guillemins 4, 4000 Liège')).toBe(false);
  await write('Via e civico', 'Guillemins 4');
  await press('Rue des Guillemins 4, 4000 Liège');
  expect(shownIn('Via e civico')).toBe('Rue des Guillemins 4, 4000 Liège');
  fireEvent(screen.getByLabelText('Via e civico'), 'submitEditing');
  screen.getByText(/^Posizione trovata/);
  await screen.findByText('✓ Posizione: 50.626800, 5.567200');
  await press('Salva posizione');
  await screen.findByText(/revisione 2/);
  screen.getByText('Posizione salvata.');
  expect(shop).toMatchObject({ latitude: 50.6268, longitude: 5.5672 });

  // Refused for this one request; the position found by address has to stay in the fields.
  jest.mocked(askForLocation).mockResolvedValueOnce({ granted: false, canAskAgain: false });
  await press('Usa la mia posizione GPS');
  await screen.findByText(/^Permesso negato/);
  expect(shownIn('Latitudine')).toBe('50.626800');
  jest.mocked(askForLocation).mockResolvedValue({ granted: true, canAskAgain: true });
  jest.mocked(currentPosition).mockResolvedValue({ latitude: 50.7, longitude: 5.5, accuracy: 5 });
  await press('Usa la mia posizione GPS');
  await screen.findByText('✓ Posizione: 50.700000, 5.500000');
  // A latitude ends at 90, so 90.5 can't be saved.
  await write('Latitudine', '90,5');
  expect(canPress('Salva posizione')).toBe(false);
});

test('a store that can’t be read says nothing of saving, leaves nothing to change, and can be read again', async () => {
  // The very first reading fails, so there is no earlier state to show. Only that one is lost: the
  // press on "Aggiorna" gets through.
  start('Marco Esposito', (_settings, circuit) => circuit.fail({ action: 'profile', kind: 'lost' }));
  await screen.findByText('Servizio non raggiungibile. Controlla la connessione e riprova.');
  expect(['Consegna', 'Preordini', 'Salva configurazione'].some(canPress)).toBe(false);
  await press('Aggiorna');
  await screen.findByText(/revisione 1/);
  expect(screen.queryByText(/^Servizio non raggiungibile/)).toBeNull();
});
