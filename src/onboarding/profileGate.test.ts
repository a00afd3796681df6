/*
 * Pins down which names and phones complete a profile, and which way an order is sent depending on
 * membership and those details.
 */
import type { PersonalProfileView } from '#/member/accountViews';
import { orderGate, profileGate, validFullName, validPhone } from './profileGate';

// The tab is removed as a control character before the words are split, so "Anna\tRossi" becomes
// the single word "AnnaRossi". The long name has 50 + 1 + 50 = 101 characters, one over the limit.
test.each([
  ['Anna Rossi', true],
  ['A b', true],
  ['Ανna Ρossi', true],
  ['Żółć Łaska', true],
  ['Anna', false],
  ['Anna 2', false],
  ['Anna\tRossi', false],
  [`${'a'.repeat(50)} ${'b'.repeat(50)}`, false],
  [null, false],
])('the name %j', (name, valid) => expect(validFullName(name)).toBe(valid));

test.each([
  ['+32 470 12 34 56', true],
  ['0470/12.34.56', true],
  ['(04) 70-123456', true],
  ['0470+123456', false],
  ['1234567', false],
  ['1234567890123456', false],
  ['0470 12 34 5x', false],
])('the phone %j', (phone, valid) => expect(validPhone(phone)).toBe(valid));

test('the gate names what is missing', () => {
  expect(profileGate(null, null)).toEqual({ complete: false, missing: ['name', 'phone'] });
  expect(profileGate('Anna Rossi', null).missing).toEqual(['phone']);
  expect(profileGate('Anna Rossi', '+32 470 12 34 56').complete).toBe(true);
});

test.each([
  ['join', null, null],
  ['profile', 'a4d81f6e-903b-4c57-b2e8-16f7c05d3b01', { fullName: 'Anna Rossi', phone: null }],
  ['open', 'a4d81f6e-903b-4c57-b2e8-16f7c05d3b01', { fullName: 'Anna Rossi', phone: '0470 12 34 56' }],
  ['open', 'a4d81f6e-903b-4c57-b2e8-16f7c05d3b01', null],
])('an order finds the way %s', (way, memberId, details) => {
  // The cast allows a partial view, as `orderGate` reads just these two fields.
  expect(orderGate({ memberId, details } as PersonalProfileView)).toBe(way);
});
