import { changeEvent } from '#/core/screen/changeEvent';

const read = changeEvent();

/** The member has read messages: whoever counts the unread ones counts again. */
export const onMessagesRead = read.on;
export const emitMessagesRead = read.emit;
