/*
 * Checks how replies about the member's account are validated and how they are requested. Small
 * factories give a sound profile, privacy view and export page, and each case changes one thing in
 * a fresh copy to see whether it is still accepted. The reading tests hand in their own request
 * function, so nothing goes over the network.
 */
import { changed, failuresOnMutations } from '#dev/testing/mutations';
import {
  readAccountView,
  readPersonalExportPage,
  validatePersonalExport,
  validatePersonalProfile,
  validatePrivacyData,
} from './accountViews';

const id = '5a1c0d3e-7b42-4f19-8e60-2c9d4b7a1f05';
/**
 * Differs from `id` in the last digit only, and comes second in the export page, which makes it
 * the cursor.
 */
const other = '5a1c0d3e-7b42-4f19-8e60-2c9d4b7a1f06';
/**
 * Has microseconds, which a Date would cut to milliseconds. The request further down must carry it
 * unchanged.
 */
const noon = '2024-03-01T12:00:00.123456+00:00';

/**
 * Several fields are null and still sound: the field has to be there, not its value. 1988 was a
 * leap year, so this birthday exists, while the same day in 1989 is refused below. The line break
 * in the address is allowed.
 */
const details = () => ({
  fullName: 'Giulia Ferrari',
  phone: '+32 470 41 28 16',
  username: null,
  birthDate: '1988-02-29',
  gender: 'female',
  householdSize: 3,
  dietaryPreferences: ['vegetarian'],
  favoriteCuisines: null,
  preferredOrderTime: 'dinner',
  address: 'Rue Saint-Gilles 4\nBte 2',
  city: null,
  postalCode: '4000',
  country: 'Belgio',
  avatarUrl: null,
  preferredLanguage: 'it',
  marketingConsent: false,
  jackpotPublic: true,
});

/**
 * An empty display name passes. The revision belongs to "editable": a read-only profile is
 * accepted only without one.
 */
const profile = () => ({
  accountId: id,
  memberId: id,
  displayName: '',
  email: 'giulia@zefo.test',
  locale: 'it',
  detailsState: 'ready',
  details: details(),
  editing: 'editable',
  revision: 3,
});

const privacy = () => ({
  profile: profile(),
  collectedAt: noon,
  datasets: ['audit', 'orders', 'transactions', 'consents'].map((name) => ({ id: name, state: 'ready' })),
  omitted: ['Fotografie'],
});

/**
 * The cursor is the id of the last item, and the items have the form of the dataset named above
 * them. The cases below break these ties one at a time.
 */
const page = () => ({
  accountId: id,
  dataset: 'transactions',
  asOf: noon,
  state: 'ready',
  items: [id, other].map((item) => ({
    id: item,
    createdAt: noon,
    direction: 'credit',
    kind: 'commission',
    points: '12',
    level: 1,
    orderId: null,
  })),
  nextCursor: other,
});

type Changes = Record<string, unknown>;

/**
 * Takes any throw as a refusal. Which error it is gets checked apart, with the broken replies.
 */
function accepts(validate: (value: unknown) => unknown, reply: unknown): boolean {
  try {
    validate(reply);
    return true;
  } catch {
    return false;
  }
}

/**
 * The two go together: details that were not migrated are null, and leaving the field out is
 * refused.
 */
const notMigrated = { detailsState: 'not_migrated', details: null };

test.each<[string, boolean, Changes]>([
  ['as it is', true, {}],
  ['read-only, without a revision', true, { editing: 'read_only', revision: undefined }],
  ['read-only, with a revision', false, { editing: 'read_only' }],
  ['editable without a membership', false, { ...notMigrated, memberId: null }],
  ['not migrated', true, notMigrated],
  ['not migrated, the details missing', false, { ...notMigrated, details: undefined }],
  ['details without a city', false, { 'details.city': undefined }],
  ['a form feed in the name', false, { displayName: 'Giulia\f' }],
  ['an unknown gender', false, { 'details.gender': 'x' }],
  ['a birthday that never was', false, { 'details.birthDate': '1989-02-29' }],
  ['a photo without encryption', false, { 'details.avatarUrl': 'http://zefo.test/1.jpg' }],
])('the profile, %s', (_, expected, changes) => {
  // A dotted name reaches into the nested details. "Not migrated" passes by itself, so in
  // "editable without a membership" it is the null memberId that decides.
  expect(accepts(validatePersonalProfile, changed(profile(), changes))).toBe(expected);
});

test('the profile keeps its own fields only, and forgives what the app does not know yet', () => {
  // Unknown fields are dropped at both levels. An unknown language becomes null and the profile
  // stays usable, whereas an unknown gender refuses the whole reply.
  const reply = { ...profile(), secret: 1, details: { ...details(), preferredLanguage: 'de', secret: 1 } };
  expect(validatePersonalProfile(reply)).toEqual({
    ...profile(),
    details: { ...details(), preferredLanguage: null },
  });
});

test('a privacy view names every dataset once', () => {
  expect(validatePrivacyData(privacy())).toEqual(privacy());
  // Renaming "audit" leaves "orders" there twice and "audit" missing, with the number of datasets
  // still at four.
  expect(accepts(validatePrivacyData, changed(privacy(), { 'datasets.0.id': 'orders' }))).toBe(false);
});

test.each<[string, boolean, Changes]>([
  ['as it is', true, {}],
  ['a cursor that is not the last item', false, { nextCursor: id }],
  ['an item twice', false, { 'items.0.id': other }],
  ['a level of 0', false, { 'items.0.level': 0 }],
  ['items of another dataset', false, { dataset: 'orders' }],
  ['not ready, with items', false, { state: 'unavailable' }],
])('an export page, %s', (_, expected, changes) => {
  // For "an item twice" the first item takes the id of the last, so the cursor still fits and only
  // the repeat is wrong. For "items of another dataset" the name alone changes, and transactions
  // don't pass as orders.
  expect(accepts(validatePersonalExport, changed(page(), changes))).toBe(expected);
});

test('broken replies are refused with the one told error', () => {
  // A single entry: however a reply is broken, callers meet the same error, not a TypeError from
  // deep inside the validator.
  const told = ['ApiError: MEMBER_API_ERROR'];
  expect(failuresOnMutations(privacy(), validatePrivacyData)).toEqual(told);
  expect(failuresOnMutations(page(), validatePersonalExport)).toEqual(told);
});

describe('reading', () => {
  const origin = 'https://api.zefo.test';
  const getToken = async () => 'token';
  const { signal } = new AbortController();

  test('a reply may be as long as its limit, and no longer', async () => {
    // With its quotation marks the text is 6 characters long, so a limit of 6 just lets it through
    // and 5 refuses it as a bad reply, with status 502.
    const text = JSON.stringify('1234');
    const read = (limit: number) =>
      readAccountView(
        origin,
        getToken,
        signal,
        { view: 'social' },
        (value) => value,
        async () => new Response(text),
        limit,
      );
    await expect(read(6)).resolves.toBe('1234');
    await expect(read(5)).rejects.toMatchObject({ status: 502 });
  });

  test('export pages are asked for as of one moment', async () => {
    const request = jest.fn(async (_url: string) => new Response(JSON.stringify(page())));
    await readPersonalExportPage(origin, getToken, signal, 'transactions', noon, other, request);
    const asked = new URL(request.mock.calls[0]?.[0] ?? '');
    // The plus sign in the time must have been encoded: left bare, it would be read back from the
    // address as a blank. The order of the parameters counts too.
    expect([...asked.searchParams]).toEqual([
      ['view', 'export'],
      ['dataset', 'transactions'],
      ['asOf', noon],
      ['beforeId', other],
    ]);

    // A bare day is no moment. The call must answer with a rejected promise and not throw at once,
    // since it is made outside the expectation.
    const unsound = readPersonalExportPage(
      origin,
      getToken,
      signal,
      'orders',
      '2024-03-01',
      undefined,
      request,
    );
    await expect(unsound).rejects.toMatchObject({ status: 400 });
    // Still the one request of the first read: the unsound one was refused before anything was
    // sent.
    expect(request).toHaveBeenCalledTimes(1);
  });
});
