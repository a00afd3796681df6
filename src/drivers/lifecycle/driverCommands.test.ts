/*
 * Tests which commands and preferences are accepted, without any request. A few valid samples are
 * built first, and the tests spread them and spoil one thing at a time. Since a sample is
 * otherwise valid, a refusal can be put down to that one change.
 */
import {
  defaultDriverPreferences,
  driverLifecycleCommand,
  validateDriverPreferences,
} from './driverCommands';

const id = '3F6C1D52-8A0E-4B7F-9C35-51D2E8A4F701';
/**
 * The highest revision allowed; one more is refused below.
 */
const common = { merchantId: id, requestKey: id, expectedRevision: 2_147_483_646 };
const apply = { ...common, action: 'apply', vehicleType: 'bici' };
const save = { ...common, action: 'preferences', preferences: defaultDriverPreferences() };
/**
 * The binding has the greatest length allowed, 220 characters.
 */
const decide = {
  ...common,
  action: 'driverLifecycle',
  decision: 'approve',
  driverUserId: id,
  expectedBinding: 'x'.repeat(220),
};
const preferences = defaultDriverPreferences();
/**
 * Changes Monday alone, so the other days stay valid.
 */
const monday = (hours: object) => ({
  ...preferences,
  availabilityHours: { ...preferences.availabilityHours, Monday: hours },
});

test('takes each side’s commands', () => {
  for (const command of [apply, save, { ...common, action: 'setOnline', declaredOnline: false }]) {
    expect(() => driverLifecycleCommand(command)).not.toThrow();
    expect(() => driverLifecycleCommand(command, true)).toThrow('INVALID_DRIVER_LIFECYCLE');
  }
  expect(() => driverLifecycleCommand(decide, true)).not.toThrow();
  expect(() => driverLifecycleCommand(decide)).toThrow('INVALID_DRIVER_LIFECYCLE');
});

// The last column says on which side the command is checked. `toString` is tried as a vehicle
// because plain objects inherit that name, and a lookup by key would find it.
test.each([
  ['an extra field', { ...apply, preferences }, false],
  ['a missing field', { ...common, action: 'apply' }, false],
  ['missing preferences', { ...common, action: 'preferences' }, false],
  ['an unknown vehicle', { ...apply, vehicleType: 'toString' }, false],
  ['a revision that is too high', { ...apply, expectedRevision: 2_147_483_647 }, false],
  ['a revision in digits', { ...apply, expectedRevision: '3' }, false],
  ['the decision in the wrong place', { ...decide, action: 'approve' }, true],
  ['no binding', { ...decide, expectedBinding: '' }, true],
  ['too long a binding', { ...decide, expectedBinding: 'x'.repeat(221) }, true],
])('refuses %s', (_name, command, manager) => {
  expect(() => driverLifecycleCommand(command, manager)).toThrow('INVALID_DRIVER_LIFECYCLE');
});

test('wrong preferences have a failure of their own', () => {
  // Null gets past the command's own check, which only asks that preferences be there, and fails
  // in the one after it.
  for (const wrong of [null, { ...preferences, workingDays: [7] }]) {
    const command = { ...save, preferences: wrong };
    expect(() => driverLifecycleCommand(command)).toThrow('INVALID_DRIVER_PREFERENCES');
  }
});

test('preferences are saved in one form', () => {
  const { workingDays, ...others } = preferences;
  const saved = validateDriverPreferences({ ...others, workingDays: [6, 1, 1] });
  // Compared as JSON because that shows the order of keys too: the days are given last and come
  // out first.
  expect(JSON.stringify(saved)).toBe(JSON.stringify({ workingDays: [1, 6], ...others }));
});

// The eight days are all the same valid one: the length counts before repeats are dropped. The
// least distance of 10.5 fails against the default greatest of 10.
test.each([
  ['eight days', { ...preferences, workingDays: [1, 1, 1, 1, 1, 1, 1, 1] }],
  ['a night', monday({ enabled: true, start: '23:00', end: '09:00' })],
  ['no time at all', monday({ enabled: true, start: '09:00', end: '09:00' })],
  ['an extra field', monday({ enabled: true, start: '09:00', end: '10:00', pause: 0 })],
  ['a distance below the least', { ...preferences, minDeliveryDistanceKm: 10.5 }],
  ['too long a way', { ...preferences, maxDeliveryDistanceKm: 100.5 }],
  ['no distance', { ...preferences, maxDeliveryDistanceKm: Number.NaN }],
])('refuses preferences with %s', (_name, wrong) => {
  expect(() => validateDriverPreferences(wrong)).toThrow('INVALID_DRIVER_PREFERENCES');
});
