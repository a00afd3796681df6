import { also, type Checked, matching, object, onlyFields, whole } from '#/core/checks/check';

/** More than any cart, order or collection may come to, in cents. */
export const largestAmount = 5_000_000;

const count = whole(0);

/** The money of an order, frozen when it was sent. Points pay only the goods. */
const checkoutFields = {
  goodsMinor: whole(1),
  deliveryMinor: count,
  grossMinor: whole(0, largestAmount),
  amountMinor: whole(1),
  pointsSpent: count,
  tipMinor: count,
};

export type Checkout = Checked<typeof checkoutRecord>;
const checkoutRecord = object(checkoutFields);

/** The sums hold, and the points and the tip stay within what an order allows. */
export const checkout = also(
  checkoutRecord,
  ({ goodsMinor, deliveryMinor, grossMinor, amountMinor, pointsSpent, tipMinor }) =>
    grossMinor === goodsMinor + deliveryMinor + tipMinor &&
    amountMinor === grossMinor - pointsSpent &&
    pointsSpent <= goodsMinor &&
    tipMinor <= largestTip(goodsMinor, deliveryMinor),
);

/** Half of the order, rounded up to the cent. */
export function largestTip(goodsMinor: number, deliveryMinor: number): number {
  return Math.floor((goodsMinor + deliveryMinor + 1) / 2);
}

export function frozenCheckout(value: unknown): Checkout | null {
  if (value === null || value === undefined) return null;
  if (!checkout(value)) throw new Error('INVALID_CHECKOUT');
  return onlyFields(checkoutFields, value);
}

const checkoutQuote = object({
  ...checkoutFields,
  availablePoints: matching(/^\d+$/),
  maximumPoints: count,
  maximumTipMinor: count,
  minimumSpendMinor: count,
  maximumSpendBps: whole(0, 10_000),
});

/** The money of a quote, with the limits of what the customer may choose. */
export type CheckoutQuote = Checked<typeof checkoutQuote>;

export function validCheckout(value: unknown): value is CheckoutQuote {
  return (
    checkoutQuote(value) &&
    checkout(value) &&
    BigInt(value.maximumPoints) <= BigInt(value.availablePoints) &&
    value.pointsSpent <= value.maximumPoints &&
    value.tipMinor <= value.maximumTipMinor
  );
}
