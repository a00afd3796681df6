import { isHttpsUrl } from '../requests/httpsUrl';
import { anyUuid, type Check, object } from './check';

/** The checks of fields that people fill in: their profile, photos, friends, meet-ups, addresses, days. */

export const record: Check<Record<string, unknown>> = object({});

export const uuid = anyUuid;

/** A date-time with its "T"; how finely the time is written is left to the date parser. */
export const instant: Check<string> = (value): value is string =>
  typeof value === 'string' && /^\d{4}-\d\d-\d\dT/.test(value) && !Number.isNaN(Date.parse(value));

/** A real day of the calendar: the 30th of February, which date parsers roll over, is none. */
export const date: Check<string> = (value): value is string => {
  if (typeof value !== 'string' || !/^\d{4}-\d\d-\d\d$/.test(value)) return false;
  const midnight = new Date(`${value}T00:00:00Z`);
  return !Number.isNaN(midnight.getTime()) && midnight.toISOString().startsWith(value);
};

// Tabs and line ends are part of a person's texts; every other control character is refused.
// biome-ignore lint/suspicious/noControlCharactersInRegex: they are what is looked for
const control = /[\u0000-\u0008\u000b\u000c\u000e-\u001f]/;

/** The control characters that a text on its way to the service is refused for. */
// biome-ignore lint/suspicious/noControlCharactersInRegex: they are what is looked for
export const unwritable = /[\u0001-\u0008\u000b\u000c\u000e-\u001f]/;

/** A text of at most `most` characters, possibly empty, without control characters. */
export function bounded(most: number): Check<string> {
  return (value): value is string =>
    typeof value === 'string' && value.length <= most && !control.test(value);
}

export function stringOrNull(value: unknown, max = 500): string | null {
  return bounded(max)(value) ? value : null;
}

/** The address of a photo, or null when it is not one to load from. */
export function avatar(value: unknown): string | null {
  const address = stringOrNull(value, 2048);
  return address !== null && isHttpsUrl(address) ? address : null;
}

export const exportDatasets = ['consents', 'transactions', 'orders', 'audit'] as const;
export type ExportDataset = (typeof exportDatasets)[number];

export const genders = ['male', 'female', 'other', 'prefer_not_to_say'] as const;
export const profileLanguages = ['it', 'fr', 'es', 'en', 'nl'] as const;
export const orderTimes = ['morning', 'lunch', 'afternoon', 'dinner', 'late_night'] as const;
