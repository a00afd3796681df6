import { orderPhone } from './orderPhone';

test.each([
  ['0470 00 00 00', '+32470000000'],
  [' (04) 222.18/40 ', '+3242221840'],
  ['0039 06 1234567', '+39061234567'],
  ['32 470 00 00', '+324700000'],
  ['32 47 00 00', '+3232470000'],
  ['+44 20-7946-0000', '+442079460000'],
  ['   ', null],
  [null, null],
])('the phone %p is %p', (typed, saved) => {
  expect(orderPhone(typed)).toBe(saved);
});

test.each(['3200', '0470+000000', '0470 abc 000', '+0470000000', '0'.repeat(81), 470000000])(
  'the phone %p is refused',
  (typed) => {
    expect(() => orderPhone(typed)).toThrow('INVALID_CUSTOMER_PHONE');
  },
);
