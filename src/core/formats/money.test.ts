import { setAppLanguage } from './locale';
import { grouped, money } from './money';

afterEach(() => setAppLanguage('it'));

test.each([
  ['it', '12.345,60 €', '-0,05 €'],
  ['fr', '12 345,60 €', '-0,05 €'],
  ['en', '€12,345.60', '-€0.05'],
  ['es', '12.345,60 €', '-0,05 €'],
])('writes euros as %s does', (language, large, negative) => {
  setAppLanguage(language);
  const plain = (text: string) => text.replace(/\s/g, ' ');
  expect(plain(money(1_234_560))).toBe(large);
  expect(plain(money(-5))).toBe(negative);
});

test.each([
  ['it', '1.234'],
  ['fr', '1 234'],
  ['en', '1,234'],
  ['es', '1.234'],
])('groups four digits in %s too', (language, written) => {
  setAppLanguage(language);
  expect(grouped(1234).replace(/\s/, ' ')).toBe(written);
  expect(money(123_456).replace(/\s/g, ' ')).toContain(written);
});

test('groups more digits than a number can hold', () => {
  const amount = '12345678901234567890123456789012345678';
  expect(grouped(BigInt(amount)).replaceAll('.', '')).toBe(amount);
  expect([grouped(-1_234_567n), grouped(-12_345_678_901_234_567_890n)]).toEqual([
    '-1.234.567',
    '-12.345.678.901.234.567.890',
  ]);
});
