import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Alert, type AlertButton } from 'react-native';
import * as location from '#/platform/location';
import * as storage from '#/platform/secureStorage';
import { keystore } from '#dev/testing/keystore';
import { press, write } from '#dev/testing/screen';
import { AddressBookPanel } from './AddressBookPanel';
import { addressBookKey } from './addressBook';

jest.mock('#/platform/location');

const origin = 'https://circuit.zefo.test';

async function open(props = {}) {
  render(<AddressBookPanel identity="giulia" origin={origin} {...props} />);
  // The book is read asynchronously after the first drawing. This empty act lets that settle;
  // before it, the buttons that need the book are still disabled.
  await act(async () => {});
}

async function addHome() {
  await press('Aggiungi indirizzo');
  await write('Via e numero civico', 'Rue Neuve 1');
  await write('Città', 'Liège');
  // A new address isn't the default one, so this press ticks the box. No label is pressed, yet the
  // card reads "Casa" afterwards, because a new address begins with it.
  await press('Indirizzo predefinito su questo dispositivo');
  await press('Salva indirizzo');
}

test('an address is written, offered, changed and removed', async () => {
  const onChoose = jest.fn();
  await open({ onChoose });
  expect(screen.getByText('Nessun indirizzo salvato su questo dispositivo.')).toBeTruthy();
  await addHome();
  expect(screen.getByText('Casa · Predefinito')).toBeTruthy();
  expect(screen.getByText('Rue Neuve 1\nLiège')).toBeTruthy();
  await press('Usa per questa consegna');
  expect(onChoose.mock.calls[0][0]).toMatchObject({ street: 'Rue Neuve 1' });

  await press('Modifica');
  await press('Lavoro');
  // The tick is part of the button's text while the box is on, so this press takes the default
  // away. The card must then read "Lavoro" alone: the text is matched whole, and "Lavoro ·
  // Predefinito" would not be found.
  await press('✓ Indirizzo predefinito su questo dispositivo');
  await press('Salva indirizzo');
  expect(screen.getByText('Lavoro')).toBeTruthy();

  const ask = jest.spyOn(Alert, 'alert');
  await press('Elimina');
  // The dialog isn't part of the drawn screen, so its buttons are taken from the third argument of
  // the call: 0 cancels, 1 removes.
  const buttons = ask.mock.calls[0]?.[2] as AlertButton[];
  await act(async () => buttons[1]?.onPress?.());
  expect(screen.getByText('Nessun indirizzo salvato su questo dispositivo.')).toBeTruthy();
});

test('a phone that fills in several fields at once fills them all', async () => {
  await open();
  await press('Aggiungi indirizzo');
  // One act around both events holds the drawing back until the second is done. A form that built
  // each change on the entry it last drew would keep the phone number and lose the street.
  act(() => {
    fireEvent.changeText(screen.getByLabelText('Via e numero civico'), 'Rue Neuve 1');
    fireEvent.changeText(screen.getByLabelText('Telefono'), '+32 470 41 28 16');
  });
  expect(street()).toBe('Rue Neuve 1');
  expect(screen.getByLabelText('Telefono').props.value).toBe('+32 470 41 28 16');
});

test('a form that can’t be saved stays open as it was written', async () => {
  await open();
  await press('Aggiungi indirizzo');
  await press('Salva indirizzo');
  expect(screen.getByText('Compila etichetta, via e città.')).toBeTruthy();

  await write('Via e numero civico', 'Rue Neuve 1');
  await write('Città', 'Liège');
  // Only the next write fails. The form must then keep the draft, so the city is still there to be
  // saved again.
  jest.mocked(storage.setItem).mockRejectedValueOnce(new Error('full'));
  await press('Salva indirizzo');
  expect(
    screen.getByText('Salvataggio locale non riuscito. La rubrica precedente è conservata.'),
  ).toBeTruthy();
  expect(screen.getByLabelText('Città').props.value).toBe('Liège');
});

test('a book that can’t be read takes no address', async () => {
  // The key has to be built from the origin and identity that open uses, or the panel would find
  // no book instead of a broken one.
  keystore.set(addressBookKey(origin, 'giulia'), '{');
  await open();
  expect(screen.getByText('La rubrica locale non è leggibile. Non è stata sovrascritta.')).toBeTruthy();
  // A book that can't be read must not pass for an empty one, which would invite the person to
  // begin it again.
  expect(screen.queryByText(/^Nessun indirizzo/)).toBeNull();
  expect(screen.getByRole('button', { name: 'Aggiungi indirizzo' })).toBeDisabled();
});

test('a phone that can’t give its book at first is asked again', async () => {
  jest.useFakeTimers();
  // Queues two failing reads; the loop doesn't use the names, which only say what each failure is
  // for. After those two the storage answers as usual.
  for (const _ of ['opening', 'later']) {
    jest.mocked(storage.getItem).mockRejectedValueOnce(new Error('keystore'));
  }
  await open();
  expect(screen.getByRole('button', { name: 'Aggiungi indirizzo' })).toBeDisabled();
  await act(() => jest.advanceTimersByTimeAsync(2_000));
  // getByText throws when nothing matches, so this line checks without an expect. At 2 seconds the
  // book still counts as unreadable; by 6 seconds in all a further read has succeeded, without any
  // press.
  screen.getByText(/^La rubrica locale non è leggibile/);
  await act(() => jest.advanceTimersByTimeAsync(4_000));
  expect(screen.queryByText(/^La rubrica locale/)).toBeNull();
  expect(screen.getByRole('button', { name: 'Aggiungi indirizzo' })).toBeEnabled();
  jest.useRealTimers();
});

test('an address added elsewhere shows here too', async () => {
  // The first and third panels share one book and the second belongs to another account. An
  // address added in the first must therefore show exactly twice, and never under "marco".
  render(
    <>
      <AddressBookPanel identity="giulia" origin={origin} />
      <AddressBookPanel identity="marco" origin={origin} />
      <AddressBookPanel identity="giulia" onChoose={() => {}} origin={origin} />
    </>,
  );
  await act(async () => {});
  // Each of the three panels has this button; the first is meant. Only that panel then shows a
  // form, so the field labels below are unique.
  fireEvent.press(screen.getAllByText('Aggiungi indirizzo')[0] as never);
  await write('Via e numero civico', 'Rue Neuve 1');
  await write('Città', 'Liège');
  await press('Salva indirizzo');
  expect(screen.getAllByText('Rue Neuve 1\nLiège')).toHaveLength(2);
});

/**
 * Tests further up use this too. That works because their bodies run only after the whole module
 * has been evaluated.
 */
const street = () => screen.getByLabelText('Via e numero civico').props.value;
const found = {
  street: 'Place Saint-Lambert',
  houseNumber: '9',
  place: null,
  postalCode: '4000',
  city: 'Liège',
  district: null,
  country: 'Belgio',
};

test('the phone’s position fills the address, and says when it can’t', async () => {
  await open();
  await press('Aggiungi indirizzo');
  jest.mocked(location.askForLocation).mockResolvedValueOnce({ granted: false, canAskAgain: true });
  await press('Usa posizione attuale');
  expect(screen.getByText('Posizione non concessa: inserisci l’indirizzo a mano.')).toBeTruthy();

  jest.mocked(location.askForLocation).mockResolvedValue({ granted: true, canAskAgain: true });
  jest.mocked(location.currentPosition).mockResolvedValue({ latitude: 50.64, longitude: 5.57, accuracy: 9 });
  // The two answers are used up in order: the first press finds no address for the position, the
  // second fails outright. Each has its own message.
  jest.mocked(location.addressAt).mockResolvedValueOnce(null).mockRejectedValueOnce(new Error());
  await press('Usa posizione attuale');
  expect(screen.getByText(/^Posizione rilevata, ma/)).toBeTruthy();
  await press('Usa posizione attuale');
  expect(screen.getByText(/^Posizione non disponibile/)).toBeTruthy();

  jest.mocked(location.addressAt).mockResolvedValueOnce(found);
  await press('Usa posizione attuale');
  // Street and house number are joined into the one field that the form has for them: "Place
  // Saint-Lambert" and "9".
  expect(street()).toBe('Place Saint-Lambert 9');
  expect(screen.queryByText(/^Posizione/)).toBeNull();
});

test('a position that comes late fills no other address, and none that was written meanwhile', async () => {
  await open();
  await press('Aggiungi indirizzo');
  // Each lookup puts its own resolve function in here, so the test decides when the latest one is
  // answered. Until then the lookup stays open.
  let answer = (_: typeof found | null) => {};
  jest.mocked(location.askForLocation).mockResolvedValue({ granted: true, canAskAgain: true });
  jest.mocked(location.addressAt).mockImplementation(() => new Promise((resolve) => (answer = resolve)));
  await press('Usa posizione attuale');
  await press('Annulla');
  await press('Aggiungi indirizzo');
  // The answer belongs to the form that was cancelled. The one on screen is a new address and must
  // stay empty.
  await act(async () => answer(found));
  expect(street()).toBe('');

  await press('Usa posizione attuale');
  await press('Annulla');
  await press('Aggiungi indirizzo');
  // Without an address the panel would normally show a message; for a form that is gone, that must
  // not appear either.
  await act(async () => answer(null));
  expect(screen.queryByText(/^Posizione/)).toBeNull();

  // This time the form stays the same, but the street is typed while the lookup runs. What the
  // person wrote wins over the late answer.
  await press('Usa posizione attuale');
  await write('Via e numero civico', 'Rue Neuve 1');
  await act(async () => answer(found));
  expect(street()).toBe('Rue Neuve 1');
});
