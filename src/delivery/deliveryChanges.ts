import { changeEvent } from '#/core/screen/changeEvent';

const change = changeEvent();

/** Something happened to a delivery: whoever shows deliveries reads them again. */
export const onDeliveryChanged = change.on;
export const emitDeliveryChanged = change.emit;

export const deliveryPushKinds = [
  'delivery_created',
  'delivery_assigned',
  'delivery_claim',
  'delivery_start',
  'delivery_complete',
  'delivery_return',
  'delivery_received',
  'delivery_paid',
];
