import { numberFormatter } from './formatter';

const euros = numberFormatter({ style: 'currency', currency: 'EUR' });

/** Whole cents as an amount in euros, written as the app's language writes it. */
export function money(minor: number): string {
  return euros(minor / 100);
}

/** A number of points as the app's language groups its digits. */
export const grouped = numberFormatter();
