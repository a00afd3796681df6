import type { Check } from './check';

/**
 * The rows of a received list that can be shown: one that can't hides itself. A missing list is an empty one;
 * anything else in its place fails.
 */
export function soundRows<T>(rows: unknown, row: Check<T>): T[] {
  if (rows === undefined || rows === null) return [];
  if (!Array.isArray(rows)) throw new Error('SERVICE_UNAVAILABLE');
  return rows.filter(row);
}

/** The same where the list must be there. */
export function listedRows<T>(rows: unknown, row: Check<T>): T[] {
  if (!Array.isArray(rows)) throw new Error('INVALID_RESPONSE');
  return rows.filter(row);
}
