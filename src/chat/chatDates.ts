import { dayAndMonth } from '#/core/formats/dayAndMonth';
import { twoDigits } from '#/core/formats/twoDigits';
import { asWritten, filled, type Translate } from '#/i18n/filled';
import type { Presence } from '#/member/chatClient';

type Moment = Date | number;

const weekdays = ['domenica', 'lunedì', 'martedì', 'mercoledì', 'giovedì', 'venerdì', 'sabato'];
const dayLength = 86_400_000;

const timeOf = (date: Date) => `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;
const midnight = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate()).getTime();

/** Null for a text that is no date. */
function dateOf(text: string | null | undefined): Date | null {
  const date = new Date(text || Number.NaN);
  return Number.isNaN(date.getTime()) ? null : date;
}

/** By the phone's calendar: rounded, since some days have 23 or 25 hours. */
function daysSince(date: Date, now: Moment): number {
  return Math.round((midnight(new Date(now)) - midnight(date)) / dayLength);
}

export function isSameDay(one: string, other: string): boolean {
  return midnight(new Date(one)) === midnight(new Date(other));
}

function inFull(date: Date, now: Moment, t: Translate): string {
  const day = dayAndMonth(date, date.getDate(), t);
  const year = date.getFullYear();
  return year === new Date(now).getFullYear() ? day : `${day} ${year}`;
}

const weekdayOf = (date: Date, t: Translate) => t(weekdays[date.getDay()] as string);

/** "Oggi", "Ieri", a weekday, or the date. */
export function dayLabel(at: string, now: Moment, t: Translate = asWritten): string {
  const date = dateOf(at);
  if (!date) return '';
  const days = daysSince(date, now);
  if (days === 0) return t('Oggi');
  if (days === 1) return t('Ieri');
  return days > 1 && days < 7 ? weekdayOf(date, t) : inFull(date, now, t);
}

/** When something was last said, as short as the list of conversations needs it. */
export function chatListTime(at: string | null, now: Moment, t: Translate = asWritten): string {
  const date = dateOf(at);
  if (!date) return '';
  const days = daysSince(date, now);
  if (days <= 0) return timeOf(date);
  if (days === 1) return t('Ieri');
  if (days < 7) return weekdayOf(date, t).slice(0, 3);
  return `${twoDigits(date.getDate())}/${twoDigits(date.getMonth() + 1)}`;
}

export function presenceLabel(
  peer: Presence | null | undefined,
  now: Moment,
  t: Translate = asWritten,
): string {
  if (peer?.online) return t('online');
  const date = dateOf(peer?.lastSeenAt);
  if (!date) return '';
  return filled(t('ultimo accesso {day} alle {time}'), { day: dayOfVisit(date, now, t), time: timeOf(date) });
}

function dayOfVisit(date: Date, now: Moment, t: Translate): string {
  const days = daysSince(date, now);
  if (days === 0) return t('oggi');
  if (days === 1) return t('ieri');
  if (days > 1 && days < 7) return weekdayOf(date, t);
  return filled(t('il {date}'), { date: inFull(date, now, t) });
}

export const muteChoices = [
  { key: '8h', label: '8 ore' },
  { key: '1w', label: '1 settimana' },
  { key: 'always', label: 'Sempre' },
] as const;

export function muteLabel(
  mutedUntil: string | null | undefined,
  now: Moment,
  t: Translate = asWritten,
): string {
  if (mutedUntil === 'always') return t('Silenziata');
  const end = dateOf(mutedUntil);
  if (!end || end.getTime() <= new Date(now).getTime()) return '';
  const day = daysSince(end, now) === 0 ? '' : `${inFull(end, now, t).toLowerCase()} `;
  return filled(t('Silenziata fino a {time}'), { time: `${day}${timeOf(end)}` });
}
