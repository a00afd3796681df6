const wallClock = new Intl.DateTimeFormat('sv-SE', {
  timeZone: 'Europe/Brussels',
  dateStyle: 'short',
  timeStyle: 'short',
});

/** The instant at which the stores' clocks show this time, so many days from now. */
export function storeTime(now: number, days: number, time: string): string {
  const [date] = wallClock.format(now + days * 24 * 3_600_000).split(' ');
  const winter = Date.parse(`${date}T${time}:00+01:00`);
  const summer = winter - 3_600_000;
  return new Date(wallClock.format(summer).endsWith(time) ? summer : winter).toISOString();
}
