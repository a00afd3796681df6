import { numberFormatter } from './formatter';

const euros = numberFormatter({ style: 'currency', currency: 'EUR' });

/** Whole cents as an amount in euros, written as the app's language writes it. */
export function money(minor: number): string {
  return euros(minor / 100);
}

const number = numberFormatter();

/** Points as the app's language groups their digits. The phone's formatter takes no big integers. */
export function grouped(points: number | bigint): string {
  if (typeof points === 'number') return number(points);
  const size = points < 0n ? -points : points;
  if (size <= BigInt(Number.MAX_SAFE_INTEGER)) return number(Number(points));
  return inGroups(points, number(1_000_000).charAt(1));
}

export function inGroups(whole: bigint, separator: string): string {
  return String(whole).replace(/\B(?=(\d{3})+$)/g, separator);
}
