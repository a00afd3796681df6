import { twoDigits } from './twoDigits';

const months = ['gen', 'feb', 'mar', 'apr', 'mag', 'giu', 'lug', 'ago', 'set', 'ott', 'nov', 'dic'];

/** "05 mar, 09:07" in the phone's own time zone; "" for a time that can't be read. */
export function notificationDate(time: string): string {
  const date = new Date(time);
  if (Number.isNaN(date.getTime())) return '';
  const day = `${twoDigits(date.getDate())} ${months[date.getMonth()]}`;
  return `${day}, ${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;
}
