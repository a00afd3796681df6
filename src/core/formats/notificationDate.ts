const months = ['gen', 'feb', 'mar', 'apr', 'mag', 'giu', 'lug', 'ago', 'set', 'ott', 'nov', 'dic'];
const twoDigits = (value: number) => String(value).padStart(2, '0');

/** "05 mar, 09:07" in the phone's own time zone; "" for a time that can't be read. */
export function notificationDate(time: string): string {
  const date = new Date(time);
  if (Number.isNaN(date.getTime())) return '';
  const day = `${twoDigits(date.getDate())} ${months[date.getMonth()]}`;
  return `${day}, ${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;
}
