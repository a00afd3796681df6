import { setAppLanguage } from './locale';
import { money } from './money';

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
