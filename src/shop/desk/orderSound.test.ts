import { changed, mutations } from '#dev/testing/mutations';
import { observePendingOrders, orderAlertQuiet, orderSoundPreferences } from './orderSound';

const preferences = {
  soundEnabled: true,
  vibrationEnabled: true,
  quietHoursEnabled: true,
  quietHoursStart: '22:00',
  quietHoursEnd: '08:00',
  mutedTypes: [],
  timezone: 'Europe/Brussels',
};

test.each([
  ['22:00', '08:00', '23:30', true],
  ['22:00', '08:00', '00:10', true],
  ['22:00', '08:00', '07:59', true],
  ['22:00', '08:00', '08:00', false],
  ['08:00', '22:00', '08:00', true],
  ['08:00', '22:00', '22:00', false],
  ['12:00', '12:00', '03:00', true],
])('with silence from %s to %s, %s is quiet: %s', (quietHoursStart, quietHoursEnd, time, isQuiet) => {
  const hours = { ...preferences, quietHoursStart, quietHoursEnd };
  // In winter Brussels is an hour ahead of UTC.
  expect(orderAlertQuiet(hours, new Date(`2026-01-15T${time}:00+01:00`))).toBe(isQuiet);
  expect(orderAlertQuiet({ ...hours, quietHoursEnabled: false })).toBe(false);
});

test('preferences that can’t be followed are refused', () => {
  expect(orderSoundPreferences(preferences)).toBe(preferences);
  for (const fields of [{ quietHoursEnd: '24:00' }, { timezone: '' }, { timezone: 'Europe/Atlantis' }]) {
    expect(() => orderSoundPreferences(changed(preferences, fields))).toThrow();
  }
  for (const reply of mutations(preferences)) {
    try {
      orderAlertQuiet(orderSoundPreferences(reply));
    } catch (error) {
      expect(String(error)).toMatch(/INVALID_SOUND_PREFERENCES|^RangeError: Invalid time zone/);
    }
  }
});

test('an order is fresh once, until it has left the queue', () => {
  const seen = new Set<string>();
  const look = (...statuses: string[]) =>
    observePendingOrders(
      seen,
      statuses.map((status, id) => ({ id: String(id), status })),
    );
  expect(look('received', 'ready', 'received')).toEqual({ pending: 2, fresh: ['0', '2'] });
  expect(look('received', 'ready', 'accepted')).toEqual({ pending: 1, fresh: [] });
  expect(look('received', 'ready', 'received')).toEqual({ pending: 2, fresh: ['2'] });
});
