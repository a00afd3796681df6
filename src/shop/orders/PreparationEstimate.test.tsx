/*
 * Checks the estimate in two parts: which replies the validator accepts for a cart and for an
 * order, and what the component shows as time passes. The request is mocked and the clock is fake,
 * so the settling wait and the half-minute repeat are stepped through exactly.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { shopRequest } from '#/core/requests/shopRequest';
import { changed, failuresOnMutations } from '#dev/testing/mutations';
import { preparationEstimate } from './estimate';
import { PreparationEstimate } from './PreparationEstimate';

jest.mock('#/core/requests/shopRequest', () => ({ shopRequest: jest.fn() }));

const ask = jest.mocked(shopRequest);
/**
 * A valid reply for a cart; an order's reply adds its id and the minutes left. The table below
 * changes one or two fields at a time.
 */
const cart = {
  storeId: 's',
  asOf: '2026-07-03T17:00:00Z',
  state: 'ready',
  minimumMinutes: 15,
  maximumMinutes: 25,
  queueLength: 1,
  sampleSize: 6,
  averagePreparationMinutes: 14.5,
  rushHour: true,
  confidence: 'high',
};
const order = { ...cart, orderId: 'o', remainingMinutes: 7 };

// Each row gives the changed fields, then whether a cart and an order accept them. A maximum of 14
// falls below the minimum of 15, and a pickup equal to asOf is refused while one an hour later
// passes for an order.
test.each<[object, boolean, boolean]>([
  [{}, true, true],
  [{ minimumMinutes: 9 }, false, false],
  [{ maximumMinutes: 14 }, false, false],
  [{ averagePreparationMinutes: 120 }, false, false],
  [{ confidence: 'medium' }, false, false],
  [{ sampleSize: 5 }, false, false],
  [{ orderId: 'another' }, false, false],
  [{ remainingMinutes: undefined }, true, false],
  [{ state: 'not_applicable' }, false, true],
  [{ state: 'scheduled', pickupAt: '2026-07-03T18:00:00Z' }, false, true],
  [{ state: 'scheduled', pickupAt: '2026-07-03T17:00:00Z' }, false, false],
])('%j is an estimate of a cart: %s, of an order: %s', (fields, ofCart, ofOrder) => {
  const accepts = (reply: object, orderId?: string) => {
    try {
      preparationEstimate(changed(reply, fields as Record<string, unknown>), 's', orderId);
      return true;
    } catch {
      return false;
    }
  };
  expect([accepts(cart), accepts(order, 'o')]).toEqual([ofCart, ofOrder]);
});

test('a broken estimate fails with its own error', () => {
  expect(failuresOnMutations(order, (reply) => preparationEstimate(reply, 's', 'o'))).toEqual([
    'Error: INVALID_PREPARATION_ESTIMATE',
  ]);
});

const about = { actorId: 'a', getToken: async () => '', origin: 'https://zefo.test', storeId: 's' };
/**
 * Advancing inside act lets the promises and the state updates they cause settle before the next
 * assertion.
 */
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
});
afterEach(() => jest.useRealTimers());

test('quick changes of a cart are one question, asked again every half minute', async () => {
  ask.mockResolvedValue(cart);
  render(<PreparationEstimate {...about} itemCount={1} />);
  // The cart changes after 100 ms, so the wait of 150 ms starts over: nothing is asked at 200 ms,
  // and one request with the latest count goes out at 250.
  await pass(100);
  screen.rerender(<PreparationEstimate {...about} itemCount={2} />);
  await pass(100);
  expect(ask).not.toHaveBeenCalled();
  await pass(50);
  expect(ask.mock.calls.map(([, , body]) => body.itemCount)).toEqual([2]);
  expect(screen.getByText('Tempo stimato: 15–25 min')).toBeTruthy();
  expect(screen.getByText('1 ordine in coda')).toBeTruthy();

  // Fails the next request only; later ones fall back to the reply set above, so the retry
  // succeeds.
  ask.mockRejectedValueOnce(new Error('RESULT_UNKNOWN'));
  await pass(30_000);
  expect(screen.getByText('Stima temporaneamente non disponibile')).toBeTruthy();
  fireEvent.press(screen.getByText('Riprova'));
  expect(screen.getByText('Calcolo tempo…')).toBeTruthy();
  await pass(150);
  expect(screen.getByText('1 ordine in coda')).toBeTruthy();

  screen.rerender(<PreparationEstimate {...about} enabled={false} itemCount={2} />);
  // Forgets the earlier calls but keeps the reply, so a request made while disabled would be
  // counted.
  ask.mockClear();
  await pass(60_000);
  expect(screen.toJSON()).toBeNull();
  expect(ask).not.toHaveBeenCalled();
});

// Zero minutes is an answer, not a missing value, and has its own words.
test.each([
  [7, '~7 min'],
  [0, 'Quasi pronto'],
])('an order with %i minutes left says "%s"', async (remainingMinutes, text) => {
  ask.mockResolvedValue({ ...order, remainingMinutes });
  render(<PreparationEstimate {...about} compact orderId="o" />);
  await pass(150);
  expect(screen.getByText(text)).toBeTruthy();
});
