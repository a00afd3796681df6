import { setAppLanguage } from '#/core/formats/locale';
import { mutations } from '#dev/testing/mutations';
import {
  isStillOffered,
  type PickupSlots,
  pickupDayLabel,
  pickupLabel,
  validPickupSlots,
} from './pickupTimes';

afterEach(() => setAppLanguage('it'));

test('writes a pickup by the stores’ clock, midnight as "00"', () => {
  expect(pickupLabel(null)).toBe('Appena pronto');
  expect(pickupLabel('2026-07-03T22:05:00Z')).toMatch(/^sab 4 lug.* 00:05$/);
  expect(pickupLabel('soon')).toBe('');
  setAppLanguage('en');
  expect(pickupLabel('2026-07-03T17:05:00Z')).toMatch(/^Fri.* 3 Jul.* 19:05$/);
});

const days = ['03', '04', '05', '06', '07', '08', '09'].map((date) => `2026-07-${date}`);
const slots = [
  { at: '2026-07-03T17:00:00.000Z', label: '19:00', remaining: 0 },
  { at: '2026-07-03T17:10:00.000Z', label: '19:10', remaining: 1 },
];
const reply: PickupSlots = { enabled: true, slots, days, day: '2026-07-03' };

test.each([
  ['a closed list with slots', { ...reply, enabled: false }],
  ['six days', { ...reply, days: days.slice(1), day: '2026-07-04' }],
  ['null for the days', { ...reply, days: null }],
  ['a day that is not among them', { ...reply, day: '2026-07-10' }],
  ['less than no places', { ...reply, slots: [{ ...slots[0], remaining: -1 }] }],
  ['a slot at no time', { ...reply, slots: [{ ...slots[0], at: 'presto' }] }],
])('refuses %s', (_what, answer) => {
  expect(validPickupSlots(reply)).toBe(true);
  expect(validPickupSlots({ ...reply, days: undefined })).toBe(true);
  expect(validPickupSlots(answer)).toBe(false);
});

test('takes or refuses whatever arrives, and never fails over it', () => {
  for (const answer of mutations(reply)) expect(typeof validPickupSlots(answer)).toBe('boolean');
});

test('a full slot can no longer be had', () => {
  expect(slots.map(({ at }) => isStillOffered(reply, at))).toEqual([false, true]);
});

test('names the pickup days', () => {
  expect(days.slice(0, 3).map(pickupDayLabel)).toEqual(['Oggi', 'Domani', '05/07']);
});
