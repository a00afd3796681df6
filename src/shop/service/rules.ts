import { type Checked, exactObject, object, whole } from '#/core/checks/check';
import { type CheckoutQuote, largestAmount, largestTip } from './checkoutMoney';
import { issuedPerCashback, type PointsAllocation } from './orderPoints';

/*
 * How the service reckons an order's money and points. The app itself calls only `checkoutRequest`: whoever changes the
 * rest changes nothing that anybody pays or earns.
 */

/** The shares of the customer's upline, from the first level to the fifth. */
export const COMMISSION_RATES = [0.06, 0.05, 0.03, 0.02, 0.04];
/** The customer's part of the points that a store issues. */
export const CUSTOMER_SHARE = 0.2;
/** The part of the points spent as discount that the store gets back; the rest is destroyed. */
export const MERCHANT_RECOVERY_SHARE = 0.65;

const amount = whole(0, largestAmount);
const choice = exactObject({ pointsSpent: amount, tipMinor: amount });

/** What the customer chose to spend and to give. */
export type CheckoutRequest = Checked<typeof choice>;

const cashPolicy = object({
  issuanceRateBps: whole(0, 10_000),
  minimumSpendMinor: amount,
  maximumSpendBps: whole(0, 10_000),
  multiplierBps: whole(10_000, 1_000_000),
});

/** What a store gives points for, and takes them for. */
export type CashPolicy = Checked<typeof cashPolicy>;

export type CollectionQuote = {
  grossMinor: number;
  pointsSpent: number;
  amountMinor: number;
  currency: 'EUR';
  cashbackPoints: number;
  merchantIssued: number;
  merchantRecovered: number;
  burned: number;
  /** The points that the store must hold to make this collection. */
  requiredStock: number;
};

export type Compensation = {
  totalMerchantPoints: number;
  customerCashbackPoints: number;
  networkPoolPoints: number;
  allocations: (PointsAllocation & { recipientId: string | null })[];
  adminPoolPoints: number;
};

/** So many parts of the whole, rounded half up; exact for every safe integer. */
function share(value: number, parts: number, whole: number): number {
  return Number((BigInt(value) * BigInt(parts) + BigInt(whole) / 2n) / BigInt(whole));
}

const bps = 10_000;

/** The largest part of the goods that points may pay. */
const spendLimit = (goodsMinor: number, { maximumSpendBps }: CashPolicy) =>
  Math.floor((goodsMinor * maximumSpendBps) / bps);

export function checkoutRequest(value: unknown): CheckoutRequest | null {
  if (value === undefined) return null;
  if (!choice(value)) throw new Error('INVALID_CHECKOUT');
  return { pointsSpent: value.pointsSpent, tipMinor: value.tipMinor };
}

/** What a cart costs, and how far points and tip may go. Without a choice: no points, no tip. */
export function checkoutPreview(
  goodsMinor: number,
  deliveryMinor: number,
  request: CheckoutRequest | undefined,
  policy: CashPolicy,
  availablePoints: bigint,
): CheckoutQuote {
  const { pointsSpent, tipMinor } = checkoutRequest(request) ?? { pointsSpent: 0, tipMinor: 0 };
  if (!amount(deliveryMinor)) throw new Error('INVALID_CHECKOUT');
  const maximumTipMinor = largestTip(goodsMinor, deliveryMinor);
  if (tipMinor > maximumTipMinor) throw new Error('TIP_LIMIT');
  cashQuote(goodsMinor, pointsSpent, policy);

  const grossMinor = goodsMinor + deliveryMinor + tipMinor;
  const amountMinor = grossMinor - pointsSpent;
  if (grossMinor > largestAmount || amountMinor <= 0) throw new Error('INVALID_CHECKOUT');
  const available = availablePoints > 0n ? availablePoints : 0n;
  if (pointsSpent > available) throw new Error('INSUFFICIENT_WALLET');

  const { minimumSpendMinor, maximumSpendBps } = policy;
  const spendCap = goodsMinor < minimumSpendMinor ? 0 : spendLimit(goodsMinor, policy);
  const payable = Math.min(spendCap, grossMinor - 1);
  return {
    pointsSpent,
    tipMinor,
    goodsMinor,
    deliveryMinor,
    grossMinor,
    amountMinor,
    availablePoints: String(available),
    maximumPoints: available < payable ? Number(available) : payable,
    maximumTipMinor,
    minimumSpendMinor,
    maximumSpendBps,
  };
}

/** What a collection at the store takes and gives. */
export function cashQuote(grossMinor: number, pointsSpent: number, policy: CashPolicy): CollectionQuote {
  const isSound =
    amount(grossMinor) &&
    grossMinor > 0 &&
    amount(pointsSpent) &&
    pointsSpent <= grossMinor &&
    cashPolicy(policy);
  if (!isSound) throw new Error('INVALID_CASH_QUOTE');
  if (pointsSpent > 0 && grossMinor < policy.minimumSpendMinor) throw new Error('MINIMUM_SPEND_NOT_MET');
  if (pointsSpent > spendLimit(grossMinor, policy)) throw new Error('POINT_SPEND_LIMIT');

  const amountMinor = grossMinor - pointsSpent;
  const issued = share(amountMinor, policy.issuanceRateBps, bps);
  const cashbackPoints = share(share(issued, 1, issuedPerCashback), policy.multiplierBps, bps);
  const merchantIssued = cashbackPoints * issuedPerCashback;
  const { recovered, burned } = calculateMerchantRecovery(pointsSpent);
  return {
    grossMinor,
    pointsSpent,
    amountMinor,
    currency: 'EUR',
    cashbackPoints,
    merchantIssued,
    merchantRecovered: recovered,
    burned,
    requiredStock: Math.max(0, merchantIssued - recovered),
  };
}

export function calculateMerchantRecovery(pointsSpent: number): { recovered: number; burned: number } {
  if (!whole(0)(pointsSpent)) throw new Error('Invalid spent points');
  const recovered = share(pointsSpent, MERCHANT_RECOVERY_SHARE * 100, 100);
  return { recovered, burned: pointsSpent - recovered };
}

/** The member who stands above the customer at one level. */
type PhysicalParent = { id: string; active: boolean };

type Collection = {
  customerCashbackPoints: number;
  customerId: string;
  /** From the first level up. */
  physicalParents: (PhysicalParent | null | undefined)[];
};

/** Splits the points of a collection between the customer, the upline and the administration. */
export function calculateCompensation(collection: Collection): Compensation {
  const { customerId, physicalParents } = collection;
  const customerCashbackPoints = wholeCashback(collection.customerCashbackPoints);
  const totalMerchantPoints = customerCashbackPoints * issuedPerCashback;
  const networkPoolPoints = totalMerchantPoints - customerCashbackPoints;
  const allocations = COMMISSION_RATES.map((rate, i) => ({
    level: i + 1,
    points: share(networkPoolPoints, Math.round(rate * 100), 20),
    ...destinationOf(physicalParents[i], customerId),
  }));
  const adminPoolPoints = allocations
    .filter(({ destination }) => destination === 'admin_pool')
    .reduce((total, { points }) => total + points, 0);
  return { totalMerchantPoints, customerCashbackPoints, networkPoolPoints, allocations, adminPoolPoints };
}

function wholeCashback(points: number): number {
  if (!Number.isFinite(points) || points < 0) throw new Error('Invalid cashback');
  const rounded = Math.round(points);
  if (rounded > Math.floor(Number.MAX_SAFE_INTEGER / issuedPerCashback)) {
    throw new Error('Cashback outside supported range');
  }
  return rounded;
}

function destinationOf(parent: PhysicalParent | null | undefined, customerId: string) {
  const recipientId = parent?.id ?? null;
  if (!parent) return { destination: 'admin_pool', reason: 'missing_parent', recipientId } as const;
  if (parent.id === customerId) {
    return { destination: 'admin_pool', reason: 'self_commission', recipientId } as const;
  }
  if (parent.active) return { destination: 'member', reason: 'active_parent', recipientId } as const;
  return { destination: 'admin_pool', reason: 'inactive_parent', recipientId } as const;
}
