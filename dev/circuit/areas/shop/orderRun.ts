import { pick, type Random } from '../../../testing/random';
import type { Circuit } from '../../machine/call';
import { kilometresBetween, placeOf } from '../../town/addresses';
import { newRun, type Run, rideMinutes } from '../../town/deliveries';
import { activeDriver, regularDrivers } from '../../town/drivers';
import { customerOf, isPaid, type Order, orderCode } from './order';
import { shopOf } from './shops';

/** The way to the customer of an order: like any other that a store gives its drivers. */
export function runFor(order: Order, known: Partial<Run> & Pick<Run, 'createdAt'>, circuit: Circuit): Run {
  const shop = shopOf(circuit, order.storeId);
  const { street = '', postalCode = '', city = '', name, phone, notes } = order.address ?? {};
  const place = placeOf(street, postalCode);
  return newRun({
    merchantId: shop.merchantId,
    address: `${street}, ${postalCode} ${city}`,
    customerName: name || customerOf(order, circuit).name,
    customerPhone: phone || order.phone || '',
    customerMemberId: order.memberId,
    receiptReference: orderCode(order),
    notes: [order.notes, notes].filter(Boolean).join(' · ') || null,
    amountMinor: order.money.amountMinor,
    paymentMode: order.payment === 'online' || isPaid(order) ? 'already_paid' : order.payment,
    oneWayMeters: place && Math.round(kilometresBetween(place, shop) * 1000),
    ...known,
  });
}

const minute = 60_000;
const payday = 5 * 24 * 60 * minute;

/** How an order of earlier days came to its customer. */
export function pastRun(order: Order, random: Random, circuit: Circuit): Run | null {
  const { merchantId } = shopOf(circuit, order.storeId);
  const drivers = regularDrivers.filter(({ stores }) => stores.includes(merchantId));
  if (drivers.length === 0) return null;
  const { userId } = pick(random, drivers);
  const run = runFor(order, { createdAt: order.createdAt }, circuit);
  const deliveredAt = order.movedAt;
  const startedAt = deliveredAt - (rideMinutes(run) + Math.floor(random() * 8)) * minute;
  const isPaidOut = deliveredAt < circuit.now() - payday;
  return Object.assign(run, {
    id: `${order.id.slice(0, -1)}d`,
    state: 'delivered',
    driverUserId: userId,
    receivedAt: startedAt - minute,
    startedAt,
    deliveredAt,
    returnClosedAt: deliveredAt + rideMinutes(run) * minute,
    pay: activeDriver(userId, merchantId, circuit)?.pay ?? null,
    paidAt: isPaidOut ? deliveredAt + payday : null,
    ...paidAtTheDoor(order, deliveredAt),
  } as const);
}

function paidAtTheDoor({ payment }: Order, at: number): Partial<Run> {
  if (payment === 'cash') return { paymentMode: 'cash', cashCollectedAt: at, cashSettledAt: at };
  return payment === 'pos' ? { paymentMode: 'pos', posVerified: true } : {};
}
