/*
 * Drives the support section as a member would, and compares what the screen shows with what the
 * keystore holds. The tests open the panel through openSupport and rebuild the draft's storage key
 * from the account it returns.
 */
import { screen } from '@testing-library/react-native';
import { keystore } from '#dev/testing/keystore';
import { canPress, open, press, write } from '#dev/testing/screen';
import { PersonalServicesPanel } from './PersonalServicesPanel';
import { serviceDraftKey } from './supportDraft';

const openSupport = (name?: string) =>
  open(
    (account) => (
      <PersonalServicesPanel {...account} onClose={jest.fn()} onWork={jest.fn()} section="support" />
    ),
    name,
  );

test('a conversation of the former platform opens with its messages, and leads back', async () => {
  openSupport();
  await press('Apri conversazione →');
  screen.getByText('Nessun messaggio disponibile nello storico di questa richiesta.');
  // An open conversation replaces SectionHead, the only part that is given reading.read, with the
  // link back to the list.
  expect(canPress('Aggiorna')).toBe(false);
  await press('‹ Elenco');
  expect(screen.getAllByText('Apri conversazione →')).toHaveLength(2);
});

test('a draft stays on the phone, for its member alone, until it is deleted', async () => {
  const { account } = openSupport();
  await press('Prepara richiesta');
  await press('Punto vendita');
  await write('Nome punto vendita', 'Da Marco');
  await press('Ordine');
  await write('Oggetto', 'Punti');
  // Typing changes only the state of the form; the keystore is written when the save button is
  // pressed.
  expect(keystore.size).toBe(0);
  await press('Salva bozza sul dispositivo');
  screen.getByText('Bozza salvata su questo dispositivo. Non inviata.');
  const key = serviceDraftKey(account.origin, account.actorId, 'support');
  // The shop name survives the move to 'order', which only hides its field. The fields are in the
  // order of emptyDraft, since spreading changes over a draft keeps the places of its keys.
  expect(keystore.get(key)).toBe(
    '{"subject":"Punti","category":"order","storeName":"Da Marco","message":""}',
  );
  await write('Messaggio', 'Mancano i punti di ieri.');
  // An edit clears the notice, which was true only of the text that was saved.
  expect(screen.queryByText(/^Bozza salvata/)).toBeNull();

  screen.unmount();
  openSupport('Luca Moretti');
  await press('Prepara richiesta');
  expect(screen.getByLabelText('Oggetto').props.value).toBe('');

  screen.unmount();
  openSupport();
  await press('Prepara richiesta');
  screen.getByText('Bozza locale recuperata. Non inviata.');
  expect(screen.getByLabelText('Oggetto').props.value).toBe('Punti');
  await press('Elimina bozza locale');
  screen.getByText('Bozza locale eliminata.');
  expect(screen.getByLabelText('Oggetto').props.value).toBe('');
  expect(keystore.size).toBe(0);
});

test('a draft that can’t be read stays until another one takes its place', async () => {
  const { account } = openSupport();
  const key = serviceDraftKey(account.origin, account.actorId, 'support');
  // This one fails the check twice over: 'other' is no category, and storeName and message are
  // missing.
  keystore.set(key, '{"subject":"Punti","category":"other"}');
  await press('Prepara richiesta');
  screen.getByText('La bozza salvata non è leggibile.');
  expect(keystore.get(key)).toContain('other');
  await press('Salva bozza sul dispositivo');
  // The form fell back to emptyDraft, so saving writes its category over the unreadable text.
  expect(keystore.get(key)).toContain('"general"');
});
