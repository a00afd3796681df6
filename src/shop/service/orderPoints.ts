import {
  also,
  type Checked,
  flag,
  list,
  matching,
  nullable,
  object,
  oneOf,
  onlyFields,
  optional,
  text,
  whole,
} from '#/core/checks/check';
import { largestAmount } from './checkoutMoney';

const count = whole(0);
const points = whole(0, Math.floor(Number.MAX_SAFE_INTEGER / 10));

const cartProgress = object({
  source: oneOf('campaign', 'personal', 'store'),
  baseMinor: count,
  targetMinor: whole(0, largestAmount),
  goodsMinor: whole(0, largestAmount),
  remainingMinor: count,
  progressBps: count,
  reached: flag,
  bonusPoints: count,
  targetBonusPoints: count,
  campaignName: nullable(text(100)),
});

/** How far a cart is from doubling its points. */
export type CartProgressRecord = Checked<typeof cartProgress>;

export function validCartProgress(value: unknown): value is CartProgressRecord | null {
  if (value === null) return true;
  if (!cartProgress(value)) return false;
  const { source, baseMinor, targetMinor, goodsMinor, campaignName, targetBonusPoints } = value;
  const isCampaign = source === 'campaign';
  return (
    targetMinor > baseMinor &&
    value.remainingMinor === Math.max(0, targetMinor - goodsMinor) &&
    value.progressBps === Math.min(10_000, Math.floor((goodsMinor * 10_000) / targetMinor)) &&
    value.reached === goodsMinor >= targetMinor &&
    (campaignName !== null) === isCampaign &&
    targetBonusPoints > 0 === isCampaign
  );
}

/** The store issues five points for each point of the customer's cashback. */
export const issuedPerCashback = 5;

const earnings = object({
  cashbackPoints: count,
  bonusPoints: count,
  totalCustomerPoints: count,
  merchantIssued: count,
  firstPurchasePoints: count,
  firstStorePoints: count,
  campaignPoints: count,
  issuanceRateBps: whole(0, 10_000),
});

/** The points that an order will earn. */
export type OrderEarnings = Checked<typeof earnings>;

export function validEarnings(value: unknown): value is OrderEarnings {
  if (!earnings(value)) return false;
  const { cashbackPoints, bonusPoints, firstPurchasePoints, firstStorePoints, campaignPoints } = value;
  return (
    value.merchantIssued === cashbackPoints * issuedPerCashback &&
    bonusPoints === firstPurchasePoints + firstStorePoints + campaignPoints &&
    value.totalCustomerPoints === cashbackPoints + bonusPoints &&
    (firstPurchasePoints === 0 || firstPurchasePoints === cashbackPoints)
  );
}

const allocationFields = {
  level: whole(1, 5),
  points,
  destination: oneOf('member', 'admin_pool'),
  reason: oneOf('active_parent', 'missing_parent', 'inactive_parent', 'self_commission'),
};

/** What one level of the customer's upline got, or why the administration got it. */
export type PointsAllocation = Checked<typeof allocationRecord>;
const allocationRecord = object(allocationFields);

const allocation = also(
  allocationRecord,
  ({ destination, reason }) => (destination === 'member') === (reason === 'active_parent'),
);

const creditFields = { points: whole(1), customer: flag };
const bonusFields = { firstPurchase: points, firstStore: points, campaign: points, total: points };

const receiptFields = {
  orderId: text(),
  rulesVersion: text(Number.POSITIVE_INFINITY, 1),
  activityOn: matching(/^\d{4}-\d\d-\d\d$/),
  cashback: points,
  merchantIssued: points,
  merchantRecovered: points,
  burned: points,
  adminPool: points,
  allocations: list(allocation, 5, 5),
  administrativeCredit: optional(object(creditFields)),
  customerBonus: optional(object(bonusFields)),
};

const pointsReceipt = object(receiptFields);

/** How the points of a collected order were split. */
export type PointsReceipt = Checked<typeof pointsReceipt>;

const sum = (allocations: PointsAllocation[]) => allocations.reduce((total, { points }) => total + points, 0);

/** Whether the receipt is sound, and of the collection `orderId`. */
export function isReceiptOf(value: unknown, orderId: unknown): value is PointsReceipt {
  if (!pointsReceipt(value) || value.orderId !== orderId) return false;
  const { allocations, adminPool, administrativeCredit, customerBonus: bonus } = value;
  return (
    value.merchantIssued === value.cashback * issuedPerCashback &&
    allocations.every(({ level }, i) => level === i + 1) &&
    sum(allocations) + value.cashback === value.merchantIssued &&
    sum(allocations.filter(({ destination }) => destination === 'admin_pool')) === adminPool &&
    (administrativeCredit === undefined || administrativeCredit.points === adminPool) &&
    (bonus === undefined || bonus.firstPurchase + bonus.firstStore + bonus.campaign === bonus.total)
  );
}

/** The receipt of the collection `orderId`, without whatever else it carried; null when it doesn't hold. */
export function shopPointsReceipt(receipt: unknown, orderId: unknown): PointsReceipt | null {
  if (!isReceiptOf(receipt, orderId)) return null;
  const { administrativeCredit: credit, customerBonus: bonus } = receipt;
  return {
    ...onlyFields(receiptFields, receipt),
    allocations: receipt.allocations.map((entry) => onlyFields(allocationFields, entry)),
    ...(credit && { administrativeCredit: onlyFields(creditFields, credit) }),
    ...(bonus && { customerBonus: onlyFields(bonusFields, bonus) }),
  };
}
