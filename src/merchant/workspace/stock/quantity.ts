/** How many points a store may buy at once. */
export const leastPoints = 100;
export const mostPoints = 10_000_000;

/** The quantity as a person types it, or null for one that can't be bought. */
export function quantityOf(typed: string): number | null {
  const points = /^\d+$/.test(typed) ? Number(typed) : Number.NaN;
  return points >= leastPoints && points <= mostPoints ? points : null;
}
