/*
 * Exercises the delivery half of checkout with only `shopRequest` mocked, so the quote check, the
 * request's arguments and the component run for real. The `Cart` harness owns the choice as state
 * and copies it to a module variable at every render, which lets a test read what the component
 * last sent through `onChange`. A test sets the reply with `replies`, types and presses on the
 * screen, then compares the choice.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { ShopRequestError, shopRequest } from '#/core/requests/shopRequest';
import { changed, mutations } from '#dev/testing/mutations';
import { press } from '#dev/testing/screen';
import { type DeliveryChoice, deliveryQuote, deliveryTerms, emptyChoice } from '../service/delivery';
import { referenceStores } from '../service/reference/stores';
import { DeliveryCheckout } from './DeliveryCheckout';

jest.mock('#/core/requests/shopRequest', () => ({
  ...jest.requireActual('#/core/requests/shopRequest'),
  shopRequest: jest.fn(),
}));

const ask = jest.mocked(shopRequest);
const quote = { id: 'q1', feeMinor: 350, minimumMinor: 1_250, expiresAt: '2026-07-03T19:00:00Z' };
/**
 * The terms test pins this store at the same figures as `quote`: a minimum of 1250 and a fee of
 * 350 cents.
 */
const cafe = referenceStores[2]?.id ?? '';

/**
 * A quote takes two requests: 'context' names the actor, then the real action gets `last()`. As
 * `last` runs inside an async function, one that throws becomes a rejected request.
 */
const replies = (last: () => unknown) =>
  ask.mockImplementation(async (_origin, _token, { action }) =>
    action === 'context' ? { actorId: 'giulia' } : last(),
  );

// A fee has to be a whole number of cents, not below zero, and the end has to be a readable date;
// the minimum may be missing.
test.each([
  ['a negative fee', { feeMinor: -1 }, false],
  ['a broken fee', { feeMinor: 1.5 }, false],
  ['an end that is no date', { expiresAt: 'soon' }, false],
  ['no minimum', { minimumMinor: undefined }, true],
])('a quote with %s', (_, fields, isAccepted) => {
  expect(deliveryQuote(changed(quote, fields))).toBe(isAccepted);
});

test('never throws on a broken quote', () => {
  // There is no expectation here: the verdicts are ignored, and only a call that throws fails the
  // test.
  for (const reply of mutations(quote)) deliveryQuote(reply);
});

test('announces the terms to the cent, and no delivery for a store that it does not know', () => {
  expect(deliveryTerms(cafe)).toEqual({ isOffered: true, minimumMinor: 1_250, feeMinor: 350 });
  expect(deliveryTerms('elsewhere')).toEqual({ isOffered: false, minimumMinor: 0, feeMinor: 0 });
});

let choice: DeliveryChoice;

function Cart({
  start = emptyChoice,
  ...props
}: {
  start?: DeliveryChoice;
  paused?: boolean;
  storeId?: string;
}) {
  // `start` seeds the state once; later choices come from the component alone.
  const [value, setValue] = useState(start);
  choice = value;
  return (
    <DeliveryCheckout
      getToken={async () => 'token'}
      locked={false}
      onChange={setValue}
      origin="https://circuit.zefo.test"
      paused={false}
      storeId={cafe}
      value={value}
      {...props}
    />
  );
}

test('asks for the fee of an address, and forgets it with the next letter', async () => {
  replies(() => quote);
  render(<Cart />);
  await press('Consegna');
  fireEvent.changeText(screen.getByLabelText('Via e numero civico'), 'Rue Neuve 1');
  await press('Verifica indirizzo e costo');
  const address = { ...emptyChoice.address, street: 'Rue Neuve 1' };
  // Dropping origin and token leaves the body and the actor id that the context reply gave.
  expect(ask.mock.lastCall?.slice(2)).toEqual([
    { action: 'deliveryQuote', storeId: cafe, address },
    'giulia',
  ]);
  expect(choice).toEqual({ fulfilment: 'delivery', address, quote });
  expect(screen.getByText(/^Consegna: 3,50/)).toBeTruthy();

  fireEvent.changeText(screen.getByLabelText('Via e numero civico'), 'Rue Neuve 12');
  // One more letter makes another address, so the old fee may not stand beside it.
  expect(choice.quote).toBeUndefined();
  await press('Verifica indirizzo e costo');
  await press('Asporto');
  // Takeaway keeps the typed address, ready for a change of mind, but not the quote.
  expect(choice).toEqual({ fulfilment: 'takeaway', address: { ...address, street: 'Rue Neuve 12' } });
});

test('a phone that fills in several fields at once fills them all', async () => {
  render(<Cart start={{ ...emptyChoice, fulfilment: 'delivery' }} />);
  // One `act` around both events holds back the drawing, so the second handler still sees the
  // props from before the first.
  act(() => {
    fireEvent.changeText(screen.getByLabelText('Via e numero civico'), 'Rue Neuve 1');
    fireEvent.changeText(screen.getByLabelText('Telefono'), '+32 470 41 28 16');
  });
  expect(choice.address).toMatchObject({ street: 'Rue Neuve 1', phone: '+32 470 41 28 16' });
});

test('a refusal leaves the choice as it was, and says why until the address is another', async () => {
  const start: DeliveryChoice = { ...emptyChoice, fulfilment: 'delivery', quote };
  replies(() => {
    throw new ShopRequestError('OUTSIDE_DELIVERY_AREA');
  });
  render(<Cart start={start} />);
  await press('Ricalcola consegna');
  expect(screen.getByText('L’indirizzo è fuori dalla zona di consegna del negozio.')).toBeTruthy();
  // `toBe` compares identity, so even an equal copy sent through `onChange` would fail.
  expect(choice).toBe(start);
  // This request succeeds but its fee is invalid, which has to end like a failure and leave the
  // earlier quote in place.
  replies(() => ({ ...quote, feeMinor: -1 }));
  await press('Ricalcola consegna');
  expect(screen.getByText(/^Il servizio non ha risposto in tempo/)).toBeTruthy();
  expect(choice).toBe(start);
  fireEvent.changeText(screen.getByLabelText('Via e numero civico'), 'Rue Neuve 1');
  expect(screen.queryByText(/^Il servizio non ha risposto in tempo/)).toBeNull();
});

test.each([{ paused: true }, { storeId: 'elsewhere' }])(
  'with %j there is only the way back from a delivery',
  async (props) => {
    render(<Cart start={{ ...emptyChoice, fulfilment: 'delivery' }} {...props} />);
    // The form stays although its button is disabled, because it follows the choice and not what
    // the store offers.
    expect(screen.getByRole('button', { name: 'Consegna' })).toBeDisabled();
    expect(screen.getByText('Dove consegniamo?')).toBeTruthy();
    await press('Asporto');
    expect(choice.fulfilment).toBe('takeaway');
  },
);
