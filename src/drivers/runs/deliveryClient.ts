import { type Checked, flag, list, object, optional, text } from '#/core/checks/check';
import { soundRows } from '#/core/checks/soundRows';
import { type ApiCommand, cashRequest } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';
import { type Delivery, delivery } from './deliveries';

/** Who works on deliveries; `actorId` is the account that `context` named. */
export type DeliveryScope = { origin: string; getToken: GetToken; actorId: string };

const store = object({ id: text(), name: text() });

const deliveryContext = object({
  actorId: text(),
  /** The key under which the next run is created. */
  requestKey: text(),
  merchants: list(store),
  /** The stores whose drivers and team the account may look after. */
  operationsMerchants: optional(list(store)),
  ticketAI: optional(flag),
  deliveryProof: optional(flag),
});

const driver = object({ user_id: text(), display_name: text() });

const queueView = object({ isDriver: flag, canManage: flag });

export type DeliveryContext = Checked<typeof deliveryContext>;
export type DeliveryDriver = Checked<typeof driver>;
export type DeliveryQueueView = Checked<typeof queueView> & {
  drivers: DeliveryDriver[];
  deliveries: Delivery[];
};

export function deliveryRequest(scope: DeliveryScope, command: ApiCommand): Promise<unknown> {
  return cashRequest(scope.origin, scope.getToken, command, scope.actorId, 'delivery');
}

export async function readDeliveryContext(origin: string, getToken: GetToken): Promise<DeliveryContext> {
  const reply = await cashRequest(origin, getToken, { action: 'context' }, undefined, 'delivery');
  if (!deliveryContext(reply)) throw new Error('INVALID_DELIVERY_RESPONSE');
  return reply;
}

/** One run that can't be read hides itself, and none of the others. */
export async function readDeliveryQueue(
  scope: DeliveryScope,
  merchantId: string,
): Promise<DeliveryQueueView> {
  const reply = await deliveryRequest(scope, { action: 'queue', merchantId });
  if (!queueView(reply)) throw new Error('INVALID_DELIVERY_RESPONSE');
  const { isDriver, canManage } = reply;
  const { drivers, deliveries } = reply as { drivers?: unknown; deliveries?: unknown };
  return {
    isDriver,
    canManage,
    drivers: soundRows(drivers, driver),
    deliveries: soundRows(deliveries, delivery),
  };
}

/** In the driver's own area a manager who also drives sees what any driver sees: free runs, and their own. */
export function asDriverSees(view: DeliveryQueueView, actorId: string): DeliveryQueueView {
  if (!view.isDriver) return view;
  const me = actorId.toLowerCase();
  return {
    ...view,
    canManage: false,
    deliveries: view.deliveries.filter(
      ({ driver_user_id }) => !driver_user_id || driver_user_id.toLowerCase() === me,
    ),
  };
}
