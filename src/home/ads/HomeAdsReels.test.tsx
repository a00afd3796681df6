import { act, screen } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { canPress, open, press, settled, write } from '#dev/testing/screen';
import { HomeAdsReels } from './HomeAdsReels';

/** The first campaign comes twice, one ad after the other. */
jest.mock('./ads', () => {
  const ads = jest.requireActual<typeof import('./ads')>('./ads');
  return {
    ...ads,
    async readHomeAds(...asked: Parameters<typeof ads.readHomeAds>) {
      const page = await ads.readHomeAds(...asked);
      return { ...page, ads: [page.ads[0], ...page.ads.slice(0, 2)] };
    },
  };
});

beforeEach(() => {
  AppState.currentState = 'active';
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

async function openAds() {
  const circuit = createCircuit();
  const opened = jest.fn();
  open((account) => <HomeAdsReels {...account} onOpenStore={opened} />, 'Giulia Ferrari', circuit);
  await settled();
  const sent = (type: string) =>
    circuit.requests.filter(({ text }) => text.includes(`"type":"${type}"`)).length;
  return { circuit, opened, sent };
}

test('each ad has its time, whatever is done with it, and each campaign counts once', async () => {
  const { sent } = await openAds();
  await pass(7_000);
  await press('Mi piace');
  expect(canPress('Togli mi piace')).toBe(true);
  await pass(1_100);
  screen.getByText('2 / 3');
  await pass(8_000);
  screen.getByText('3 / 3');
  await press('Commenti');
  await pass(30_000);
  screen.getByText('3 / 3');
  await press('Chiudi');
  await pass(7_900);
  screen.getByText('3 / 3');
  await pass(200);
  screen.getByText('1 / 3');
  expect(sent('impression')).toBe(2);
});

test('a comment that did not arrive stays written, and the sheet says so', async () => {
  const { circuit } = await openAds();
  await press('Commenti');
  await screen.findByText('Presa ieri, impasto leggerissimo.');
  await write('Scrivi un commento', '  ');
  expect(canPress('Invia commento')).toBe(false);
  await write('Scrivi un commento', 'Buona!');
  circuit.fail({ path: 'shop', action: 'adInteraction', kind: 'refused', status: 503 });
  await press('Invia commento');
  expect(screen.getAllByText('Operazione non riuscita. Riprova.')).not.toHaveLength(0);
  screen.getByDisplayValue('Buona!');
  await press('Invia commento');
  await screen.findByText('Buona!');
  expect(screen.queryByDisplayValue('Buona!')).toBeNull();
});

test('a comment of which only the answer was lost is not there to be sent again', async () => {
  const { circuit, sent } = await openAds();
  await press('Commenti');
  await screen.findByText('Presa ieri, impasto leggerissimo.');
  await write('Scrivi un commento', 'Buona!');
  circuit.fail({ path: 'shop', action: 'adInteraction', kind: 'lost' });
  await press('Invia commento');
  await screen.findByText('Buona!');
  expect(canPress('Invia commento')).toBe(false);
  expect(screen.queryByText('Operazione non riuscita. Riprova.')).toBeNull();
  expect(sent('comment')).toBe(1);
});

test('a comment that the list can’t show yet counts as posted', async () => {
  const { circuit, sent } = await openAds();
  await press('Commenti');
  await screen.findByText('Presa ieri, impasto leggerissimo.');
  await write('Scrivi un commento', 'Buona!');
  circuit.fail({ path: 'shop', action: 'adComments', kind: 'refused', status: 503 });
  await press('Invia commento');
  expect(screen.getAllByText(/^Commento pubblicato\./)).not.toHaveLength(0);
  expect(screen.queryByText('Commenti non disponibili.')).toBeNull();
  expect(sent('comment')).toBe(1);
  await press('Chiudi');
  expect(screen.queryByRole('alert')).toBeNull();
});

test('a campaign that does not interest leaves, and one that is gone says so', async () => {
  const { circuit } = await openAds();
  await pass(1_000);
  circuit.fail({ path: 'shop', action: 'adInteraction', kind: 'refused', status: 404, code: 'AD_NOT_FOUND' });
  await press('Non mi interessa');
  screen.getByText('Questa pubblicità non è più disponibile.');
  await press('Non mi interessa');
  screen.getByText('1 / 1');
});

test('without its ads it says so, and reads them again when asked', async () => {
  const circuit = createCircuit();
  circuit.fail({ path: 'shop', action: 'homeAds', kind: 'refused', status: 503, code: 'ADS_DOWN' });
  open((account) => <HomeAdsReels {...account} onOpenStore={() => {}} />, 'Giulia Ferrari', circuit);
  await screen.findByText('ADS_DOWN');
  await press('Riprova');
  screen.getByText('1 / 3');
});
