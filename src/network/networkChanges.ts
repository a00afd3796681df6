import { changeEvent } from '#/core/screen/changeEvent';

const change = changeEvent();

/** Somebody joined the member's network: whoever shows it reads it again. */
export const onNetworkChanged = change.on;
export const emitNetworkChanged = change.emit;

export const networkPushKinds = ['network_enrolled'];
