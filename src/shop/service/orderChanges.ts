import { changeEvent } from '#/core/screen/changeEvent';

const change = changeEvent();

/** Something happened to an order: whoever shows orders reads them again. */
export const onOrdersChanged = change.on;
export const emitOrdersChanged = change.emit;

export const orderPushKinds = ['new_order', 'order_status'];
