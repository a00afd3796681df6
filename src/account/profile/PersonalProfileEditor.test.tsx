/*
 * Tests the profile form against a simulated circuit and keystore, in two settings. The function
 * open mounts the editor alone, with mocks for onSaved, onClose and refresh, to see what it sends,
 * keeps and reports. The function openPanel mounts the whole panel, where a saved change leads to
 * a new reading and a fresh form. Faults are armed just before the request they should meet, and a
 * change that got no final answer is expected to stay in the keystore until it is confirmed,
 * refused or discarded.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Alert, View } from 'react-native';
import { emitEndedElsewhere } from '#/core/screen/endedElsewhere';
import { readPersonalProfile } from '#/member/accountViews';
import * as location from '#/platform/location';
import * as storage from '#/platform/secureStorage';
import { Back, backTable } from '#/ui/NativeBack';
import { createCircuit } from '#dev/circuit/machine/circuit';
import type { Fault } from '#dev/circuit/machine/faults';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { profileOf } from '#dev/circuit/town/profiles';
import { keystore } from '#dev/testing/keystore';
import { press, settled, write } from '#dev/testing/screen';
import { PersonalProfileEditor } from './PersonalProfileEditor';
import { PersonalProfilePanel } from './PersonalProfilePanel';

jest.mock('#/platform/location');

const onSaved = jest.fn();
const onClose = jest.fn();
const refresh = jest.fn(async () => ({}));
let circuit = createCircuit();
let openings = 0;
/** The circuit answers at once: what was begun has ended by the next turn. */

beforeEach(() => {
  // Forgets the calls but keeps the implementations, so refresh still resolves to an empty object.
  jest.clearAllMocks();
  // Without this the first open of the next test would rerender a tree that no longer exists.
  openings = 0;
  circuit = createCircuit();
});

/**
 * Mounts the editor anew each time it is called, as if the app had been started again: the draft
 * is gone, while the keystore and the circuit stay. A getToken given here reaches just the editor;
 * the profile is still read with Giulia's own, so a test can cut off the sending alone.
 */
async function open(getToken?: () => Promise<string>) {
  const giulia = signedIn(circuit, 'Giulia Ferrari');
  const signal = new AbortController().signal;
  const profile = await readPersonalProfile(giulia.origin, giulia.getToken, signal);
  // Spreading undefined adds nothing, so Giulia's own getToken isn't overwritten when none is
  // given.
  const account = { ...giulia, ...(getToken && { getToken }) };
  const editor = (
    <View>
      <PersonalProfileEditor
        {...account}
        embedded
        key={++openings}
        onClose={onClose}
        onSaved={onSaved}
        profile={profile}
        refresh={refresh}
      />
    </View>
  );
  // The counter was already raised for the key above, so it is 1 at the first opening.
  if (openings === 1) render(editor);
  else screen.rerender(editor);
  await settled();
  return profile;
}

/**
 * The parsed bodies of the requests to one path, oldest first.
 */
const sent = (path: string) =>
  circuit.requests.filter(({ address }) => address.endsWith(path)).map(({ text }) => JSON.parse(text));
/**
 * A conflict unless told otherwise: the given fault is spread last and overrides the 409.
 */
const refuse = (fault: Partial<Fault>) =>
  circuit.fail({ path: 'personal-profile', kind: 'refused', status: 409, ...fault });

test('a change is kept, sent and forgotten, and the address book follows', async () => {
  await open();
  await write('Indirizzo', 'Rue Neuve 1');
  await press('Vegano');
  // Looks at the log at the moment of storing: the change must be on the phone before it is sent,
  // or a crash in between would lose it. The replacement has to fill the keystore itself.
  jest.mocked(storage.setItem).mockImplementationOnce(async (key, value) => {
    expect(sent('personal-profile')).toEqual([]);
    keystore.set(key, value);
  });
  await press('Salva modifiche');
  // Matching against an array also checks its length, so exactly one request went out, with just
  // the two changed fields.
  expect(sent('personal-profile')).toMatchObject([
    { expectedRevision: 3, changes: { address: 'Rue Neuve 1', dietary_preferences: ['vegan'] } },
  ]);
  expect(sent('personal-address')).toMatchObject([{ action: 'save', address: { address: 'Rue Neuve 1' } }]);
  // Once confirmed, the change no longer waits on the phone.
  expect(keystore.size).toBe(0);
  expect(onSaved).toHaveBeenCalledTimes(1);
  expect(onClose).toHaveBeenCalledTimes(1);
});

test('nothing changed is nothing sent, unless the address book has gone its own way', async () => {
  await open();
  await press('Salva modifiche');
  screen.getByText('Nessuna modifica da salvare.');
  expect(sent('personal-address')).toEqual([]);
  // An unchanged form answers with a word and stays open.
  expect(onClose).not.toHaveBeenCalled();
});

test('a form with errors says which, until they are mended', async () => {
  await open();
  // A name of spaces counts as empty, and 0 lies below the range of 1 to 30: these are the two
  // errors counted below.
  await write('NOME COMPLETO *', ' ');
  await write('PERSONE IN FAMIGLIA', '0');
  await press('Salva modifiche');
  screen.getByText('Controlla i campi evidenziati in rosso: 2 da correggere.');
  // Mending one field clears its own error at once, without another save, and leaves that of the
  // name.
  await write('PERSONE IN FAMIGLIA', '4');
  expect(screen.queryByText('Inserisci un numero da 1 a 30.')).toBeNull();
  screen.getByText('Inserisci nome e cognome: è obbligatorio.');
  expect(sent('personal-profile')).toEqual([]);
  // Cancelling takes the errors away together with what was typed.
  await press('Annulla');
  expect(screen.queryByRole('alert')).toBeNull();
  expect(screen.getByLabelText('NOME COMPLETO *').props.value).toBe('Giulia Ferrari');
});

test('an unanswered change waits on the phone and is sent again as it was', async () => {
  const outage = jest.fn(async () => 'token');
  await open();
  await write('CITTÀ', 'Seraing');
  circuit.fail({ path: 'personal-profile', kind: 'lost' });
  await press('Salva modifiche');
  screen.getAllByText(/^Nessuna risposta dal servizio\. La modifica è salvata/);
  // A second change can't be saved while the first one waits.
  expect(screen.getByLabelText('Salva modifiche')).toBeDisabled();

  // The app starts again without a way in: that says nothing about the first sending.
  outage.mockRejectedValue(new Error('OFFLINE'));
  // The token fails before a request can be made, so this attempt leaves no trace in the log and
  // the change stays kept.
  await open(outage);
  await press('Riprova l’invio');
  expect(keystore.size).toBe(1);

  await open();
  await write('CITTÀ', 'Herstal');
  await press('Riprova l’invio');
  const [first, second] = sent('personal-profile');
  // The second request comes from the kept text, not from the form, which by now says Herstal. It
  // is the same down to its key, so the service can tell a repetition from a new change.
  expect(second).toEqual(first);
  expect(keystore.size).toBe(0);
  // What the form says meanwhile is not in the profile yet.
  expect(sent('personal-address').at(-1)).toMatchObject({ address: { city: 'Seraing' } });
  // Seraing was saved, but Herstal was typed in the meantime and is handed on for the next form.
  expect(onSaved).toHaveBeenCalledWith({ message: expect.anything(), typed: { city: 'Herstal' } });
});

test('a kept change can be discarded, and the form stays as written', async () => {
  // A 503 leaves open whether the change may still be taken, so it is kept, unlike the refusals
  // with 409 in the next test.
  refuse({ status: 503 });
  await open();
  await write('CITTÀ', 'Seraing');
  await press('Salva modifiche');
  await press('Scarta');
  expect(keystore.size).toBe(0);
  // Discarding drops the waiting change but not the draft, which can be saved again as a new one.
  expect(screen.getByLabelText('CITTÀ').props.value).toBe('Seraing');
  expect(screen.getByLabelText('Salva modifiche')).toBeEnabled();
});

test('a refused change is not kept; a profile changed elsewhere is read again', async () => {
  refuse({ code: 'IDEMPOTENCY_CONFLICT' });
  await open();
  await write('CITTÀ', 'Seraing');
  await press('Salva modifiche');
  screen.getByText(/^Questa richiesta è già stata usata/);
  // After this conflict the form itself shows the message; the profile needn't be read again.
  expect(onSaved).not.toHaveBeenCalled();
  refuse({ code: 'PERSONAL_PROFILE_CHANGED' });
  await press('Salva modifiche');
  const message = expect.objectContaining({ kind: 'error' });
  // Here the profile in hand is out of date, so the draft goes to the caller, who can lay it over
  // a new reading.
  expect(onSaved).toHaveBeenCalledWith({ message, typed: { city: 'Seraing' } });
  expect(keystore.size).toBe(0);
});

test('a service that takes no changes yet leaves them on the phone, as it says', async () => {
  refuse({ status: 404, code: 'PERSONAL_PROFILE_UNAVAILABLE' });
  await open();
  await write('CITTÀ', 'Seraing');
  await press('Salva modifiche');
  // Once beside the waiting change and once at the end of the form.
  expect(screen.getAllByText(/La modifica è salvata sul telefono\.$/)).toHaveLength(2);
  expect(keystore.size).toBe(1);
});

/**
 * Mounts the whole panel and returns the circuit's own profile object. Tests read from it what was
 * really saved, and write to it to play a change from another device.
 */
function openPanel(back = backTable()) {
  const leave = { onBack() {}, onQR() {}, onNotifications() {}, onAccess() {}, onGuide() {}, onErased() {} };
  render(
    <Back value={back}>
      <PersonalProfilePanel {...signedIn(circuit, 'Giulia Ferrari')} {...leave} />
    </Back>,
  );
  return profileOf(circuit.person('Giulia Ferrari'), circuit);
}

test('what is written while a change waits stays in the form, to be saved after it', async () => {
  const profile = openPanel();
  await write('CITTÀ', 'Seraing');
  circuit.fail({ path: 'personal-profile', kind: 'lost' });
  await press('Salva modifiche');
  await write('TELEFONO', '+32 470 99 99 99');
  // Liège is what the profile held at first. Once the waiting Seraing is saved it is a change
  // again, and must not be dropped as equal to the old value.
  await write('CITTÀ', 'Liège');
  await press('Riprova l’invio');
  // At the end of the form, and where the waiting change stood.
  expect(await screen.findAllByText(/^La modifica in attesa è stata salvata\./)).toHaveLength(2);
  // The resend carries the waiting change alone, not what was typed after it.
  expect(profile.details.city).toBe('Seraing');

  // Closing and opening the section again must not lose the text that was carried over.
  await press('Dati personali');
  expect(screen.queryByLabelText('TELEFONO')).toBeNull();
  await press('Dati personali');
  await press('Salva modifiche');
  await screen.findByText('Modifiche salvate.');
  expect(profile.details).toMatchObject({ phone: '+32 470 99 99 99', city: 'Liège' });
});

test('a form that was taken back shows the waiting change once that is saved', async () => {
  openPanel();
  await write('CITTÀ', 'Seraing');
  circuit.fail({ path: 'personal-profile', kind: 'lost' });
  await press('Salva modifiche');
  await press('Annulla');
  // Cancelling resets the form to the profile but leaves the waiting change where it is.
  screen.getByDisplayValue('Liège');
  await press('Riprova l’invio');
  expect(await screen.findAllByText('Modifiche salvate.')).toHaveLength(2);
  screen.getByDisplayValue('Seraing');
});

test('what was written again though a change with it waits counts as saved', async () => {
  openPanel();
  await write('CITTÀ', 'Seraing');
  circuit.fail({ path: 'personal-profile', kind: 'unreachable' });
  await press('Salva modifiche');
  await press('Annulla');
  // The same value as the waiting one: after the resend nothing in the form differs from the
  // profile, so the plain message appears and not the one about text still to be saved.
  await write('CITTÀ', 'Seraing');
  await press('Riprova l’invio');
  expect(await screen.findAllByText('Modifiche salvate.')).toHaveLength(2);
});

test('the back key leads from the end of an account to the form as it was written', async () => {
  const back = backTable();
  openPanel(back);
  await write('CITTÀ', 'Seraing');
  await press('Elimina account');
  // True means that a handler took the key, so the app isn't left.
  act(() => expect(back.press()).toBe(true));
  screen.getByDisplayValue('Seraing');
});

test('a change that fails while its form is closed says so', async () => {
  const alert = jest.spyOn(Alert, 'alert').mockImplementation();
  openPanel();
  await write('CITTÀ', 'Seraing');
  // The delay keeps the sending under way while the form is closed; the address book then fails
  // with nothing on the page to say so, and an alert has to.
  circuit.fail({ path: 'personal-profile', kind: 'late', milliseconds: 50 });
  circuit.fail({ path: 'personal-address', kind: 'refused', status: 503 });
  // Pressed without waiting, so that the section can be closed before the answer.
  fireEvent.press(screen.getByLabelText('Salva modifiche'));
  await press('Dati personali');
  await waitFor(() =>
    expect(alert).toHaveBeenCalledWith('Il mio profilo', expect.stringMatching(/^Profilo salvato, ma/)),
  );
  alert.mockRestore();
});

test('a form over a profile that was read again undoes nothing of it', async () => {
  const profile = openPanel();
  await write('CITTÀ', 'Seraing');
  profile.details.phone = '+32 470 99 99 99';
  // The form still holds the earlier revision, which is how its save is found to be out of date.
  profile.revision += 1;
  act(emitEndedElsewhere);
  await settled();
  // The new reading must not wipe what was typed.
  screen.getByDisplayValue('Seraing');
  await press('Salva modifiche');
  await screen.findByDisplayValue('+32 470 99 99 99');
  screen.getByText(/^Il profilo è cambiato da un altro dispositivo/);
  // The refused save changed nothing: the other device's phone number stands, and the city is
  // still the old one.
  expect(profile.details).toMatchObject({ phone: '+32 470 99 99 99', city: 'Liège' });
  // Nothing has to be typed twice.
  await press('Salva modifiche');
  // The second save goes out over the new reading, so both changes end up in the profile.
  expect(profile.details).toMatchObject({ phone: '+32 470 99 99 99', city: 'Seraing' });
  // A slow second tap.
  await press('Salva modifiche');
  screen.getByText('Modifiche salvate.');
});

test('nothing is sent that the phone could not keep', async () => {
  await open();
  await write('CITTÀ', 'Seraing');
  // If the storing fails, the sending is called off: an unanswered change could not be repeated as
  // it was.
  jest.mocked(storage.setItem).mockRejectedValueOnce(new Error('FULL'));
  await press('Salva modifiche');
  screen.getByText('Impossibile salvare la modifica sul telefono. Riprova.');
  expect(sent('personal-profile')).toEqual([]);
});

// Each row gives the kind of fault the address book meets and the message expected after it.
test.each([
  ['refused', /^Profilo salvato, ma/],
  ['late', 'Modifiche salvate.'],
] as const)(
  'a change on its way holds a form that is opened again, which then says how it ended',
  async (address, text) => {
    jest.useFakeTimers();
    await open();
    await write('CITTÀ', 'Seraing');
    // Long enough for a second form to be opened while the first one's request is on its way.
    circuit.fail({ path: 'personal-profile', kind: 'late', milliseconds: 9_000 });
    circuit.fail({ path: 'personal-address', kind: address, status: 503, milliseconds: 1 });
    fireEvent.press(screen.getByLabelText('Salva modifiche'));
    await settled();
    await open();
    // A change still being sent can't be discarded, since the service may already have taken it.
    expect(screen.queryByLabelText('Scarta')).toBeNull();
    expect(refresh).not.toHaveBeenCalled();
    // The profile's answer comes after 9,000 ms, and a late address book adds 1 ms: 9,001 in all.
    await act(() => jest.advanceTimersByTimeAsync(9_001));
    expect(refresh).toHaveBeenCalled();
    // The second form waited for the running request instead of sending its own.
    expect(sent('personal-profile')).toHaveLength(1);
    screen.getByText(text);
    jest.useRealTimers();
  },
);

test('a saved profile whose address book failed says so where it can be read', async () => {
  await open();
  await write('CITTÀ', 'Seraing');
  circuit.fail({ path: 'personal-address', kind: 'refused', status: 503 });
  await press('Salva modifiche');
  const text = expect.stringMatching(/^Profilo salvato, ma .* Premi Salva per riprovare\.$/);
  // Nothing is left in typed, as the profile itself took the change; just the address book needs
  // another try.
  expect(onSaved).toHaveBeenCalledWith({
    message: expect.objectContaining({ text, kind: 'error' }),
    typed: {},
  });
  expect(onClose).not.toHaveBeenCalled();
});

test('a kept text that is too long or broken is dropped', async () => {
  const { accountId } = await open();
  // Spelled out by hand, so a changed key format fails here: changes kept under the old key would
  // no longer be found.
  const key = `zefo.personal-profile.https___circuit.zefo.test.${accountId}`;
  const command = (city: string) =>
    JSON.stringify({ requestKey: accountId, expectedRevision: 3, changes: { city } });
  // The padded text is still valid JSON and fails by its length alone; the third parses too, but
  // its city has 101 characters; the last can't be parsed.
  for (const [text, isWhole] of [
    [command('Seraing'), true],
    [`${command('Seraing')}${' '.repeat(12_000)}`, false],
    [command('x'.repeat(101)), false],
    ['{', false],
  ] as const) {
    keystore.set(key, text);
    await open();
    // Both must agree: a whole text stays and can be discarded, a broken one is deleted and not
    // offered.
    expect([keystore.has(key), screen.queryByLabelText('Scarta') !== null]).toEqual([isWhole, isWhole]);
  }
});

test('the phone’s position fills the address', async () => {
  const granted = { granted: true, canAskAgain: true };
  const here = { latitude: 50.6, longitude: 5.5, accuracy: 5 };
  jest.mocked(location.askForLocation).mockResolvedValueOnce({ ...granted, granted: false });
  await open();
  await press('Usa la posizione GPS');
  screen.getByText(/^Permesso negato/);

  jest.mocked(location.askForLocation).mockResolvedValue(granted);
  jest.mocked(location.currentPosition).mockResolvedValue(here);
  // The position is found but its address isn't, which has a message of its own.
  jest.mocked(location.addressAt).mockRejectedValueOnce(new Error());
  await press('Usa la posizione GPS');
  screen.getByText(/^Posizione trovata, ma/);

  const park = { street: null, place: 'Parc d’Avroy', houseNumber: null, postalCode: null };
  const found = { ...park, city: null, district: 'Liège', country: 'Belgio' };
  jest.mocked(location.addressAt).mockResolvedValueOnce(found);
  await press('Usa la posizione GPS');
  screen.getByText(/^Posizione rilevata/);
  const value = (field: string) => screen.getByLabelText(field).props.value;
  // Without a street the name of the place is used, and without a city the district. No postal
  // code was found, and the field holds 4000 rather than being emptied.
  expect([value('Indirizzo'), value('CITTÀ'), value('CAP')]).toEqual(['Parc d’Avroy', 'Liège', '4000']);

  jest.useFakeTimers();
  // A position that doesn't come: the form gives up after ten seconds instead of searching on.
  jest.mocked(location.currentPosition).mockReturnValueOnce(new Promise(() => {}));
  fireEvent.press(screen.getByLabelText('Usa la posizione GPS'));
  await act(() => jest.advanceTimersByTimeAsync(10_000));
  screen.getByText('Rilevamento posizione troppo lento, riprova.');
  jest.useRealTimers();
});
