/*
 * Renders the two order cards with variants of one sample order and checks what a customer can
 * read and press. `order` replaces single fields of the sample, `openDetails` unfolds the card,
 * and `text` and `stateOf` look at the result. Most of what is checked stands in the details, so
 * those tests open them first.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { sampleOrder, sampleReceipt } from '#dev/testing/sampleOrder';
import type { ShopOrder } from '../service/shopOrder';
import { CustomerOrderCard, CustomerPastOrderCard } from './OrderCards';

// No test here presses the print button, so an empty module will do.
jest.mock('#/platform/printing', () => ({}));

const order = (fields: Partial<ShopOrder>) => ({ ...sampleOrder, ...fields });
/**
 * Gives null when nothing matches, so it serves for texts that must be absent too.
 */
const text = (expected: string | RegExp) => screen.queryByText(expected);
const openDetails = () => fireEvent.press(screen.getByRole('button', { name: 'Dettagli ordine 3F2A9C1E' }));
/**
 * Tells whether the button is disabled. It throws when there is no such button, so false means
 * that it is there and can be pressed.
 */
const stateOf = (name: string) => screen.getByRole('button', { name }).props.accessibilityState.disabled;

// The last value is whether the button is off: a payment under review blocks it even when nothing
// is running.
test.each<[Partial<ShopOrder>, boolean, string, boolean]>([
  [{ onlineState: 'pending' }, false, 'Paga ora', false],
  [{ onlineState: 'pending' }, true, 'Paga ora', true],
  [{ onlineState: 'review' }, false, 'Paga ora', true],
  [{ onlineState: 'failed' }, false, 'Riprova pagamento', false],
])('an order with %j can be paid', (fields, busy, label, isOff) => {
  render(<CustomerOrderCard busy={busy} onPayOnline={jest.fn()} order={order(fields)} />);
  expect(stateOf(label)).toBe(isOff);
  expect(text(/Non pagare di nuovo/) !== null).toBe(fields.onlineState === 'review');
});

test('the receipt is asked for once', () => {
  const card = (receiptEmailState: ShopOrder['receiptEmailState']) => (
    <CustomerOrderCard busy={false} onSendReceipt={jest.fn()} order={order({ receiptEmailState })} />
  );
  render(card('accepted'));
  openDetails();
  expect(stateOf('Ricevuta inviata')).toBe(true);
  screen.rerender(card('queued'));
  expect(stateOf('Verifica invio ricevuta')).toBe(false);
  // The card stays mounted through `rerender`, so its details are still open and need no second
  // press.
  screen.rerender(card(undefined));
  expect(stateOf('Invia ricevuta email')).toBe(false);
});

test('units are counted while an order is under way, and lines afterwards', () => {
  render(<CustomerOrderCard busy={false} order={order({ deliveryState: 'in_transit' })} />);
  expect(text('3 prodotti · #3F2A9C1E')).toBeTruthy();
  expect(text('In Arrivo')).toBeTruthy();
  expect(text('Il driver è in arrivo con il tuo ordine.')).toBeTruthy();
  // `screen` now stands for this second rendering. The sample has one line with three units, hence
  // 3 above and 1 here.
  render(<CustomerPastOrderCard busy={false} order={order({ status: 'completed' })} />);
  expect(text('1 prodotti · #3F2A9C1E')).toBeTruthy();
});

// The sample receipt gives 130 points. The share of 160 counts only if it went to the customer:
// 130 + 160 = 290.
test.each([
  [undefined, 130],
  [{ points: 160, customer: false }, 130],
  [{ points: 160, customer: true }, 290],
])('with the administration’s share %j the customer got %i points', (administrativeCredit, points) => {
  const pointsReceipt = { ...sampleReceipt, administrativeCredit };
  render(<CustomerPastOrderCard busy={false} order={order({ status: 'completed', pointsReceipt })} />);
  openDetails();
  expect(text(new RegExp(`^\\+.* \\(${points} NB\\)$`))).toBeTruthy();
  expect(text(/^−2,00.* \(200 NB\) usati$/)).toBeTruthy();
  expect(text(`Totale accreditato al cliente: ${points} NB`)).toBeTruthy();
});

// Both handlers are passed, so it is the status that keeps their buttons away.
test('a cancelled order can’t be had again, nor judged, and used no points', () => {
  render(
    <CustomerPastOrderCard
      busy={false}
      onReorder={jest.fn()}
      onReview={jest.fn()}
      order={order({ status: 'cancelled' })}
    />,
  );
  openDetails();
  expect(screen.queryByRole('button', { name: 'Stampa ordine' })).toBeTruthy();
  expect(text('Riordina')).toBeNull();
  expect(text('Recensione')).toBeNull();
  expect(text(/usati$/)).toBeNull();
});

test('dates that can’t be read leave the card standing', () => {
  const fields = { createdAt: 'x', pickupAt: 'x', cashPaidAt: 'x' };
  render(<CustomerPastOrderCard busy={false} order={order({ ...fields, pointsReceipt: sampleReceipt })} />);
  // The pickup time is formatted only in the details, so they have to be open.
  openDetails();
  expect(text('Pizzeria Vesuvio')).toBeTruthy();
});
