import { decimalEuros, inGroups } from '#/core/formats/money';

/**
 * Points as euros, a cent each. It is written alike in every language, but for the French blank between groups:
 * screens take the amount apart by its form.
 */
export function nbValue(points: string | bigint, locale: string): string {
  return `${inGroups(decimalEuros(points, ','), locale.startsWith('fr') ? '\u202f' : '.')}\u00a0€`;
}

export function sumOf(amounts: readonly bigint[]): bigint {
  return amounts.reduce((sum, amount) => sum + amount, 0n);
}

export function largestOf(amounts: readonly bigint[]): bigint {
  let largest = 0n;
  for (const amount of amounts) if (amount > largest) largest = amount;
  return largest;
}
