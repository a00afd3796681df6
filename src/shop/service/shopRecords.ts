import {
  also,
  type Check,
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
import type { OrderLine } from '../menu/pricing';
import type { OpeningWeek, SpecialDay } from './shopTime';

/** More than any cart, order or collection may come to, in cents. */
export const largestAmount = 5_000_000;

const count = whole(0);
const points = whole(0, Math.floor(Number.MAX_SAFE_INTEGER / 10));
const orNothing = <T>(check: Check<T>) => optional(nullable(check));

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

const checkout = also(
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

function isReceiptOf(value: unknown, orderId: unknown): value is PointsReceipt {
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

const savedPhone = matching(/^\+[1-9]\d{6,14}$/);

export function savedOrderPhone(value: unknown): string | null {
  return savedPhone(value) ? value : null;
}

/** A phone number as a person types it, in international form; Belgium's unless it says otherwise. */
export function orderPhone(typed: unknown): string | null {
  if (typed === null || typed === undefined) return null;
  const invalid = () => new Error('INVALID_CUSTOMER_PHONE');
  if (typeof typed !== 'string' || typed.length > 80) throw invalid();
  const number = typed.trim();
  if (number === '') return null;
  if (!/^\+?[\d\s()./-]*$/.test(number)) throw invalid();
  const phone = international(number.startsWith('+'), number.replace(/\D/g, ''));
  if (!savedPhone(phone)) throw invalid();
  return phone;
}

function international(hasPlus: boolean, digits: string): string {
  if (hasPlus) return `+${digits}`;
  if (digits.startsWith('00')) return `+${digits.slice(2)}`;
  if (digits.startsWith('0')) return `+32${digits.replace(/^0+/, '')}`;
  // Too short for a number with its prefix, it is a national one that happens to begin so.
  return digits.startsWith('32') && digits.length > 8 ? `+${digits}` : `+32${digits}`;
}

const payment = oneOf('cash', 'pos', 'online');

const checkedOrder = object({
  id: text(),
  storeId: text(),
  status: text(),
  lines: list(object({})),
  totalMinor: whole(1),
  customerPhone: orNothing(savedPhone),
  paymentPreference: optional(payment),
  collectionMethod: orNothing(payment),
  onlineState: optional(
    oneOf('none', 'pending', 'processing', 'expired', 'failed', 'paid', 'cancelled', 'review'),
  ),
  receiptEmailState: optional(oneOf('queued', 'sending', 'accepted', 'review', 'blocked')),
  checkout: orNothing(checkout),
  earningsPreview: orNothing(validEarnings),
});

/** Where a delivery goes. */
export type DeliveryAddress = {
  name: string;
  phone: string;
  street: string;
  postalCode: string;
  city: string;
  notes: string;
};

export type ShopOrder = Omit<Checked<typeof checkedOrder>, 'lines'> & {
  pointsReceipt?: PointsReceipt | null;
  // From here on as the service sends it, unchecked: a strange value must not hide the order.
  lines: OrderLine[];
  storeName: string;
  createdAt: string;
  notes: string;
  pickupAt: string | null;
  fulfilment: 'takeaway' | 'delivery';
  deliveryState?: string;
  deliveryId?: string;
  deliveryAddress?: DeliveryAddress;
  customerName: string;
  /** The store's collection of this order, which the wallet and the receipt know it by. */
  cashOrderId?: string;
  cashState?: 'pending' | 'paid' | 'processing' | 'completed' | 'cancelled';
  cashQuote?: { amountMinor: number; cashbackPoints: number; pointsSpent: number };
  cashPaidAt?: string;
  cashAmountMinor?: number | null;
  issuanceRateBps?: number | null;
};

export function validOrder(value: unknown): value is ShopOrder {
  if (!checkedOrder(value)) return false;
  const { pointsReceipt: receipt, cashOrderId } = value as Partial<ShopOrder>;
  return (
    (!value.checkout || value.checkout.grossMinor === value.totalMinor) &&
    (receipt === null || receipt === undefined || isReceiptOf(receipt, cashOrderId))
  );
}

/** The number to call about an order. */
export function orderContactNumber(
  order: Pick<ShopOrder, 'customerPhone' | 'deliveryAddress'>,
): string | null {
  const saved = savedOrderPhone(order.customerPhone);
  if (saved) return saved;
  try {
    return orderPhone(order.deliveryAddress?.phone);
  } catch {
    return null;
  }
}

/** A store of the live directory. */
export type ShopStore = {
  id: string;
  name: string;
  city: string;
  category: string;
  address?: string | null;
  imageUrl?: string | null;
  latitude?: number | null;
  longitude?: number | null;
  openingHours: OpeningWeek | null;
  specialHours: SpecialDay[] | null;
  acceptsDelivery: boolean;
  cashbackRateBps?: number | null;
  maxPointsPercent?: number | null;
  ordersPausedUntil?: string | null;
  deliveryPausedUntil?: string | null;
};

/** Who acts in the shop, and what the stores offer them. */
export type ShopContext = {
  /** Empty when the service named nobody. */
  actorId: string;
  /** The key of the next order or review. */
  requestKey: string;
  stores: ShopStore[];
  /** Stores that take orders through the app. */
  enabledStores: string[];
  /** Stores that can be paid online. */
  onlineStores: string[];
  /** Stores whose order desk the actor may run. */
  managedStores: string[];
  managedStoreLinks: { storeId: string; merchantId: string }[];
  posCollectionEnabled: boolean;
  deliveryPosCollectionEnabled: boolean;
  orderPhoneEnabled: boolean;
};

const named = object({ id: text(), name: text(), city: text(), category: text() }) as Check<ShopStore>;
const link = object({ storeId: text(), merchantId: text() });

const shifts = orNothing(list(object({ open: text(), close: text() })));
const openingDay = orNothing(object({ shifts }));
const specialDay = object({ date: text(), shifts }) as Check<SpecialDay>;
const openingWeek = also(
  object({}),
  (week) => !Array.isArray(week) && Object.values(week).every(openingDay),
) as Check<OpeningWeek>;

/** Hours that can’t be read count as not known: they must not keep the directory from being drawn. */
const withHours = (store: ShopStore): ShopStore => ({
  ...store,
  openingHours: openingWeek(store.openingHours) ? store.openingHours : null,
  specialHours: entries(store.specialHours, specialDay),
});

const textOf = (value: unknown) => (typeof value === 'string' ? value : '');
const entries = <T>(value: unknown, entry: Check<T>): T[] =>
  Array.isArray(value) ? value.filter(entry) : [];

/** The reply of "context" as the screens can rely on it: what it lacks is empty, or off. */
export function shopContext(reply: unknown): ShopContext {
  const given = (reply ?? {}) as Record<string, unknown>;
  return {
    actorId: textOf(given.actorId),
    requestKey: textOf(given.requestKey),
    stores: entries(given.stores, named).map(withHours),
    enabledStores: entries(given.enabledStores, text()),
    onlineStores: entries(given.onlineStores, text()),
    managedStores: entries(given.managedStores, text()),
    managedStoreLinks: entries(given.managedStoreLinks, link),
    posCollectionEnabled: given.posCollectionEnabled === true,
    deliveryPosCollectionEnabled: given.deliveryPosCollectionEnabled === true,
    orderPhoneEnabled: given.orderPhoneEnabled === true,
  };
}
