const dates = [
  '{day} gen',
  '{day} feb',
  '{day} mar',
  '{day} apr',
  '{day} mag',
  '{day} giu',
  '{day} lug',
  '{day} ago',
  '{day} set',
  '{day} ott',
  '{day} nov',
  '{day} dic',
];

/** A day with its month's short name, as the language writes them: "5 mar", "5 mars". */
export function dayAndMonth(date: Date, day: number | string, t: (text: string) => string): string {
  return t(dates[date.getMonth()] as string).replace('{day}', String(day));
}
