import { twoDigits } from '#/core/formats/twoDigits';
/**
 * An amount of euro cents as drivers read it, alike in every language: "€12.34", "€-0.05". Anything but a whole
 * number, or its digits, is "—".
 */
export function driverEuro(amount: unknown): string {
  const isAmount = ['string', 'number', 'bigint'].includes(typeof amount);
  const digits = isAmount ? String(amount) : '';
  if (!/^-?\d+$/.test(digits)) return '—';
  const cents = BigInt(digits);
  const size = cents < 0n ? -cents : cents;
  return `€${cents < 0n ? '-' : ''}${size / 100n}.${twoDigits(size % 100n)}`;
}
