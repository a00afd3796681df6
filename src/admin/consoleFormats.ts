import { dateFormatter } from '#/core/formats/formatter';
import { decimalEuros } from '#/core/formats/money';
import { twoDigits } from '#/core/formats/twoDigits';

/** Whole cents, however many, as the console writes them in every language: "€123,45". */
export function coinMoney(minor: string): string {
  if (!/^-?\d+$/.test(minor)) return '—';
  return `€${decimalEuros(minor, ',')}`;
}

/** Points with a point between their thousands. */
export function coinPoints(digits: string): string {
  return String(digits).replace(/(?<=\d)(?=(?:\d{3})+(?!\d))/g, '.');
}

/** "03/03/2026 09:05" by the phone's own clock; "" for what is no date. */
export function coinDate(instant: string): string {
  const date = new Date(Date.parse(instant));
  if (Number.isNaN(date.getTime())) return '';
  const day = [twoDigits(date.getDate()), twoDigits(date.getMonth() + 1), date.getFullYear()].join('/');
  return `${day} ${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;
}

const hourAndMinute = dateFormatter({ hour: '2-digit', minute: '2-digit' });

/** The time of day by the phone's own clock, as the app's language writes it; "" for what is no date. */
export function consoleTime(instant: string | undefined): string {
  const time = Date.parse(instant ?? '');
  return Number.isNaN(time) ? '' : hourAndMinute(time);
}
