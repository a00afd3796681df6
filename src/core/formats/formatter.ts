import { appLocale } from './locale';

/** Gives what `make` makes of a key, and makes it once: formatters of `Intl` take the phone long to make. */
export function madeOnce<K, V>(make: (key: K) => V): (key: K) => V {
  const made = new Map<K, V>();
  return (key) => {
    const value = made.get(key) ?? make(key);
    made.set(key, value);
    return value;
  };
}

/** Writes numbers as the app's language writes them, whichever it is by then. */
export function numberFormatter(options?: Intl.NumberFormatOptions) {
  const format = madeOnce((locale: string) => new Intl.NumberFormat(locale, options));
  return (value: number) => format(appLocale()).format(value);
}

/** The same for dates and times. */
export function dateFormatter(options: Intl.DateTimeFormatOptions) {
  const format = madeOnce((locale: string) => new Intl.DateTimeFormat(locale, options));
  return (instant: number | Date) => format(appLocale()).format(instant);
}
