import { changeEvent } from './changeEvent';

const ended = changeEvent();

/**
 * Something that somebody had begun came to its end after they left its screen: what shows by now may be older. A
 * reading with `every` or `onReturn` hears this by itself, any other one says `on: onEndedElsewhere`.
 */
export const onEndedElsewhere = ended.on;
export const emitEndedElsewhere = ended.emit;
