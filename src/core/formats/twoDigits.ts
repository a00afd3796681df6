/** The minutes of a time, or the cents of an amount. */
export const twoDigits = (part: number | bigint) => String(part).padStart(2, '0');
