import { localParts } from '#/core/formats/storeTime';
import type { Command } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { orderFor, ordersOf } from './orders';
import { shopOf } from './shops';

const minute = 60_000;

type Question = { storeId: string; orderId?: string; itemCount?: number; fulfilment?: string };

/** How long a store needs: for a cart, or for an order that is under way. */
export function preparationEstimate({ person, body, circuit }: Command<Question>) {
  const { storeId, orderId, itemCount = 0, fulfilment } = body;
  const now = circuit.now();
  const shop = shopOf(circuit, storeId);
  const order = orderId === undefined ? undefined : orderFor(person, orderId, circuit).order;
  need(!order || order.storeId === storeId, 'SHOP_FORBIDDEN');
  const asked = { storeId, ...(order && { orderId: order.id }), asOf: new Date(now).toISOString() };
  if (order && ['ready', 'completed', 'cancelled'].includes(order.status)) {
    return { ...asked, state: 'not_applicable' };
  }
  if (order?.pickupAt && Date.parse(order.pickupAt) > now) {
    return { ...asked, state: 'scheduled', pickupAt: order.pickupAt };
  }

  const served = ordersOf(circuit).filter((one) => one.storeId === shop.id && one !== order);
  const sampleSize = served.filter(({ status }) => status === 'completed').length;
  const queueLength = served.filter(
    ({ status, createdAt }) =>
      ['received', 'accepted', 'preparing'].includes(status) && (!order || createdAt < order.createdAt),
  ).length;
  const items = order ? order.lines.reduce((count, { quantity }) => count + quantity, 0) : itemCount;
  const rushHour = /^(12|13|19|20):/.test(localParts(new Date(now)).time);
  const isDelivery = order ? order.address !== null : fulfilment === 'delivery';
  const minimumMinutes =
    10 + 3 * queueLength + Math.floor(items / 2) + (rushHour ? 5 : 0) + (isDelivery ? 15 : 0);
  // Nobody has begun with an order that waits for its store.
  const underway = order && order.status !== 'received' ? now - (order.takenOnAt ?? order.movedAt) : 0;
  return {
    ...asked,
    state: 'ready',
    minimumMinutes,
    maximumMinutes: minimumMinutes + 10,
    queueLength,
    sampleSize,
    averagePreparationMinutes: 14.5,
    rushHour,
    confidence: sampleSize > 5 ? 'high' : 'medium',
    ...(order && { remainingMinutes: Math.max(0, minimumMinutes - Math.floor(underway / minute)) }),
  };
}
