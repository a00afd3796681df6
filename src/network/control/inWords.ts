import { filled, type Translate } from '#/i18n/filled';

/** The lines that carry facts, by their form. */
const forms: [RegExp, string][] = [
  [/^Livello (.+) · (.+) punti$/, 'Livello {first} · {second} punti'],
  [/^(.+) · sottratti (.+) punti$/, '{first} · sottratti {second} punti'],
  [/^([^:{]+): (.*)$/s, '{first}: {second}'],
];

/** A line of the audit in the app's language: what was recorded stays as it is. */
export function inWords(line: string, t: Translate): string {
  const whole = t(line);
  if (whole !== line) return whole;
  for (const [form, message] of forms) {
    const [, first, second] = form.exec(line) ?? [];
    if (first !== undefined && second !== undefined) {
      return filled(t(message), { first: t(first), second: t(second) });
    }
  }
  return line;
}
