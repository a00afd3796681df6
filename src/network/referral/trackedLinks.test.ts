import { linkSource, linkStore, referralLink, savedLinks, shareTarget } from './trackedLinks';

jest.mock('#/member/inviteLink', () => ({
  INVITE_ORIGIN: 'https://invito.zefo.test',
  LEGACY_INVITE_ORIGINS: ['https://zefo.test'],
}));

const base = 'https://invito.zefo.test/accedi';
const none = { source: '', campaign: '' };

test('a link says where it was put, and goes whole into what is shared', () => {
  expect(referralLink('AB', none, 'whatsapp')).toBe(`${base}?ref=AB&source=whatsapp`);
  const link = referralLink('AB', { source: ' fb ', campaign: 'x y' }, 'custom');
  expect(link).toBe(`${base}?ref=AB&source=fb&campaign=x+y`);
  expect(() => referralLink('A.B', none, 'custom')).toThrow('INVITE_UNAVAILABLE');

  const text = `🔥 Scopri Nubix e guadagna cashback su ogni acquisto! ${link}`;
  expect(new URL(shareTarget('whatsapp', link) as string).searchParams.get('text')).toBe(text);
  expect(new URL(shareTarget('facebook', link) as string).searchParams.get('u')).toBe(link);
  expect(new URL(shareTarget('email', link) as string).searchParams.get('body')).toBe(text);
  expect(shareTarget('instagram', link)).toBeNull();
  expect([link, `${base}?ref=AB&source=custom`, 'nulla'].map(linkSource)).toEqual(['fb', '', '']);
});

test('the phone keeps the last twenty links, also long ones, and passes over what is none', async () => {
  const good = `${base}?ref=AB`;
  const kept = [
    good,
    'https://altri.test/accedi?ref=AB',
    7,
    good.padEnd(2049, 'x'),
    'https://zefo.test/accedi?r=1',
  ];
  expect(savedLinks(JSON.stringify(kept))).toEqual([good, 'https://zefo.test/accedi?r=1']);
  expect([savedLinks('{'), savedLinks('{}'), savedLinks(null)]).toEqual([[], [], []]);

  const store = linkStore('https://api.zefo.test', 'ABCDEF00-0000-4000-8000-000000000001');
  const long = Array.from({ length: 21 }, (_, i) => `${good}${i}`.padEnd(2048, 'x'));
  for (const link of long) await store.add(link);
  expect(await store.read()).toEqual(long.slice(1));
  await expect(store.add(`${long[0]}x`)).rejects.toThrow();
});
