import { madeOnce } from '#/core/formats/formatter';
import { localeOf } from '#/core/formats/locale';
import { decimalEuros } from '#/core/formats/money';
import { shopTimeZone } from '#/core/formats/storeTime';
import { twoDigits } from '#/core/formats/twoDigits';
import type { Language } from '#/i18n/translate';

/**
 * How long somebody has been at work, in milliseconds. The service's clock says when they began, and the phone's
 * only how much time has passed since that was read. Undefined for times that can't be.
 */
export function timeAtWork(
  clockIn: string,
  serverNow: string,
  readAt: number,
  now: number,
): number | undefined {
  const before = Date.parse(serverNow) - Date.parse(clockIn);
  const since = now - readAt;
  return before >= 0 && Number.isFinite(since) ? before + Math.max(0, since) : undefined;
}

/** The time at work as "H:MM:SS"; the hours may exceed a day. */
export function attendanceElapsed(
  clockIn: string,
  serverNow: string,
  readAt: number,
  now: number,
): string | undefined {
  const time = timeAtWork(clockIn, serverNow, readAt, now);
  if (time === undefined) return undefined;
  const seconds = Math.floor(time / 1000);
  const minutes = Math.floor(seconds / 60);
  return `${Math.floor(minutes / 60)}:${twoDigits(minutes % 60)}:${twoDigits(seconds % 60)}`;
}

const times = madeOnce(
  (language: Language) =>
    new Intl.DateTimeFormat(localeOf(language), {
      timeZone: shopTimeZone,
      hour: '2-digit',
      minute: '2-digit',
    }),
);

/** The time of day as the stores' clocks show it, whatever zone the phone is set to. */
export function attendanceTime(instant: string, language: Language): string {
  return times(language).format(Date.parse(instant));
}

/** Cents of any size, as euros. */
export function attendanceMoney(minor: string | null, language: Language): string {
  if (minor === null || !/^\d+$/.test(minor)) return '—';
  return `${decimalEuros(minor, language === 'en' ? '.' : ',')} €`;
}
