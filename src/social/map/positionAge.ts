import { filled } from '#/i18n/filled';
import { shownIn } from '#/i18n/shownIn';
import type { Language } from '#/i18n/translate';

const MINUTE = 60_000;

/** An older position no longer tells where somebody is. */
export const STALE_AFTER_MS = 10 * MINUTE;

function age(positionAt: string, now: number): number {
  return Math.max(0, now - Date.parse(positionAt));
}

export function positionStale(positionAt: string, now: number): boolean {
  return age(positionAt, now) > STALE_AFTER_MS;
}

/** Minutes up to an hour, hours up to two days, then days. */
function roughly(positionAt: string, now: number): { count: number; unit: 0 | 1 | 2 } {
  const minutes = Math.floor(age(positionAt, now) / MINUTE);
  if (minutes < 60) return { count: minutes, unit: 0 };
  if (minutes < 2880) return { count: Math.floor(minutes / 60), unit: 1 };
  return { count: Math.floor(minutes / 1440), unit: 2 };
}

export function shortAge(positionAt: string, now: number): string {
  const { count, unit } = roughly(positionAt, now);
  return `${count} ${['min', 'h', 'g'][unit]}`;
}

const texts = ['Posizione di {count} min fa', 'Posizione di {count} h fa', 'Posizione di {count} giorni fa'];

export function ageLabel(positionAt: string, now: number, language: Language): string {
  if (age(positionAt, now) < 3 * MINUTE) return shownIn(language, 'Posizione aggiornata ora');
  const { count, unit } = roughly(positionAt, now);
  return filled(shownIn(language, texts[unit] as string), { count });
}
