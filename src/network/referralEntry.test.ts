import { act, renderHook } from '@testing-library/react-native';
import * as links from '#/platform/links';
import * as storage from '#/platform/secureStorage';
import { useNetworkReferralEntry } from './referralEntry';

jest.mock('#/platform/links');
jest.mock('#/platform/secureStorage');

const origin = 'https://api.zefo.test';
const link = (code: string) => `zarorevo://referral?ref=${code}`;
const kept = (code: string) => JSON.stringify({ code });
let stored: string | null;
let open: (link: string) => void;

beforeEach(() => {
  stored = null;
  jest.mocked(storage.getItem).mockImplementation(async () => stored);
  jest.mocked(storage.setItem).mockImplementation(async (_key, value) => {
    stored = value;
  });
  jest.mocked(storage.deleteItem).mockImplementation(async () => {
    stored = null;
  });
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
  stored = kept('AB');
  const view = await start();
  expect(view.current).toMatchObject({ entry: { code: 'AB' }, error: '', ready: true });
  await act(() => view.current.clear('CD'));
  expect(stored).toBe(kept('AB'));
  await act(() => view.current.clear('AB'));
  expect(stored).toBeNull();
  expect(view.current.entry).toBeUndefined();
});

test('the link that started the app wins over what was kept, the latest link over all', async () => {
  stored = kept('OLD');
  jest.mocked(links.launchLink).mockResolvedValue(link('LAUNCH'));
  const view = await start();
  expect(view.current.entry).toEqual({ code: 'LAUNCH' });
  await act(async () => {
    open(link('FIRST'));
    open('zarorevo://orders');
    open(link('SECOND'));
  });
  expect(view.current).toMatchObject({ entry: { code: 'SECOND' }, ready: true });
  expect(stored).toBe(kept('SECOND'));
});

test('whatever goes wrong is told, and holds the enrolment back', async () => {
  stored = 'no invitation';
  const view = await start();
  expect(view.current).toMatchObject({
    error: 'Invito salvato non disponibile. Riapri il link prima di registrarti.',
    ready: false,
  });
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
