import { changeEvent } from '#/core/screen/changeEvent';

const change = changeEvent();

/** The signed-in person has a profile at the service now, which lets them in where it did not before. */
export const onProfileCreated = change.on;
export const emitProfileCreated = change.emit;
