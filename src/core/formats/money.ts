import { appLocale } from './locale';

const formats = new Map<string, Intl.NumberFormat>();
const plainFormats = new Map<string, Intl.NumberFormat>();

/** Whole cents as an amount in euros, written as the app's language writes it. */
export function money(minor: number): string {
  const locale = appLocale();
  const format = formats.get(locale) ?? new Intl.NumberFormat(locale, { style: 'currency', currency: 'EUR' });
  formats.set(locale, format);
  return format.format(minor / 100);
}

/** A number of points as the app's language groups its digits. */
export function grouped(points: number): string {
  const locale = appLocale();
  const format = plainFormats.get(locale) ?? new Intl.NumberFormat(locale);
  plainFormats.set(locale, format);
  return format.format(points);
}
