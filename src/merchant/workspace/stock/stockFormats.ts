import { decimalEuros, grouped, inGroups } from '#/core/formats/money';
import { monthNames } from '#/core/formats/monthNames';
import { twoDigits } from '#/core/formats/twoDigits';

// Points, dates and amounts of a store's stock. But for the points on the screen they are written alike in every language.

export function points(value: number): string {
  return grouped(Math.round(value));
}

/** The same on the statement, whose language is Italian. */
export function printedPoints(value: number): string {
  return inGroups(Math.round(value), '.');
}

export function signed(value: number, write = points): string {
  const sign = value > 0 ? '+' : value < 0 ? '−' : '';
  return sign + write(Math.abs(value));
}

/** "07/03/2025" for "2025-03-07"; any other text as it is. */
export function date(text: string): string {
  return text.replace(/^(\d{4})-(\d\d)-(\d\d)$/, '$3/$2/$1');
}

export function money(minor: number | string): string {
  return `${decimalEuros(minor, ',')} €`;
}

export function monthLabel(month: string): string {
  return `${monthNames[Number(month.slice(5, 7)) - 1]} ${month.slice(0, 4)}`;
}

export function shiftMonth(month: string, months: number): string {
  const index = Number(month.slice(0, 4)) * 12 + Number(month.slice(5, 7)) - 1 + months;
  return `${Math.floor(index / 12)}-${twoDigits((index % 12) + 1)}`;
}
