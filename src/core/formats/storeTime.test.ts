import { setAppLanguage } from './locale';
import { addDay, localDay, localInstant, localParts, storeMoment } from './storeTime';

test.each([
  ['2024-03-31', '01:59', '2024-03-31T00:59:00.000Z'],
  ['2024-03-31', '02:30', null],
  ['2024-03-31', '03:00', '2024-03-31T01:00:00.000Z'],
  ['2024-10-27', '02:00', '2024-10-27T00:00:00.000Z'],
  ['2024-10-27', '02:30', '2024-10-27T00:30:00.000Z'],
  ['2024-10-27', '03:00', '2024-10-27T02:00:00.000Z'],
  ['2026-01-15', '00:00', '2026-01-14T23:00:00.000Z'],
  ['2026-02-30', '12:00', null],
  ['2026-07-01', '24:00', null],
  ['2026-7-1', '12:00', null],
])('the stores’ clocks show %s %s at %s', (day, time, instant) => {
  expect(localInstant(day, time)?.toISOString() ?? null).toBe(instant);
});

test('reads any moment as the time-zone database tells it', () => {
  const expected = new Intl.DateTimeFormat('sv-SE', {
    timeZone: 'Europe/Brussels',
    dateStyle: 'short',
    timeStyle: 'short',
  });
  const start = Date.UTC(2025, 11, 30);
  for (let hour = 0; hour < 400 * 24; hour++) {
    const instant = new Date(start + hour * 3_600_000 + 59_999);
    const { day, time } = localParts(instant);
    expect(`${day} ${time}`).toBe(expected.format(instant));
  }
});

test('a summer evening in UTC is the next day in the stores, which begins at "00"', () => {
  const evening = new Date('2026-03-31T22:00:00Z');
  expect(localParts(evening)).toEqual({ day: '2026-04-01', time: '00:00' });
  expect(localDay(new Date('not a date'))).toBe('');
});

test('adds days across the change of clocks and the end of a month', () => {
  expect(addDay('2024-02-28', 2)).toBe('2024-03-01');
  expect(addDay('2026-03-30', -2)).toBe('2026-03-28');
});

test.each([
  ['it', '28/03/2027, 03:00:00'],
  ['fr', '28/03/2027 03:00:00'],
  ['en', '28/03/2027, 03:00:00'],
  ['es', '28/3/2027, 3:00:00'],
])('a moment to the second in "%s" is %s', (language, written) => {
  setAppLanguage(language);
  expect(storeMoment('2027-03-28T01:00:00Z')).toBe(written);
  expect(storeMoment(null)).toBe('—');
  setAppLanguage('it');
});
