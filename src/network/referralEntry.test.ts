import { act, renderHook } from '@testing-library/react-native';
import * as links from '#/platform/links';
import * as storage from '#/platform/secureStorage';
import { keystore } from '#dev/testing/keystore';
import { useNetworkReferralEntry } from './referralEntry';
import { referralEntryKey } from './referralLink';

jest.mock('#/platform/links');

const origin = 'https://api.zefo.test';
const link = (code: string) => `zarorevo://referral?ref=${code}`;
const kept = (code: string) => JSON.stringify({ code });
const key = referralEntryKey(origin);
let open: (link: string) => void;

beforeEach(() => {
  jest.mocked(links.launchLink).mockResolvedValue(null);
  jest.mocked(links.onLink).mockImplementation((received) => {
    open = received;
    return () => {};
  });
});

async function start() {
  const { result } = renderHook(() => useNetworkReferralEntry(origin));
  await act(async () => {});
  return result;
}

test('the invitation outlives the app until the enrolment has used it', async () => {
  keystore.set(key, kept('AB'));
  const view = await start();
  expect(view.current).toMatchObject({ entry: { code: 'AB' }, error: '', ready: true });
  await act(() => view.current.clear('CD'));
  expect(keystore.get(key)).toBe(kept('AB'));
  await act(() => view.current.clear('AB'));
  expect(keystore.size).toBe(0);
  expect(view.current.entry).toBeUndefined();
});

test('the link that started the app wins over what was kept, the latest link over all', async () => {
  keystore.set(key, kept('OLD'));
  jest.mocked(links.launchLink).mockResolvedValue(link('LAUNCH'));
  const view = await start();
  expect(view.current.entry).toEqual({ code: 'LAUNCH' });
  await act(async () => {
    open(link('FIRST'));
    open('zarorevo://orders');
    open(link('SECOND'));
  });
  expect(view.current).toMatchObject({ entry: { code: 'SECOND' }, ready: true });
  expect(keystore.get(key)).toBe(kept('SECOND'));
});

test.each([
  ['no JSON', () => void keystore.set(key, '{')],
  ['another value', () => void keystore.set(key, 'null')],
  [
    'a keystore that fails',
    () => void jest.mocked(storage.getItem).mockRejectedValueOnce(new Error('locked')),
  ],
])('an invitation that can’t be read is none, and keeps nobody out: %s', async (_case, spoil) => {
  spoil();
  const view = await start();
  expect(view.current).toMatchObject({ entry: undefined, error: '', ready: true });
  await expect(view.current.clear('AB')).resolves.toBeUndefined();
});

test('a link that goes wrong is told, and holds the enrolment back', async () => {
  const view = await start();
  await act(async () => open(link('AB')));
  expect(view.current).toMatchObject({ error: '', ready: true });

  await act(async () => open(link('a.b')));
  expect(view.current).toMatchObject({
    entry: { code: 'AB' },
    error: 'Link di invito non valido. Chiedi un nuovo link.',
    ready: false,
  });

  jest.mocked(storage.setItem).mockRejectedValue(new Error('full'));
  await act(async () => open(link('CD')));
  expect(view.current).toMatchObject({
    entry: { code: 'CD' },
    error: 'Impossibile conservare l’invito. Riapri il link prima di registrarti.',
    ready: false,
  });
});
