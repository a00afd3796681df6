import { appLocale } from '#/core/formats/locale';
import { hasTranslation } from './translate';

type Values = Readonly<Record<string, string | number>>;

export type Translate = (text: string) => string;

/** For texts that are wanted in Italian. */
export const asWritten: Translate = (text) => text;

/** Puts the values where a text keeps their places in braces: "{count} ordini". */
export function filled(text: string, values: Values): string {
  return text.replace(/\{(\w+)\}/g, (place, name) => String(values[name] ?? place));
}

/**
 * A translated text with its number: "{count} prodotti". Where the Italian doesn't tell one from many but
 * others do, their singular stands in the row of "1 prodotti". French has it for none, too.
 */
export function counted(t: Translate, text: string, count: number, values: Values = {}): string {
  const one = text.replace('{count}', '1');
  const isFrench = appLocale().startsWith('fr');
  const isOne = count === 1 || (count === 0 && isFrench);
  // French has the very letters of the Italian plural in "1 anomalie": its row is there all the same.
  const hasSingular = isOne && (t(one) !== one || (isFrench && hasTranslation('fr', one)));
  const words = hasSingular ? t(one).replace(/\b1\b/, '{count}') : t(text);
  return filled(words, { ...values, count });
}

/** A translated text with its values. Where one of them is its number, the text has its singular. */
export function worded(t: Translate, text: string, values: Values): string {
  const { count } = values;
  const isNumbered = typeof count === 'number' && text.includes('{count}');
  return isNumbered ? counted(t, text, count, values) : filled(t(text), values);
}

/** A fact with its Italian name, as the language in force writes the two: "Versione: 2", "Version : 2". */
export function named(t: Translate, name: string, value: string | number): string {
  return filled(t('{first}: {second}'), { first: t(name), second: value });
}
