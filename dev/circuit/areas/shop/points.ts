import type { CheckoutQuote } from '#/shop/service/checkoutMoney';
import { need } from '../../machine/refusal';
import { portion } from '../../town/commissions';

/** What a store gives points for, and takes them for; the "bps" are hundredths of a percent. */
export type PointsPolicy = { issuanceBps: number; minimumSpendMinor: number; maximumSpendBps: number };

export type CheckoutChoice = { pointsSpent: number; tipMinor: number };

const most = 5_000_000;

/** The store issues by its rate, and a fifth of that is the customer's. */
export function cashbackOn(amountMinor: number, { issuanceBps }: PointsPolicy): number {
  return portion(portion(amountMinor, issuanceBps, 10_000), 1, 5);
}

/** The spent points that return to the store; the others are destroyed. */
export function recovered(pointsSpent: number): number {
  return portion(pointsSpent, 65, 100);
}

/** What the customer pays and may still choose, or the first limit that the choice breaks. */
export function checkoutOf(
  goodsMinor: number,
  deliveryMinor: number,
  choice: CheckoutChoice,
  { minimumSpendMinor, maximumSpendBps }: PointsPolicy,
  available: number,
): CheckoutQuote {
  const { pointsSpent, tipMinor } = choice;
  const sound = [pointsSpent, tipMinor].every((value) => Number.isInteger(value) && value >= 0);
  need(sound && pointsSpent <= most, 'INVALID_CHECKOUT');
  const maximumTipMinor = Math.floor((goodsMinor + deliveryMinor + 1) / 2);
  need(tipMinor <= maximumTipMinor, 'TIP_LIMIT');

  const spendable = goodsMinor < minimumSpendMinor ? 0 : Math.floor((goodsMinor * maximumSpendBps) / 10_000);
  need(pointsSpent === 0 || goodsMinor >= minimumSpendMinor, 'MINIMUM_SPEND_NOT_MET');
  need(pointsSpent <= spendable, 'POINT_SPEND_LIMIT');
  const grossMinor = goodsMinor + deliveryMinor + tipMinor;
  const amountMinor = grossMinor - pointsSpent;
  need(grossMinor <= most && amountMinor > 0, 'INVALID_CHECKOUT');
  need(pointsSpent <= available, 'INSUFFICIENT_WALLET');
  return {
    goodsMinor,
    deliveryMinor,
    tipMinor,
    grossMinor,
    pointsSpent,
    amountMinor,
    availablePoints: String(available),
    maximumPoints: Math.min(spendable, available, grossMinor - 1),
    maximumTipMinor,
    minimumSpendMinor,
    maximumSpendBps,
  };
}
