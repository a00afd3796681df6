import { referralEntry, referralEntryKey, storedReferral } from './referralLink';

const origin = 'https://api.zefo.test';
const invites = 'https://invito.zefo.test';
const read = (link: string) => referralEntry(link, origin, invites);
const longest = 'A'.repeat(128);

test.each([
  ['zarorevo://referral?ref=AB12', 'AB12'],
  ['zarorevo://referral/register?sponsor=x_y-z', 'x_y-z'],
  [`${invites}/accedi?ref=%20AB%20&source=qr`, 'AB'],
  [`${invites}/accedi?ref=AB&ref=CD`, 'CD'],
  [`${invites}/accedi?ref=&r=AB`, 'AB'],
  [`${origin}/#/register?ref=AB`, 'AB'],
  [`${invites}/?r=X#?ref=Y`, 'Y'],
  [`${invites}/Ref?ref=${longest}`, longest],
])('%s invites with %s', (link, code) => {
  expect(read(link)).toEqual({ code });
});

test.each([
  'zarorevo://orders?ref=AB',
  `${invites}/Accedi?ref=AB`,
  `${invites}/accedi/?ref=AB`,
  'http://invito.zefo.test/accedi?ref=AB',
  'https://altri.zefo.test/accedi?ref=AB',
  'https://anna@invito.zefo.test/accedi?ref=AB',
  `${invites}/accedi?ref=AB&x=${'x'.repeat(4096)}`,
  `${invites}/accedi`,
  'ref=AB',
])('%.60s is no invitation', (link) => {
  expect(read(link)).toBeNull();
});

test.each(['ref=%20', `ref=${longest}A`, 'ref=a.b&r=AB'])('an invitation with %.20s is refused', (query) => {
  expect(() => read(`${invites}/accedi?${query}`)).toThrow('INVALID_REFERRAL_LINK');
});

test('a stored invitation holds its code and nothing else', () => {
  expect(storedReferral('{"code":"AB"}')).toEqual({ code: 'AB' });
  expect(() => storedReferral('{"code":"AB","at":1}')).toThrow('INVALID_REFERRAL_LINK');
  expect(referralEntryKey('https://a.b')).toBe('zefo-referral-entry-v1-68747470733a2f2f612e62');
  expect(() => referralEntryKey('https://a.b/')).toThrow('INVALID_ORIGIN');
});
