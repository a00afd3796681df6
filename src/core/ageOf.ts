/** How long ago a time was. Once the phone's clock was put back, it may lie ahead: it is long past then. */
export const ageOf = (time: number, now = Date.now()) => Math.abs(now - time);
