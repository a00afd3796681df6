/*
 * Reads the app's preferences from a stored JSON string and checks them against one record shape,
 * from which the types are derived too. When nothing is stored, the locale picks the starting
 * language. The theme may stay 'system', and resolvedTheme settles that into light or dark from
 * what the phone reports.
 */
import { type Checked, object, oneOf } from '#/core/checks/check';
import type { Language } from '#/i18n/translate';

export const preferencesKey = 'zefo.app-preferences.v1';
export const languages: readonly Language[] = ['it', 'fr', 'en', 'es'];

const record = object({
  version: oneOf(1),
  theme: oneOf('light', 'dark', 'system'),
  language: oneOf(...languages),
});

export type AppPreferences = Checked<typeof record>;
export type Theme = AppPreferences['theme'];

export function defaultPreferences(locale = 'it'): AppPreferences {
  // 'fr-CA' and 'fr_CA' both give 'fr'; 'de-DE' gives 'de', which is not in the list, so the
  // language becomes 'it'.
  const spoken = locale.toLowerCase().split(/[-_]/)[0];
  return { version: 1, theme: 'system', language: languages.find((language) => language === spoken) ?? 'it' };
}

/** The stored record, or the defaults when nothing is stored; fails on anything else. */
export function parsePreferences(stored: string | null | undefined, locale = 'it'): AppPreferences {
  if (stored === null || stored === undefined) return defaultPreferences(locale);
  const value: unknown = JSON.parse(stored);
  if (!record(value)) throw new Error('INVALID_PREFERENCES');
  return { version: 1, theme: value.theme, language: value.language };
}

export function resolvedTheme(theme: Theme, system: string | null | undefined): 'light' | 'dark' {
  if (theme !== 'system') return theme;
  // Null, undefined or any other word from the phone counts as light.
  return system === 'dark' ? 'dark' : 'light';
}
