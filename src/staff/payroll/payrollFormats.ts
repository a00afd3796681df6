import { matching } from '#/core/checks/check';
import { madeOnce } from '#/core/formats/formatter';
import { inGroups } from '#/core/formats/money';
import { shopTimeZone } from '#/core/formats/storeTime';
import { twoDigits } from '#/core/formats/twoDigits';

/** How payroll writes amounts in cents, counts and revisions: digits, too many for exact numbers. */
export const payrollInteger = matching(/^(0|[1-9]\d{0,39})$/);

const currency = madeOnce((locale: string) => {
  const euros = new Intl.NumberFormat(locale, { style: 'currency', currency: 'EUR' });
  const group = euros.formatToParts(1_234_567).find(({ type }) => type === 'group');
  return { euros, separator: group?.value ?? '' };
});

/** An amount in cents, exact at any length; "—" for one that nobody knows. */
export function payrollMoney(minor: string | null, locale = 'it-IT'): string {
  if (!payrollInteger(minor)) return '—';
  const cents = BigInt(minor);
  const whole = cents / 100n;
  const fraction = twoDigits(cents % 100n);
  const { euros, separator } = currency(locale);
  // Beyond it a number would lose digits: the locale then only lends its signs.
  const isExact = whole <= BigInt(Number.MAX_SAFE_INTEGER);
  const written = euros.formatToParts(isExact ? Number(whole) : 0).map(({ type, value }) => {
    if (type === 'fraction') return fraction;
    return type === 'integer' && !isExact ? inGroups(whole, separator) : value;
  });
  return written.join('');
}

/** The sum of amounts in cents, which is unknown as soon as one of them is. */
export function payrollSum(amounts: readonly (string | null)[]): string | null {
  let sum = 0n;
  for (const amount of amounts) {
    if (amount === null) return null;
    sum += BigInt(amount);
  }
  return String(sum);
}

const moment = madeOnce(
  (locale: string) =>
    new Intl.DateTimeFormat(locale, {
      timeZone: shopTimeZone,
      day: '2-digit',
      month: '2-digit',
      year: 'numeric',
      hour: '2-digit',
      minute: '2-digit',
    }),
);

/** A moment as the stores' clocks show it; "—" for none. */
export function payrollDate(instant: string | null, locale = 'it-IT'): string {
  const time = Date.parse(instant ?? '');
  return Number.isNaN(time) ? '—' : moment(locale).format(time);
}
