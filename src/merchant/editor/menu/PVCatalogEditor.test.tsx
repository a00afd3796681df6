/*
 * Renders the product editor with the picture module mocked, edits it through its visible labels,
 * and checks what the form hands to onSave: the product first, the photo second. The second
 * argument has three meanings that the tests keep apart: undefined leaves the stored photo, an
 * object replaces it, null removes it. The tests also check that the small file made for upload is
 * deleted once it isn't needed.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { deletePicture, encodeJpeg, pickPicture } from '#/platform/pictures';
import type { CatalogItem } from '#/shop/service/pricing';
import { canPress, press, settled, write } from '#dev/testing/screen';
import { PVCatalogEditor } from './PVCatalogEditor';

jest.mock('#/platform/pictures');

const item = {
  id: 'napoli',
  punto_vendita_id: 'vesuvio',
  name: 'Napoli',
  category: 'pizza',
  base_price: 11,
  image_id: '10000000-0000-4000-8000-000000000000',
  ingredients: ['acciughe'],
  removable_ingredients: ['acciughe'],
} as CatalogItem;
const base64 = Buffer.from([0xff, 0xd8, 0xff, 1, 0xff, 0xd9]).toString('base64');
const onSave = jest.fn();
const form = (imagesEnabled = true) => (
  <PVCatalogEditor
    busy={false}
    imagesEnabled={imagesEnabled}
    item={item}
    onClose={() => {}}
    onSave={onSave}
  />
);

/**
 * Presses the save button and returns the arguments of the latest onSave call. When the form
 * refuses to save, this is still the previous call, or undefined if there was none.
 */
async function saved() {
  await press('Salva modifiche');
  return onSave.mock.lastCall;
}

beforeEach(() => {
  jest.mocked(pickPicture).mockResolvedValue({ uri: 'file:///picked', width: 1600, height: 900 });
  jest.mocked(encodeJpeg).mockResolvedValue({ uri: 'file:///small', width: 1280, height: 720, base64 });
  // Calls counted in one test would otherwise satisfy the deletion check of the next.
  jest.mocked(deletePicture).mockClear();
});

test('the stored photo stays, is replaced, gives way to an address, or goes', async () => {
  render(form());
  expect(await saved()).toEqual([expect.objectContaining({ name: 'Napoli', imageUrl: null }), undefined]);
  await press('Sostituisci foto');
  expect((await saved())?.[1]).toEqual({ base64 });
  await write('Indirizzo immagine prodotto', 'https://a.be/napoli.jpg');
  expect(deletePicture).toHaveBeenCalledWith('file:///small');
  expect(await saved()).toEqual([
    expect.objectContaining({ imageUrl: 'https://a.be/napoli.jpg' }),
    undefined,
  ]);
  // Emptying the address isn't the same as never touching it: the first save gave undefined, this
  // one gives null.
  await write('Indirizzo immagine prodotto', '');
  expect(await saved()).toEqual([expect.objectContaining({ imageUrl: null }), null]);
});

test('what was typed and not added is saved too', async () => {
  render(form());
  await write('Allergeni nuovo', 'pesce');
  await write('Ingredienti nuovo', 'capperi');
  fireEvent.changeText(screen.getByPlaceholderText('Nuovo formato'), 'Maxi');
  // Without this, lastCall could be an earlier save, and the refusal below would not show as
  // undefined.
  onSave.mockClear();
  expect(await saved()).toBeUndefined();
  // Choosing a photo that works must not wipe the message about the size: the form takes back only
  // its own photo message.
  await press('Sostituisci foto');
  screen.getByText('Inserisci un formato unico e un prezzo valido.');
  fireEvent.changeText(screen.getByPlaceholderText('Prezzo formato'), '15');
  expect((await saved())?.[0]).toMatchObject({
    allergens: ['pesce'],
    ingredients: ['acciughe', 'capperi'],
    removableIngredients: ['acciughe', 'capperi'],
    sizes: [{ label: 'Maxi', priceMinor: 1500 }],
  });
});

test('a photo that comes after the form has closed leaves no file', async () => {
  let choose = () => {};
  const picture = { uri: 'file:///picked', width: 9, height: 9 };
  // The picker stays open until choose() is called, which lets the form close while the choice is
  // pending.
  jest.mocked(pickPicture).mockReturnValue(new Promise((resolve) => (choose = () => resolve(picture))));
  render(form());
  await press('Sostituisci foto');
  expect(canPress('Preparazione foto…')).toBe(false);
  screen.unmount();
  // The photo arrives after unmounting and is still encoded, so the small file exists and has to
  // be removed.
  await act(async () => choose());
  await settled();
  expect(deletePicture).toHaveBeenCalledWith('file:///small');
});

test('where no photos are taken the stored one can’t be touched', async () => {
  render(form(false));
  await settled();
  expect(['Sostituisci foto', 'Rimuovi immagine'].some(canPress)).toBe(false);
  screen.getByText('Il caricamento foto non è attivo per questo negozio.');
});

test('customers can leave out a new ingredient at once, and one that has gone no more', async () => {
  render(form());
  // The spaces around the name must be gone from the saved lists.
  await write('Ingredienti nuovo', ' capperi ');
  await press('Aggiungi ingredienti');
  await press('acciughe ×');
  // The first of the two is among the ingredients, the second among what can be left out.
  expect((await saved())?.[0]).toMatchObject({
    ingredients: ['acciughe', 'capperi'],
    removableIngredients: ['capperi'],
  });
});
