import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import {
  type HomeContent,
  type HomeStoryGroup,
  readHomeContent,
  readHomeScreen,
  safeHomeImage,
  storyOrder,
  validateHomeContent,
  validateHomeScreen,
} from './homeContent';

const { origin, getToken } = signedIn(createCircuit(), 'Giulia Ferrari');
const { signal } = new AbortController();
let content: HomeContent;

beforeAll(async () => {
  content = await readHomeContent(origin, getToken, signal);
});

/** The content with one value changed, named by its path. */
function changed(path: string, value: unknown): unknown {
  const copy = structuredClone(content);
  const names = path.split('.');
  const last = names.pop() as string;
  let at = copy as unknown as Record<string, never>;
  for (const name of names) at = at[name] as never;
  (at as Record<string, unknown>)[last] = value;
  return copy;
}

test.each([
  ['adsServing', true],
  ['expiring', []],
  ['settings.show_ads', 'true'],
  ['settings.show_more', true],
  ['stores.0.imageUrl', 'https://cdn.zefo.test'],
  ['stores.0.imageUrl', 'http://cdn.zefo.test/a.jpg'],
  ['stores.0.imageUrl', 'https://anna@cdn.zefo.test/a.jpg'],
  ['stores.0.latitude', 91],
  ['community', Array.from({ length: 13 }, () => ({}))],
  ['promos.0.bonusPoints', '+5'],
  ['promos.0.multiplier', '2.'],
  ['stories.0.stories.0.storeId', 'another'],
  ['stories.0.stories.0.durationSeconds', 0],
  ['stories.0.stories.0.native', 'yes'],
])('refuses content whose %s is %j', (path, value) => {
  expect(() => validateHomeContent(changed(path, value))).toThrow('MEMBER_API_ERROR');
});

test.each([
  ['settings', null],
  ['stores.0.imageUrl', 'https://cdn.zefo.test/a%20b.jpg?w=2'],
  ['promos.0.bonusPoints', '0'],
  ['promos.0.multiplier', '1.5'],
])('takes content whose %s is %j', (path, value) => {
  const given = changed(path, value);
  expect(validateHomeContent(given)).toBe(given);
});

test('writes a picture’s address as the standard does', () => {
  expect(safeHomeImage('https://CDN.zefo.test/a b.jpg')).toBe('https://cdn.zefo.test/a%20b.jpg');
  expect(safeHomeImage('https://cdn.zefo.test/a/../b.jpg')).toBe('https://cdn.zefo.test/b.jpg');
  expect(safeHomeImage(`https://cdn.zefo.test/${'a'.repeat(2048)}`)).toBeNull();
});

test('reads the whole home, and refuses one with an invitation that can’t be', async () => {
  const home = await readHomeScreen(origin, getToken, signal);
  expect(home.invite.code).toBeTruthy();
  expect(Object.keys(home)).toEqual(['content', 'me', 'wallet', 'profile', 'invite']);
  expect(() => validateHomeScreen({ ...home, invite: { ...home.invite, needsProfile: true } })).toThrow();
  expect(() => validateHomeScreen({ ...home, me: { ...home.me, balancePoints: '1.5' } })).toThrow();
});

test('stories not yet seen come first, then the nearer store', () => {
  const group = (storeId: string, hasUnviewed: boolean | null, latitude: number | null) =>
    ({ storeId, hasUnviewed, latitude, longitude: latitude && 5 }) as HomeStoryGroup;
  const groups = [group('seen', null, 50), group('far', true, 52), group('near', true, 51)];
  const ids = (ordered: HomeStoryGroup[]) => ordered.map(({ storeId }) => storeId);
  expect(ids(storyOrder(groups))).toEqual(['far', 'near', 'seen']);
  expect(ids(storyOrder(groups, { latitude: 50, longitude: 5 }))).toEqual(['near', 'far', 'seen']);
});
