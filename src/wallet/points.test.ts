import { nbValue } from './points';

test.each([
  ['0', 'it-IT', '0,00 €'],
  ['5', 'it-IT', '0,05 €'],
  ['99', 'en-GB', '0,99 €'],
  ['100000', 'es-ES', '1.000,00 €'],
  ['100000000', 'fr-BE', '1\u202f000\u202f000,00 €'],
  ['12345678901234567890123456789012345678', 'it-IT', '123.456.789.012.345.678.901.234.567.890.123.456,78 €'],
])('%s points are written as euros in %s', (points, locale, euros) => {
  expect(nbValue(points, locale)).toBe(euros.replace(' €', '\u00a0€'));
});
