import { changeEvent } from '#/core/screen/changeEvent';

const change = changeEvent();

/** The signed-in person's own data are others at the service now: they may be complete. */
export const onProfileSaved = change.on;
export const emitProfileSaved = change.emit;
