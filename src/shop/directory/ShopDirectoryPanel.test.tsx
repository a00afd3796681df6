import { act, fireEvent, render, screen, within } from '@testing-library/react-native';
import { ShopRequestError, shopRequest } from '#/core/requests/shopRequest';
import * as location from '#/platform/location';
import { showToast } from '#/platform/toast';
import { NativeStoreMap } from '#/ui/maps/NativeStoreMap';
import { press } from '#dev/testing/screen';
import type { ShopStore } from '../service/shopContext';
import type { OpeningWeek } from '../service/shopTime';
import { ShopDirectoryPanel } from './ShopDirectoryPanel';
import { readStorePlaces } from './storePlaces';

jest.mock('#/platform/location');
jest.mock('#/platform/toast', () => ({ showToast: jest.fn() }));
jest.mock('./storePlaces');
jest.mock('#/core/requests/shopRequest', () => ({
  ...jest.requireActual('#/core/requests/shopRequest'),
  shopRequest: jest.fn(),
}));

const ask = jest.mocked(shopRequest);
const onSelect = jest.fn();
const getToken = async () => 'token';

function everyDay(open: string, close: string): OpeningWeek {
  const day = { closed: false, shifts: [{ open, close }] };
  const [monday, tuesday, wednesday, thursday, friday, saturday, sunday] = Array(7).fill(day);
  return { monday, tuesday, wednesday, thursday, friday, saturday, sunday };
}

const store = (id: string, fields: Partial<ShopStore> = {}): ShopStore => ({
  id,
  name: id,
  city: 'Liège',
  category: 'pizzeria',
  openingHours: null,
  specialHours: [],
  acceptsDelivery: false,
  ...fields,
});

const stores = [
  store('Aurora', { openingHours: everyDay('18:00', '23:00'), latitude: 50.65, longitude: 5.57 }),
  store('Bella', { openingHours: everyDay('08:00', '20:00'), latitude: 50.7, longitude: 5.57 }),
  store('Cielo', {
    openingHours: everyDay('08:00', '20:00'),
    latitude: 50.64,
    longitude: 5.57,
    category: 'bar',
    city: 'Seraing',
    acceptsDelivery: true,
  }),
];

type Props = Partial<Parameters<typeof ShopDirectoryPanel>[0]>;

const directory = (props: Props) => (
  <ShopDirectoryPanel
    getToken={getToken}
    onSelect={onSelect}
    origin="https://circuit.zefo.test"
    stores={stores}
    time={Date.now()}
    {...props}
  />
);

async function open(props: Props = {}) {
  render(directory(props));
  await act(async () => {});
}

const search = (text: string) => fireEvent.changeText(screen.getByLabelText(/^Cerca negozi/), text);
const shown = () =>
  screen
    .getAllByRole('button')
    .map(({ props }) => props.accessibilityLabel)
    .filter((label) => stores.some(({ name }) => name === label));

beforeEach(() => {
  jest.clearAllMocks();
  jest.useFakeTimers({
    now: new Date('2026-07-03T10:00:00Z'),
    doNotFake: ['setImmediate', 'queueMicrotask'],
  });
});
afterEach(() => jest.useRealTimers());

test('shows what is open first, and opens the store that is pressed', async () => {
  await open();
  expect(shown()).toEqual(['Bella', 'Cielo', 'Aurora']);
  expect(screen.getByText('Apre 18:00')).toBeTruthy();
  expect(screen.getByText('bar · Consegna')).toBeTruthy();
  expect(screen.queryByLabelText('Aggiungi ai preferiti')).toBeNull();
  await press('Cielo');
  expect(onSelect.mock.calls).toEqual([['Cielo']]);
});

test('narrows the stores down, and starts over', async () => {
  await open();
  await press('Aperti ora');
  expect(screen.getByText('2 negozi')).toBeTruthy();
  await press('Città');
  await press('Seraing');
  expect(shown()).toEqual(['Cielo']);
  expect(screen.getByText('1 negozio')).toBeTruthy();
  search('nowhere');
  expect(screen.getByText('0 negozi')).toBeTruthy();
  fireEvent.press(screen.getByText('Azzera filtri'));
  expect(shown()).toHaveLength(3);
});

test('an opening time that passes shows with the next change of a filter', async () => {
  await open({ initialCategory: 'pizzeria' });
  expect(shown()).toEqual(['Bella', 'Aurora']);
  jest.setSystemTime(new Date('2026-07-03T19:00:00Z'));
  screen.rerender(directory({ initialCategory: 'pizzeria' }));
  expect(shown()).toEqual(['Bella', 'Aurora']);
  search('l');
  search('');
  expect(shown()).toEqual(['Aurora', 'Bella']);
});

test('a pause leaves the card when it ends', async () => {
  const end = '2026-07-03T11:00:00Z';
  const paused = { stores: [store('Dolce', { ordersPausedUntil: end })] };
  await open(paused);
  expect(screen.getByText('pizzeria · Ordini in pausa')).toBeTruthy();
  screen.rerender(directory({ ...paused, time: Date.parse(end) }));
  expect(screen.getByText('pizzeria')).toBeTruthy();
});

test('on a low screen the filters come once they leave room for stores', async () => {
  await open();
  const layout = (y: number, height: number) => ({
    nativeEvent: { layout: { height, width: 360, x: 0, y } },
  });
  fireEvent(screen.getByLabelText('Città'), 'layout', layout(0, 570));
  expect(screen.queryByLabelText('Città')).toBeTruthy();
  fireEvent(screen.getByLabelText('Elenco'), 'layout', layout(390, 44));
  expect(screen.queryByLabelText('Città')).toBeNull();
  fireEvent.scroll(screen.getByLabelText('Elenco'), {
    nativeEvent: {
      contentOffset: { x: 0, y: 100 },
      contentSize: { height: 2000, width: 360 },
      layoutMeasurement: { height: 570, width: 360 },
    },
  });
  expect(screen.queryByLabelText('Città')).toBeTruthy();
});

test('the cards come in their order, and wait a second at most for the favourites', async () => {
  let answer = (_: unknown) => {};
  ask.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  await open({ actorId: 'giulia' });
  expect(shown()).toEqual([]);
  await act(async () => answer({ enabled: true, storeIds: ['Aurora'] }));
  expect(shown()).toEqual(['Aurora', 'Bella', 'Cielo']);
  screen.unmount();

  ask.mockReturnValueOnce(new Promise(() => {}));
  await open({ actorId: 'giulia' });
  await act(() => jest.advanceTimersByTimeAsync(1_000));
  expect(shown()).toEqual(['Bella', 'Cielo', 'Aurora']);
});

test('a star changes only with the answer, one at a time', async () => {
  ask.mockResolvedValueOnce({ enabled: true, storeIds: ['Aurora'] });
  await open({ actorId: 'giulia' });
  expect(shown()).toEqual(['Aurora', 'Bella', 'Cielo']);

  let answer = (_: unknown) => {};
  ask.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  const [first, second] = screen.getAllByLabelText('Aggiungi ai preferiti');
  fireEvent.press(second as never);
  fireEvent.press(first as never);
  expect(ask.mock.calls.map(([, , body]) => body).slice(1)).toEqual([
    { action: 'setFollow', storeId: 'Cielo', follow: true },
  ]);
  expect(screen.getAllByLabelText('Rimuovi dai preferiti')).toHaveLength(1);
  await act(async () => answer({ storeIds: ['Cielo', 'Aurora'] }));
  expect(shown()).toEqual(['Cielo', 'Aurora', 'Bella']);

  ask.mockRejectedValueOnce(new ShopRequestError('FOLLOW_LIMIT'));
  await press('Aggiungi ai preferiti');
  expect(showToast).toHaveBeenCalledWith('Hai raggiunto il massimo di 200 negozi preferiti.', 'long');
  expect(screen.getAllByLabelText('Rimuovi dai preferiti')).toHaveLength(2);
});

test('the nearest store comes first once the phone’s position is known', async () => {
  await open();
  jest.mocked(location.askForLocation).mockResolvedValueOnce({ granted: false, canAskAgain: false });
  await press('Usa la mia posizione');
  expect(screen.getByText(/^Posizione non concessa/)).toBeTruthy();

  jest.mocked(location.askForLocation).mockResolvedValue({ granted: true, canAskAgain: true });
  jest.mocked(location.currentPosition).mockResolvedValue({ latitude: 50.64, longitude: 5.57, accuracy: 9 });
  await press('Usa la mia posizione');
  expect(shown()).toEqual(['Cielo', 'Bella', 'Aurora']);
  expect(screen.getByText('bar · 0 m · Consegna')).toBeTruthy();
});

test('the 25th store waits to be asked for, after each change of the search', async () => {
  await open({ stores: Array.from({ length: 25 }, (_, i) => store(`Forno ${i}`)) });
  fireEvent.press(screen.getByText('Mostra altri (1)'));
  expect(screen.queryByText(/^Mostra altri/)).toBeNull();
  search('forno');
  expect(screen.getByText('Mostra altri (1)')).toBeTruthy();
});

test('the map has the stores found, or says why it is empty', async () => {
  const place = { latitude: 50.64, longitude: 5.57, imageUrl: null };
  const places = ['Aurora', 'Cielo', 'elsewhere'].map((id) => ({ ...place, id, name: id }));
  jest.mocked(readStorePlaces).mockResolvedValueOnce(places).mockResolvedValueOnce(null);
  await open({ initialCategory: 'bar' });
  await press('Mappa negozi');
  expect(screen.getByText('Negozi sulla mappa')).toBeTruthy();
  // By another list it would leave the place that somebody looks at.
  const onMap = () => screen.UNSAFE_getByType(NativeStoreMap).props.stores;
  const before = onMap();
  screen.rerender(directory({ initialCategory: 'bar', stores: [...stores] }));
  expect(onMap()).toBe(before);
  await press('Elenco');
  await press('Mappa negozi');
  const alert = within(screen.getByRole('alert'));
  expect(alert.getByText(/^Le posizioni dei negozi non sono disponibili/)).toBeTruthy();
});
