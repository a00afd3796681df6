/*
 * Tries the two readers of scanned staff codes with texts that must be read and texts that must be
 * refused. One activation payload is written in plain, encoded and linked forms that must all give
 * the same store, and each reader has one error code for whatever it refuses.
 */
import { parseEmployeeActivationQr, parseStoreClockQr } from './employeeQr';

const storeId = 'vesuvio-1';
const plain = JSON.stringify({ type: 'employee_activation', punto_vendita_id: storeId, nome: 'Caffè ÿ??>' });
const base64 = Buffer.from(plain).toString('base64');
const link = 'https://zefo.test/team?activate=';

test('the encoded code shows every sign that needs care', () => {
  // Guards the example itself: if its base64 had neither special sign nor padding, the cases below
  // would pass without trying them.
  expect(base64).toMatch(/[+/].*=$/);
});

test.each([
  ['plain', `  ${plain}\n`],
  ['base64', base64],
  ['base64url without padding', Buffer.from(plain).toString('base64url')],
  ['base64, escaped', encodeURIComponent(base64)],
  ['a link whose "+" reads as a blank', `${link}${base64}`],
  ['a link with the plain code', `HTTPS://zefo.test/team?activate=${encodeURIComponent(plain)}`],
])('reads an activation code: %s', (_form, text) => {
  expect(parseEmployeeActivationQr(text)).toEqual({ storeId });
});

// The length is taken before trimming, so a good code with 4096 blanks after it is refused. The
// text "null" has no brace in front and is read as base64, whose three bytes are not JSON.
test.each([
  ['two codes', `${link}${base64}&activate=${base64}`],
  ['a fragment', `${link}${base64}#top`],
  ['a user name', `${link.replace('zefo.test', 'anna@zefo.test')}${base64}`],
  ['no code', 'https://zefo.test/team'],
  ['no address', 'https://'],
  ['a broken escape', `${base64}%E0`],
  ['a clock code', plain.replace('activation', 'clock')],
  ['a store id with a slash', plain.replace(storeId, '../x')],
  ['too long a text', `${plain}${' '.repeat(4096)}`],
  ['null', 'null'],
  ['no text', ''],
  ['no text at all', undefined],
])('refuses an activation code: %s', (_form, text) => {
  expect(() => parseEmployeeActivationQr(text)).toThrow('INVALID_EMPLOYEE_QR');
});

test('reads the clock code, and nothing that only looks like it', () => {
  const clock = { type: 'employee_clock', punto_vendita_id: storeId, code: '0a1b2c3d4e5f' };
  expect(parseStoreClockQr(` ${JSON.stringify(clock)} `)).toEqual({ storeId, code: clock.code });
  // The last entry is a valid code padded with blanks to 4097 signs, so its length alone refuses
  // it.
  const others = [
    plain,
    'null',
    'not json',
    JSON.stringify({ ...clock, code: '0A1B2C3D4E5F' }),
    JSON.stringify({ ...clock, code: '0a1b2c3d4e5' }),
    JSON.stringify(clock).padEnd(4097),
  ];
  for (const other of others) expect(() => parseStoreClockQr(other)).toThrow('INVALID_CLOCK_QR');
});
