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
 * others do, their singular stands in the row of "1 prodotti".
 */
export function counted(t: Translate, text: string, count: number, values: Values = {}): string {
  return filled(t(count === 1 ? text.replace('{count}', '1') : text), { ...values, count });
}

/** A fact with its Italian name, as the language in force writes the two: "Versione: 2", "Version : 2". */
export function named(t: Translate, name: string, value: string | number): string {
  return filled(t('{first}: {second}'), { first: t(name), second: value });
}
