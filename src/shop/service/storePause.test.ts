/*
 * Checks that storePause keeps just the pauses that end after now, and that pauseNotice words the
 * end by its distance in calendar days.
 */
import { pauseNotice, storePause } from './storePause';

// The phone's own clock counts here, whatever its zone.
const at = (month: number, day: number, hour: number, minute = 0) =>
  new Date(2026, month - 1, day, hour, minute);
const now = at(12, 18, 15).getTime();

test.each([
  [at(12, 18, 18, 30).toISOString(), 'fino alle 18:30'],
  [at(12, 19, 9).toISOString(), 'fino a domani alle 09:00'],
  [at(12, 21, 10).toISOString(), 'fino al 21/12 alle 10:00'],
  ['9999-06-30T12:00:00.000Z', 'fino a nuovo avviso'],
])('tells a customer that orders pause until %s', (until, words) => {
  // Both pauses are set, and the notice speaks of the orders: they come before deliveries.
  const pause = storePause({ ordersPausedUntil: until, deliveryPausedUntil: until }, now);
  expect(pauseNotice(pause, now)).toBe(
    `Ordini in pausa ${words}. Il punto vendita non accetta ordini in questo momento.`,
  );
});

test('with only deliveries paused, takeaway stays open', () => {
  const pause = storePause({ deliveryPausedUntil: at(12, 18, 18).toISOString() }, now);
  expect(pauseNotice(pause, now)).toBe('Consegne in pausa fino alle 18:00. Puoi ordinare da asporto.');
});

// An end equal to now no longer counts, and 'domani' parses to NaN, which is greater than nothing.
test.each([new Date(now).toISOString(), '', 'domani', null])('a pause until %p is none', (until) => {
  expect(pauseNotice(storePause({ ordersPausedUntil: until }, now), now)).toBeNull();
});
