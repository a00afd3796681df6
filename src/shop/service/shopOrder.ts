import { type Checked, list, maybe, object, oneOf, optional, text, whole } from '#/core/checks/check';
import { checkout } from './checkoutMoney';
import { orderPhone, savedOrderPhone, savedPhone } from './orderPhone';
import { isReceiptOf, type PointsReceipt, validEarnings } from './orderPoints';
import type { OrderLine } from './pricing';

export type OrderStatus = 'received' | 'accepted' | 'preparing' | 'ready' | 'completed' | 'cancelled';

const payment = oneOf('cash', 'pos', 'online');

const checkedOrder = object({
  id: text(),
  storeId: text(),
  status: text(),
  lines: list(object({})),
  totalMinor: whole(1),
  customerPhone: maybe(savedPhone),
  paymentPreference: optional(payment),
  collectionMethod: maybe(payment),
  onlineState: optional(
    oneOf('none', 'pending', 'processing', 'expired', 'failed', 'paid', 'cancelled', 'review'),
  ),
  receiptEmailState: optional(oneOf('queued', 'sending', 'accepted', 'review', 'blocked')),
  checkout: maybe(checkout),
  earningsPreview: maybe(validEarnings),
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
  /** The points were assigned since the order was read: their receipt comes with the next list. */
  awaitsReceipt?: boolean;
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

/** The order that an answer brings along, if it does. */
export function orderOf(reply: unknown): ShopOrder | undefined {
  const order = (reply as { order?: unknown } | null | undefined)?.order;
  return validOrder(order) ? order : undefined;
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
