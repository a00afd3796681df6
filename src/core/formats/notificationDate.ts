import { dayAndMonth } from './dayAndMonth';
import { twoDigits } from './twoDigits';

/** "05 mar, 09:07" in the phone's own time zone; "" for a time that can't be read. */
export function notificationDate(time: string, t: (text: string) => string): string {
  const date = new Date(time);
  if (Number.isNaN(date.getTime())) return '';
  const day = dayAndMonth(date, twoDigits(date.getDate()), t);
  return `${day}, ${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;
}
