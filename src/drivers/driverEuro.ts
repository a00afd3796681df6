import { decimalEuros } from '#/core/formats/money';

/**
 * An amount of euro cents as drivers read it, alike in every language: "€12.34", "€-0.05". Anything but a whole
 * number, or its digits, is "—".
 */
export function driverEuro(amount: unknown): string {
  const isAmount = ['string', 'number', 'bigint'].includes(typeof amount);
  const digits = isAmount ? String(amount) : '';
  if (!/^-?\d+$/.test(digits)) return '—';
  return `€${decimalEuros(digits)}`;
}
