import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { shopRequest } from '#/core/requests/shopRequest';
import type { CatalogItem } from '../service/pricing';
import { CatalogImageProvider, CatalogProductImage } from './photos';

jest.mock('#/core/requests/shopRequest');

const base64 = Buffer.from([0xff, 0xd8, 0xff, 7, 7, 0xff, 0xd9]).toString('base64');
const scope = { origin: 'https://api.zefo.test', getToken: async () => 'token' };
const asked = jest.mocked(shopRequest);

function dish(id: string, photo: Partial<CatalogItem> = { image_id: `photo-${id}` }): CatalogItem {
  return { id, name: `Pizza ${id}`, punto_vendita_id: 'vesuvio', ...photo } as CatalogItem;
}

const menu = (ids: string[], actorId?: string) => (
  <CatalogImageProvider {...scope} actorId={actorId}>
    {ids.map((id) => (
      <CatalogProductImage item={dish(id)} key={id} />
    ))}
  </CatalogImageProvider>
);

const bodies = () => asked.mock.calls.map(([, , body]) => body);
const signals = () => asked.mock.calls.map((call) => call[4]);
const flush = () => act(async () => {});

beforeEach(() => asked.mockReset());

test('asks for three photos at a time, in the order of the menu, and gives up the others with it', async () => {
  const answers: (() => void)[] = [];
  asked.mockImplementation(
    (_origin, _token, body) =>
      new Promise((resolve) => answers.push(() => resolve({ ...body, mimeType: 'image/jpeg', base64 }))),
  );
  render(menu(['1', '2', '3', '4', '5'], 'anna'));
  await flush();
  expect(bodies().map(({ itemId }) => itemId)).toEqual(['1', '2', '3']);

  await act(async () => answers[1]?.());
  expect(bodies()[3]).toEqual({
    action: 'catalogImage',
    storeId: 'vesuvio',
    itemId: '4',
    imageId: 'photo-4',
    variant: 'thumbnail',
  });
  expect(screen.getByLabelText('Foto di Pizza 2')).toHaveProp('source', {
    uri: `data:image/jpeg;base64,${base64}`,
  });

  screen.unmount();
  await act(async () => answers[0]?.());
  expect(asked).toHaveBeenCalledTimes(4);
  expect(signals().map((signal) => signal?.aborted)).toEqual([true, false, true, true]);
});

test('a photo that failed is asked for again when somebody says so, or when the actor is known', async () => {
  asked.mockImplementation(async (_origin, _token, body) => ({ ...body, mimeType: 'image/png', base64 }));
  render(menu(['1']));
  await flush();
  screen.getByText('Riprova');
  expect(asked).not.toHaveBeenCalled();

  screen.rerender(menu(['1'], 'anna'));
  await flush();
  expect(asked).toHaveBeenCalledTimes(1);

  asked.mockImplementation(async (_origin, _token, body) => ({ ...body, mimeType: 'image/jpeg', base64 }));
  fireEvent.press(screen.getByLabelText('Riprova foto di Pizza 1'));
  await flush();
  const photo = screen.getByLabelText('Foto di Pizza 1');
  fireEvent(photo, 'error');
  screen.getByText('Foto non disponibile');
});

test.each([
  ['https://immagini.zefo.test/1.jpg', true],
  ['http://immagini.zefo.test/1.jpg', false],
  ['https://anna@immagini.zefo.test/1.jpg', false],
  [null, false],
])('an older address %s shows: %s', (image_url, shows) => {
  render(<CatalogProductImage item={dish('1', { image_url })} />);
  expect(screen.queryByText('Nessuna foto') === null).toBe(shows);
});
