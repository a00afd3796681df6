import type { CheckoutQuote, PointsAllocation } from '#/shop/service/shopRecords';
import { need } from '../../machine/refusal';

/** What a store gives points for, and takes them for; the "bps" are hundredths of a percent. */
export type PointsPolicy = { issuanceBps: number; minimumSpendMinor: number; maximumSpendBps: number };

export type CheckoutChoice = { pointsSpent: number; tipMinor: number };

const most = 5_000_000;

/** `value` × `parts` ÷ `whole`, rounded half up without a fraction on the way. */
function portion(value: number, parts: number, whole: number): number {
  return Number((2n * BigInt(value) * BigInt(parts) + BigInt(whole)) / (2n * BigInt(whole)));
}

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

/** Twentieths of the network's points, from the first level above the customer to the fifth. */
const levelParts = [6, 5, 3, 2, 4];

export type Sponsor = { id: string; active: boolean };

/** Who gets the network's points of a cashback: four for each of the customer's. */
export function allocate(cashback: number, customerId: string, sponsors: Sponsor[]): PointsAllocation[] {
  return levelParts.map((parts, place) => {
    const share = { level: place + 1, points: portion(cashback * 4, parts, 20) };
    const sponsor = sponsors[place];
    if (!sponsor) return { ...share, destination: 'admin_pool', reason: 'missing_parent' };
    if (sponsor.id === customerId) return { ...share, destination: 'admin_pool', reason: 'self_commission' };
    return sponsor.active
      ? { ...share, destination: 'member', reason: 'active_parent' }
      : { ...share, destination: 'admin_pool', reason: 'inactive_parent' };
  });
}
