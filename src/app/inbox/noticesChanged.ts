import { changeEvent } from '#/core/screen/changeEvent';

const change = changeEvent<[from?: 'inbox']>();

/** A notification came, was read or is gone: whoever counts the unread ones counts again. */
export const onNoticesChanged = change.on;
export const emitNoticesChanged = change.emit;
