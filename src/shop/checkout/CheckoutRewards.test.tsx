import { fireEvent, render, screen } from '@testing-library/react-native';
import { type ComponentProps, useState } from 'react';
import { press } from '#dev/testing/screen';
import type { CheckoutQuote } from '../service/checkoutMoney';
import { CheckoutRewards } from './CheckoutRewards';
import { checkoutLimitReason, checkoutLimitText } from './checkoutLimit';

const quote: CheckoutQuote = {
  goodsMinor: 1200,
  deliveryMinor: 35,
  grossMinor: 1235,
  amountMinor: 1235,
  pointsSpent: 0,
  tipMinor: 0,
  availablePoints: '999',
  maximumPoints: 350,
  maximumTipMinor: 618,
  minimumSpendMinor: 0,
  maximumSpendBps: 2550,
};

type Given = Partial<ComponentProps<typeof CheckoutRewards>>;

/** Keeps what was chosen, as the cart does. */
function Cart({ value = { pointsSpent: 0, tipMinor: 0 }, onChange, ...given }: Given) {
  const [choice, setChoice] = useState(value);
  return (
    <CheckoutRewards
      error=""
      loading={false}
      locked={false}
      onRetry={jest.fn()}
      preview={quote}
      {...given}
      onChange={(next) => {
        onChange?.(next);
        setChoice(next);
      }}
      value={choice}
    />
  );
}

function open(given: Given = {}) {
  const onChange = jest.fn();
  render(<Cart {...given} onChange={onChange} />);
  return () => onChange.mock.lastCall?.[0];
}

test('points are typed up to what the shop allows, or chosen as a part of it', async () => {
  const chosen = open();
  screen.getByText('€9.99');
  const field = screen.getByLabelText('Nubix da usare');
  fireEvent.changeText(field, '1000');
  expect(field).toHaveDisplayValue('350');
  for (const refused of ['123456789', '-1', '1 0', '2.5']) fireEvent.changeText(field, refused);
  expect(chosen()).toEqual({ pointsSpent: 350, tipMinor: 0 });

  await press('25%');
  expect(chosen().pointsSpent).toBe(87);
  await press('75%');
  expect(chosen().pointsSpent).toBe(262);
  fireEvent.changeText(field, '');
  expect(chosen().pointsSpent).toBe(0);
});

test('a tip is a part of goods and delivery, or an amount in euros', async () => {
  const chosen = open();
  await press('10%');
  expect(chosen().tipMinor).toBe(124);
  await press('15%');
  expect(chosen().tipMinor).toBe(185);

  const field = screen.getByLabelText('Mancia personalizzata in euro');
  for (const [typed, amount] of [
    ['12,5', 1250],
    ['0,29', 29],
    [',', 29],
    ['123456', 29],
    ['1.234', 29],
    ['', 0],
  ] as const) {
    fireEvent.changeText(field, typed);
    expect([typed, chosen().tipMinor]).toEqual([typed, amount]);
  }
  fireEvent.changeText(field, '3');
  await press('Nessuna');
  expect(chosen().tipMinor).toBe(0);
  expect(field).toHaveDisplayValue('');
});

test('what the shop refuses can be taken back without a quote, but not while an order is sent', async () => {
  const value = { pointsSpent: 350, tipMinor: 900 };
  const chosen = open({ value, preview: undefined, error: 'I punti disponibili non bastano.' });
  expect(screen.queryByLabelText('Nubix da usare')).toBeNull();
  expect(screen.getByRole('button', { name: '10%' })).toBeDisabled();
  await press('Rimuovi');
  await press('Nessuna');
  expect(chosen()).toEqual({ pointsSpent: 0, tipMinor: 0 });

  screen.unmount();
  open({ value, preview: undefined, locked: true });
  expect(screen.getByRole('button', { name: 'Rimuovi' })).toBeDisabled();
  expect(screen.getByRole('button', { name: 'Nessuna' })).toBeDisabled();
});

test.each<[string, Partial<CheckoutQuote>]>([
  ['store', { goodsMinor: 2000, maximumSpendBps: 3000, availablePoints: '1000', maximumPoints: 600 }],
  ['store', { goodsMinor: 2000, maximumSpendBps: 3000, availablePoints: '600', maximumPoints: 600 }],
  ['wallet', { goodsMinor: 2000, maximumSpendBps: 3000, availablePoints: '500', maximumPoints: 500 }],
  [
    'total',
    {
      goodsMinor: 1000,
      maximumSpendBps: 10_000,
      availablePoints: '5000',
      maximumPoints: 999,
      grossMinor: 1000,
    },
  ],
  ['minimum', { goodsMinor: 1000, minimumSpendMinor: 1500, maximumPoints: 0 }],
  ['none', { availablePoints: '0', maximumPoints: 0 }],
])('what limits the points: %s', (reason, limits) => {
  expect(checkoutLimitReason({ ...quote, ...limits })).toBe(reason);
});

test('a store’s own limit is told in percent', () => {
  expect(checkoutLimitText('store', 2550)).toContain('al massimo il 25.5% dei prodotti');
});
