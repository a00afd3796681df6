const tags: Record<string, string> = { it: 'it-IT', fr: 'fr-BE', en: 'en-GB', es: 'es-ES' };

let tag = 'it-IT';

/** The locale in which numbers, currencies and dates are written now. */
export function appLocale(): string {
  return tag;
}

export function setAppLanguage(language: string): void {
  tag = localeOf(language);
}

export function localeOf(language: string): string {
  return Object.hasOwn(tags, language) ? (tags[language] as string) : 'it-IT';
}
