import type { PersonalExportPage, PersonalPrivacyView } from '#/member/accountViews';
import { pickFolder } from '#/platform/pickedFolder';
import { collectPersonalExport, savePersonalExport } from './personalExport';

jest.mock('#/platform/pickedFolder', () => ({ pickFolder: jest.fn() }));

const asOf = '2026-12-31T10:00:00.000Z';
const accountId = '1c9e7a34-5b60-4d2f-8e13-7a4f90c6b101';
const going = new AbortController().signal;

const privacy = {
  profile: { accountId },
  collectedAt: asOf,
  datasets: [
    { id: 'consents', state: 'ready' },
    { id: 'transactions', state: 'unavailable' },
    { id: 'audit', state: 'ready' },
  ],
  omitted: ['Fotografie'],
} as PersonalPrivacyView;

type Page = Partial<PersonalExportPage> & { ids?: (string | number)[]; filling?: string };

/** Serves each dataset its pages in their order; they need no more of an item than its id. */
function pages(given: Record<string, Page[]>) {
  const left = structuredClone(given);
  return async (dataset: string) => {
    const { ids = [], filling, ...page } = left[dataset]?.shift() ?? {};
    const items = ids.map((id) => ({ id: String(id), filling }));
    return { accountId, dataset, asOf, state: 'ready', items, nextCursor: null, ...page } as never;
  };
}

const collect = (given: Record<string, Page[]>) => collectPersonalExport(privacy, going, pages(given));

test('all pages of what can be read are collected, and a dataset that closes meanwhile is empty', async () => {
  const progress = jest.fn();
  const readPage = pages({
    consents: [{ ids: ['a'], nextCursor: 'a' }, { state: 'not_migrated' }],
    audit: [{ ids: ['a', 'b'], nextCursor: 'b' }, { ids: ['c'] }],
  });
  const data = await collectPersonalExport(privacy, going, readPage, progress);
  expect(data).toMatchObject({ complete: false, cutoff: asOf, omitted: ['Fotografie'] });
  expect(data.datasets.map(({ id, state, items }) => [id, state, items.map((item) => item.id)])).toEqual([
    ['consents', 'not_migrated', []],
    ['transactions', 'unavailable', []],
    ['audit', 'ready', ['a', 'b', 'c']],
  ]);
  expect(progress).toHaveBeenLastCalledWith(4);
});

const many = (count: number) => Array.from({ length: count }, (_, i) => i);

test.each<[string, string, Page[]]>([
  ['EXPORT_INVALID_PAGE', 'an item twice', [{ ids: ['a'], nextCursor: 'a' }, { ids: ['a'] }]],
  [
    'EXPORT_INVALID_PAGE',
    'a cursor twice',
    [
      { ids: ['a'], nextCursor: 'x' },
      { ids: ['b'], nextCursor: 'x' },
    ],
  ],
  ['EXPORT_IDENTITY_CHANGED', 'another account', [{ accountId: 'b' }]],
  ['EXPORT_IDENTITY_CHANGED', 'another moment', [{ asOf: '2027-01-01T00:00:00Z' }]],
  ['EXPORT_TOO_LARGE', 'too many items', [{ ids: many(20_001) }]],
  ['EXPORT_TOO_LARGE', 'too long a text', [{ ids: [1], filling: 'x'.repeat(2_666_667) }]],
])('%s for %s', async (code, _what, consents) => {
  await expect(collect({ consents })).rejects.toThrow(code);
});

test('20,000 items are not too many', async () => {
  await expect(collect({ consents: [{ ids: many(20_000) }] })).resolves.toBeDefined();
});

test('the file is written once there is a folder, unless its member has left', async () => {
  const data = await collect({});
  const write = jest.fn(async () => {});
  const pick = jest.mocked(pickFolder);
  pick.mockResolvedValueOnce(null);
  await expect(savePersonalExport(data, going)).resolves.toBe('cancelled');
  pick.mockResolvedValue({ write });
  await expect(savePersonalExport(data, AbortSignal.abort())).resolves.toBe('cancelled');
  expect(write).not.toHaveBeenCalled();
  await expect(savePersonalExport(data, going)).resolves.toBe('saved');
  expect(write).toHaveBeenCalledWith(
    expect.stringMatching(/^ZEFO-dati-personali-\d{4}-\d\d-\d\dT\d\d-\d\d-\d\d-\d{3}Z$/),
    'application/json',
    JSON.stringify(data, null, 2),
  );
  write.mockRejectedValueOnce(new Error('full'));
  await expect(savePersonalExport(data, going)).rejects.toThrow('EXPORT_SAVE_FAILED');
});
