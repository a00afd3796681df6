import { decimalEuros } from '#/core/formats/money';
import type { Checkout } from '#/shop/service/checkoutMoney';
import type { OrderEarnings, PointsReceipt } from '#/shop/service/orderPoints';
import type { DeliveryAddress, OrderStatus, ShopOrder } from '#/shop/service/shopOrder';
import type { Circuit } from '../../machine/call';
import { iso } from '../../machine/iso';
import type { Run } from '../../town/deliveries';
import { type Member, memberById } from '../../town/members';
import { shopOf } from './shops';

export type Method = 'cash' | 'pos' | 'online';

/** The store's collection of an order: what is due, and what became of the points. */
export type Collection = {
  id: string;
  state: 'pending' | 'paid' | 'completed' | 'cancelled';
  /** The store has started to take the money: the customer can no longer leave. */
  prepared: boolean;
  method: Method | null;
  paidAt: number | null;
  /** The account of whoever took the money. */
  takenBy?: string;
  receipt: PointsReceipt | null;
};

export type Order = {
  id: string;
  storeId: string;
  memberId: string;
  status: OrderStatus;
  createdAt: number;
  /** When the status last changed. */
  movedAt: number;
  /** When its store took it on. */
  takenOnAt?: number;
  /** The account of whoever called it off for the store; null when the customer did. */
  calledOffBy?: string | null;
  lines: ShopOrder['lines'];
  money: Checkout;
  /** The account of whoever took it at the store, for a customer on the phone. */
  phonedTo: string | null;
  notes: string;
  pickupAt: string | null;
  phone: string | null;
  address: DeliveryAddress | null;
  payment: Method;
  onlineState: NonNullable<ShopOrder['onlineState']>;
  earnings: OrderEarnings | null;
  collection: Collection | null;
  /** The way to the customer, once a driver is asked for. */
  delivery: Run | null;
  receiptEmail: ShopOrder['receiptEmailState'];
};

export function newOrder(
  known: Pick<Order, 'storeId' | 'memberId' | 'createdAt' | 'lines' | 'money'> & Partial<Order>,
): Order {
  return {
    id: crypto.randomUUID(),
    status: 'received',
    movedAt: known.createdAt,
    phonedTo: null,
    notes: '',
    pickupAt: null,
    phone: null,
    address: null,
    payment: 'cash',
    onlineState: 'none',
    earnings: null,
    collection: null,
    delivery: null,
    receiptEmail: undefined,
    ...known,
  };
}

/** An order and its collection have ids of their own, which begin with the same code. */
export function twinId(id: string): string {
  return id.slice(0, -1) + (id.endsWith('f') ? 'e' : 'f');
}

export function newCollection(orderId: string, known: Partial<Collection> = {}): Collection {
  return {
    id: twinId(orderId),
    state: 'pending',
    prepared: false,
    method: null,
    paidAt: null,
    receipt: null,
    ...known,
  };
}

export function customerOf({ memberId }: Order, circuit: Circuit): Member {
  return memberById(memberId, circuit) as Member;
}

export function isPaid({ collection }: Order): boolean {
  return collection?.state === 'paid' || collection?.state === 'completed';
}

export function orderCode({ id }: Order): string {
  return id.slice(0, 8).toUpperCase();
}

/** An order as the service sends it, to its customer and to its store alike. */
export function orderView(order: Order, circuit: Circuit): ShopOrder {
  const { money, collection, earnings, delivery } = order;
  const shop = shopOf(circuit, order.storeId);
  return {
    id: order.id,
    storeId: order.storeId,
    storeName: shop.name,
    status: order.status,
    createdAt: iso(order.createdAt),
    lines: order.lines,
    totalMinor: money.grossMinor,
    notes: order.notes,
    pickupAt: order.pickupAt,
    fulfilment: order.address ? 'delivery' : 'takeaway',
    ...(order.address && { deliveryAddress: order.address }),
    ...(delivery && { deliveryId: delivery.id, deliveryState: delivery.state }),
    customerName: customerOf(order, circuit).name,
    customerPhone: order.phone,
    paymentPreference: order.payment,
    onlineState: order.onlineState,
    receiptEmailState: order.receiptEmail,
    checkout: order.phonedTo ? null : money,
    earningsPreview: earnings,
    ...(collection && {
      cashOrderId: collection.id,
      cashState: collection.state,
      collectionMethod: collection.method,
      cashAmountMinor: money.amountMinor,
      issuanceRateBps: shop.policy.issuanceBps,
      cashQuote: {
        amountMinor: money.amountMinor,
        pointsSpent: money.pointsSpent,
        cashbackPoints: earnings?.cashbackPoints ?? 0,
      },
      pointsReceipt: collection.receipt,
      ...(collection.paidAt && { cashPaidAt: iso(collection.paidAt) }),
    }),
  };
}

export function euros(minor: number): string {
  return `${decimalEuros(minor, ',')} €`;
}
