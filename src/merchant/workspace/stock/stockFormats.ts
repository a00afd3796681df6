import { decimalEuros, inGroups } from '#/core/formats/money';
import { monthNames } from '#/core/formats/monthNames';
import { twoDigits } from '#/core/formats/twoDigits';

// Points, dates and amounts of a store's stock: written alike in every language, as on the printed statement.

export function points(value: number): string {
  return inGroups(Math.round(value), '.');
}

export function signed(value: number): string {
  const sign = value > 0 ? '+' : value < 0 ? '−' : '';
  return sign + points(Math.abs(value));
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
