import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { sampleOrder, sampleReceipt } from '#dev/testing/sampleOrder';
import type { ShopOrder } from '../service/shopOrder';
import { MerchantOrderCard } from './MerchantOrderCard';

jest.mock('#/platform/printing', () => ({}));

const onTransition = jest.fn();
const onCollect = jest.fn();
const onCollectPos = jest.fn();
const onCancel = jest.fn();

function card(fields: Partial<ShopOrder>, more = {}) {
  const actions = { onTransition, onCollect, onCollectPos, onCancel };
  return <MerchantOrderCard busy={false} order={{ ...sampleOrder, ...fields }} {...actions} {...more} />;
}

const show = (fields: Partial<ShopOrder>, more = {}) => void render(card(fields, more));

const button = (name: string) => screen.queryByRole('button', { name });
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const aMoment = () => act(() => jest.advanceTimersByTime(1000));

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
});
afterEach(() => jest.useRealTimers());

test.each([
  ['received', 'Conferma', 'accepted', true],
  ['accepted', 'In Preparazione', 'preparing', false],
  ['preparing', 'Pronto', 'ready', false],
])('an order that is %s goes on with "%s"', (status, label, next, canRefuse) => {
  show({ status });
  press(label);
  expect(onTransition).toHaveBeenCalledWith(next);
  expect(button('Rifiuta') !== null).toBe(canRefuse);
});

test('a second tap doesn’t take an order two stages on', () => {
  show({ status: 'received' });
  press('Conferma');
  screen.rerender(card({ status: 'accepted' }));
  press('In Preparazione');
  expect(onTransition).toHaveBeenCalledTimes(1);
  aMoment();
  press('In Preparazione');
  expect(onTransition).toHaveBeenLastCalledWith('preparing');
});

test('whoever pays at the counter is asked how, before the order is handed over', () => {
  show({});
  expect(screen.getByRole('alert')).toHaveTextContent(/^Incasso non ancora registrato/);
  expect(button('💵 Pagato in contanti')).toBeNull();
  press('Ritirato dal Cliente');
  expect(onTransition).not.toHaveBeenCalled();
  expect(screen.getByText('Il cliente è al banco: come ha pagato?')).toBeTruthy();
  expect(screen.queryByRole('alert')).toBeNull();
  expect(button('Ritirato dal Cliente')).toBeNull();
  press('💵 Pagato in contanti');
  expect(onCollect).not.toHaveBeenCalled();
  aMoment();
  press('💳 Pagato con carta');
  press('💵 Pagato in contanti');
  expect([onCollectPos, onCollect].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
});

test.each<[string, Partial<ShopOrder>]>([
  ['was paid online', { paymentPreference: 'online' }],
  ['is settled', { cashState: 'completed', pointsReceipt: sampleReceipt }],
])('an order that %s is handed over at once', (_, fields) => {
  show(fields);
  expect(screen.queryByRole('alert')).toBeNull();
  press('Ritirato dal Cliente');
  expect(onTransition).toHaveBeenCalledWith('completed');
});

test('money without points offers only the points', () => {
  show({ cashState: 'paid' });
  expect(screen.getByText('Incasso registrato · punti da assegnare')).toBeTruthy();
  expect(button('💳 Pagato con carta')).toBeNull();
  press('Riprendi assegnazione punti');
  expect(onCollect).toHaveBeenCalled();
});

test.each<[Partial<ShopOrder>, string[]]>([
  [{}, []],
  [
    { earningsPreview: { cashbackPoints: 50, merchantIssued: 250, bonusPoints: 50 } as never },
    [
      'NB previsti · erogazione configurata su 10,00 €',
      '2,50 € · 250 NB',
      '• Cliente: 0,50 € (50 NB · 20%)',
      '• Network e amministrazione: 2,00 € (200 NB · 80%)',
      'Bonus aggiuntivi al cliente: 50 NB',
    ],
  ],
  [
    { cashState: 'completed', pointsReceipt: { ...sampleReceipt, customerBonus: undefined } },
    [
      'NB accreditati',
      '5,00 € · 500 NB',
      '• Cliente: 1,00 € (100 NB · 20%)',
      '• Network e amministrazione: 4,00 € (400 NB · 80%)',
    ],
  ],
])('tells the points of an order, case %#', (fields, expected) => {
  show({ status: 'accepted', ...fields });
  const shown = screen
    .getAllByText(/NB (previsti|accreditati|·)|€ · \d+ NB|^Bonus aggiuntivi|^Sconto/)
    .map(({ props }) => [props.children].flat().join('').replace(/\s/g, ' '));
  expect(shown.filter((line) => !/^(Sconto|Livello|Scorta)/.test(line))).toEqual(expected);
});

test('while an operation runs only printing can be pressed', () => {
  show({ status: 'received' }, { busy: true, note: { tone: 'error', text: 'Attendi' } });
  const off = screen.getAllByRole('button').filter(({ props }) => props.accessibilityState?.disabled);
  expect(off.map(({ props }) => props.accessibilityLabel)).toEqual(['Conferma', 'Rifiuta']);
  expect(screen.getByRole('alert')).toHaveTextContent('Attendi');
});
