type Values = Readonly<Record<string, string | number>>;

/** Puts the values where a text keeps their places in braces: "{count} ordini". */
export function filled(text: string, values: Values): string {
  return text.replace(/\{(\w+)\}/g, (place, name) => String(values[name] ?? place));
}
