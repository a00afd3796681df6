import { numberFormatter } from './formatter';

const euros = numberFormatter({ style: 'currency', currency: 'EUR' });

/** Whole cents as an amount in euros, written as the app's language writes it, and grouped as the points beside it are. */
export function money(minor: number): string {
  return euros(minor / 100).replace(/\d{4,}/, (whole) => grouped(Number(whole)));
}

/**
 * Cents of any size as "2500.00", without going through a fraction: for the amounts that have a look of their own, the
 * same in every language.
 */
export function decimalEuros(minor: number | bigint | string, point = '.'): string {
  const cents = String(typeof minor === 'number' ? Math.round(minor) : BigInt(minor));
  const digits = cents.replace('-', '').padStart(3, '0');
  return `${cents.startsWith('-') ? '-' : ''}${digits.slice(0, -2)}${point}${digits.slice(-2)}`;
}

const number = numberFormatter();

/**
 * Points in groups of three digits, with the sign that the app's language puts between them. By itself `Intl` leaves
 * four digits together in Italian and Spanish, where the euros beside them have their point, and takes no big integers.
 */
export function grouped(points: number | bigint | string): string {
  return inGroups(points, number(1_000_000).charAt(1));
}

/** Also what `decimalEuros` gives: its two decimals are left alone. */
export function inGroups(amount: number | bigint | string, separator: string): string {
  return String(amount).replace(/\B(?=(\d{3})+(?!\d))/g, separator);
}

/**
 * The hundredths in an amount as it is typed, with "." or "," before two decimals at most; undefined for any other
 * text. Read digit by digit, since a fraction of a euro is no exact number.
 */
export function typedHundredths(typed: string, mostDigits = Number.POSITIVE_INFINITY): number | undefined {
  const [, units, decimals = ''] = /^(\d+)(?:[.,](\d{1,2}))?$/.exec(typed.trim()) ?? [];
  if (units === undefined || units.length > mostDigits) return undefined;
  return Number(units) * 100 + Number(decimals.padEnd(2, '0'));
}
