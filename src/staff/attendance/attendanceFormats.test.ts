import { attendanceElapsed, attendanceMoney, attendanceTime } from './attendanceFormats';

const hour = 3_600_000;

/** What a phone shows whose own clock says something else: it was read an hour ago, by that clock. */
test.each([
  ['a day', '2027-01-15T16:30:00Z', '2027-01-15T18:34:05Z', '3:04:05', '17:30'],
  ['a night', '2027-01-15T22:00:00+01:00', '2027-01-16T02:00:00+01:00', '5:00:00', '22:00'],
  ['the night with an hour twice', '2026-10-25T00:30:00Z', '2026-10-25T01:30:00Z', '2:00:00', '02:30'],
  ['its second 02:30', '2026-10-25T01:30:00Z', '2026-10-25T02:00:00Z', '1:30:00', '02:30'],
  ['the night that lacks an hour', '2027-03-28T00:59:59Z', '2027-03-28T01:00:00Z', '1:00:01', '01:59'],
  ['a forgotten shift', '2027-01-14T09:00:00Z', '2027-01-15T09:00:00Z', '25:00:00', '10:00'],
])('%s at work', (_case, clockIn, serverNow, elapsed, since) => {
  for (const readAt of [0, Date.parse(serverNow) + 9 * hour]) {
    expect(attendanceElapsed(clockIn, serverNow, readAt, readAt + hour)).toBe(elapsed);
  }
  expect(attendanceTime(clockIn, 'it')).toBe(since);
});

test('a phone’s clock that was set back takes nothing away, and nobody began in the future', () => {
  const [one, two] = ['2027-01-15T10:00:00Z', '2027-01-15T11:02:05Z'];
  expect(attendanceElapsed(one, two, hour, 0)).toBe('1:02:05');
  expect(attendanceElapsed(two, one, 0, 0)).toBeUndefined();
});

test.each([
  ['1234', 'it', '12,34 €'],
  ['007', 'en', '0.07 €'],
  ['123456789012345678901234567890', 'fr', '1234567890123456789012345678,90 €'],
  ['-5', 'it', '—'],
  ['1.5', 'it', '—'],
] as const)('%s cents in %s are %s', (minor, language, text) => {
  expect(attendanceMoney(minor, language)).toBe(text);
});
