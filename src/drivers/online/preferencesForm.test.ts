import { type DriverPreferences, defaultDriverPreferences } from '../lifecycle/driverCommands';
import { editedPreferences } from './preferencesForm';

const usual = defaultDriverPreferences();

test.each([
  ['2,5', '7.5', [2.5, 7.5]],
  ['0', '100', [0, 100]],
  ['0', '101', undefined],
  ['0', '1000', undefined],
  ['0', '5.', undefined],
  ['-1', '5', undefined],
  ['', '5', undefined],
  ['6', '5', undefined],
])('distances from "%s" to "%s" are saved as %p', (least, most, saved) => {
  const edited = editedPreferences(usual, least, most);
  expect(edited && [edited.minDeliveryDistanceKm, edited.maxDeliveryDistanceKm]).toEqual(saved);
});

test('days are saved in their order, and the hours of a day that is off must be sound too', () => {
  const edited: DriverPreferences = { ...usual, workingDays: [1, 0] };
  expect(editedPreferences(edited, '0', '10')?.workingDays).toEqual([0, 1]);
  const Sunday = { enabled: false, start: '10:00', end: '10:00' };
  const wrong = { ...edited, availabilityHours: { ...usual.availabilityHours, Sunday } };
  expect(editedPreferences(wrong, '0', '10')).toBeUndefined();
});
