import { fireEvent, render, screen } from '@testing-library/react-native';
import { sampleOrder, sampleReceipt } from '#dev/testing/sampleOrder';
import type { ShopOrder } from '../service/shopOrder';
import { MerchantOrderHistory } from './MerchantOrderHistory';

jest.mock('#/platform/printing', () => ({}));

const onCollect = jest.fn();
const onPeriod = jest.fn();

function show(fields?: Partial<ShopOrder>, more = {}) {
  const orders = fields ? [{ ...sampleOrder, status: 'completed', ...fields }] : [];
  const counts = { count: 7, reviewCount: 0, period: 'today' as const };
  const actions = { busy: false, canCollectPos: true, onCollect, onPeriod };
  render(<MerchantOrderHistory {...counts} {...actions} orders={orders} {...more} />);
}

const labels = () =>
  screen
    .getAllByRole('button')
    .map(({ props }) => props.accessibilityLabel as string)
    .filter((label) => !/^(Storico PV|Dettagli)/.test(label));
const open = () => fireEvent.press(screen.getByRole('button', { name: /^Dettagli ordine completato/ }));

const byCard = { collectionMethod: 'pos' } as const;

test.each<[string, Partial<ShopOrder>, string[]]>([
  ['never paid', {}, ['💵 Pagato in contanti', '💳 Pagato con carta']],
  ['never paid, and delivered', { fulfilment: 'delivery' }, ['💵 Pagato in contanti']],
  ['without its points', { cashState: 'paid', ...byCard }, ['Riprendi assegnazione punti']],
  ['settled', { cashState: 'completed', pointsReceipt: sampleReceipt }, []],
  ['to be paid online', { paymentPreference: 'online' }, []],
  ['cancelled', { status: 'cancelled' }, []],
])('an order %s offers %j', (_, fields, offered) => {
  show(fields);
  expect(labels()).toEqual(offered);
});

test('an order says by ear whose it is, and how much', () => {
  show({});
  const value = { text: /^✓ CONSEGNATO, Giulia Ferrari, .*11,00\s€$/ };
  expect(screen.getByRole('button', { name: /^Dettagli ordine completato/, value })).toBeTruthy();
});

test('points are resumed with the method of the payment', () => {
  show({ cashState: 'paid', ...byCard });
  fireEvent.press(screen.getByText('Riprendi assegnazione punti'));
  expect(onCollect).toHaveBeenCalledWith(expect.objectContaining(byCard), 'pos');
});

test('an online payment is looked after in the details', () => {
  show({ paymentPreference: 'online' }, { onPayOnline: jest.fn() });
  open();
  expect(labels()).toEqual(['Apri pagamento online', 'Verifica pagamento online', 'Stampa']);
  fireEvent.press(screen.getByText('Verifica pagamento online'));
  expect(onCollect).toHaveBeenLastCalledWith(expect.anything(), 'cash');
});

test('an empty period says so, under the count of all', () => {
  show();
  expect(screen.getByText('7')).toBeTruthy();
  expect(screen.getByText('Nessun ordine in questo periodo.')).toBeTruthy();
  expect(screen.queryByText(/DA VERIFICARE$/)).toBeNull();
  fireEvent.press(screen.getByRole('button', { name: 'Storico PV: Mese' }));
  expect(onPeriod).toHaveBeenCalledWith('month');
});
