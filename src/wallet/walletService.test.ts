import { changed } from '#dev/testing/mutations';
import { changeWalletContact, readWalletPulse, readWalletScreen, readWalletView } from './walletService';

const origin = 'https://api.zefo.test';
const getToken = async () => 'token';
const id = '5A1c0d3e-7b42-4f19-8e60-2c9d4b7a1f05';
const orderId = '7b1c0d3e-7b42-4f19-8e60-2c9d4b7a1f05';

const movement = {
  id,
  direction: 'credit',
  kind: 'cashback',
  points: '65',
  level: null,
  createdAt: '2026-12-01T10:00:00Z',
  orderId,
};
const detail = {
  movement,
  related: [movement],
  order: {
    id: orderId,
    merchantName: null,
    customerName: 'Giulia',
    amountMinor: '1300',
    status: 'collected',
    limited: false,
    pointsSpent: '0',
    cashbackPoints: '65',
    lines: [{ name: 'Margherita', quantity: 1, totalMinor: '1300' }],
  },
};
const contacts = {
  state: 'ready',
  memberId: id,
  items: [
    {
      id,
      name: 'Luca',
      email: null,
      username: null,
      isFavorite: null,
      totalSent: null,
      totalReceived: '12',
      transactionCount: null,
      lastTransactionAt: null,
      avatarUrl: 'https://photos.zefo.test/1.jpg',
    },
  ],
};
const screen = {
  me: {
    displayName: 'Giulia',
    locale: 'it',
    memberState: 'ready',
    walletState: 'ready',
    balancePoints: '65',
  },
  wallet: { state: 'ready', items: [movement], nextCursor: null, balancePoints: '65' },
  source: { state: 'not_migrated', exportedAt: null, stats: null, transactions: [], recognitions: [] },
};

const answering = (body: unknown, status = 200) =>
  jest.fn(async (_url: string, _init: RequestInit) => new Response(JSON.stringify(body), { status }));
const signal = () => new AbortController().signal;
const refusal = (status: number) => expect.objectContaining({ name: 'ApiError', status });

test('reads the screen whole, and of one order only what is its own', async () => {
  const request = answering({ ...screen, extra: 1 });
  await expect(readWalletScreen(origin, getToken, signal(), orderId, request)).resolves.toEqual(screen);
  expect(request.mock.lastCall?.[0]).toBe(`${origin}/api/mobile/v1/wallet?view=screen&orderId=${orderId}`);

  const read = (changes: Record<string, unknown>, order?: string) =>
    readWalletScreen(origin, getToken, signal(), order, answering(changed(screen, changes)));
  await expect(read({ 'wallet.items.0.orderId': null }, orderId)).rejects.toEqual(refusal(502));
  await expect(read({ 'me.balancePoints': '-1' })).rejects.toEqual(refusal(502));
  await expect(read({ 'source.stats': {} })).rejects.toThrow('INVALID_WALLET_SNAPSHOT');
});

test.each([
  ['detail', { order: undefined }],
  ['detail', { 'order.id': id }],
  ['detail', { 'order.limited': true }],
  ['detail', { 'related.0.direction': 'debit' }],
  ['detail', { 'related.0.kind': 'spend' }],
  ['detail', { 'related.0.orderId': undefined }],
  ['detail', { related: Array(11).fill(movement) }],
  ['contacts', { 'items.0.isFavorite': undefined }],
  ['contacts', { 'items.0.avatarUrl': 'https://user@photos.zefo.test/1.jpg' }],
  ['contacts', { state: 'not_migrated' }],
] as const)('takes a sound "%s", and refuses it with %j', async (view, changes) => {
  const sound = view === 'detail' ? detail : contacts;
  const read = (body: unknown) =>
    readWalletView(origin, getToken, view, signal(), view === 'detail' ? id : undefined, answering(body));
  await expect(read(sound)).resolves.toEqual(sound);
  await expect(read(changed(sound, changes))).rejects.toEqual(refusal(502));
});

test('asks only what is worth asking', async () => {
  const request = answering(contacts);
  const ask = (view: 'detail' | 'contacts' | 'search' | 'snapshot', argument?: string) =>
    readWalletView(origin, getToken, view, signal(), argument, request);
  const refused = [
    ask('search', ' a '),
    ask('search', 'a'.repeat(101)),
    ask('search'),
    ask('snapshot', ''),
    ask('detail', 'x'),
    readWalletScreen(`${origin}/`, getToken, signal(), undefined, request),
    readWalletScreen(origin, getToken, signal(), 'x', request),
    changeWalletContact(origin, getToken, id, 'x', true, request),
  ];
  for (const reading of refused) await expect(reading).rejects.toEqual(refusal(400));
  expect(request).not.toHaveBeenCalled();
  await ask('search', 'lu & ca');
  expect(request.mock.lastCall?.[0]).toBe(`${origin}/api/mobile/v1/wallet?view=search&query=lu+%26+ca`);
});

test('gives up on the pulse after 8 seconds', async () => {
  jest.useFakeTimers();
  const reading = readWalletPulse(origin, getToken, signal(), () => new Promise(() => {}));
  const failure = expect(reading).rejects.toEqual(refusal(408));
  await jest.advanceTimersByTimeAsync(8_000);
  await failure;
  jest.useRealTimers();
});

test('changes a contact, and believes only a plain yes', async () => {
  const request = answering({ ok: true });
  await changeWalletContact(origin, getToken, id, orderId, false, request);
  expect(request).toHaveBeenLastCalledWith(
    `${origin}/api/mobile/v1/transfers`,
    expect.objectContaining({
      method: 'POST',
      headers: {
        Authorization: 'Bearer token',
        'Content-Type': 'application/json',
        'X-Zefo-Member': id,
      },
      body: JSON.stringify({ action: 'contactFavorite', contactId: orderId, isFavorite: false }),
    }),
  );
  await changeWalletContact(origin, getToken, id, orderId, undefined, request);
  expect(request.mock.lastCall?.[1].body).toBe(
    JSON.stringify({ action: 'contactDelete', contactId: orderId }),
  );

  const remove = (answer: ReturnType<typeof answering>) =>
    changeWalletContact(origin, getToken, id, orderId, undefined, answer);
  await expect(remove(answering({ ok: 'true' }))).rejects.toEqual(refusal(502));
  await expect(remove(answering({}, 409))).rejects.toEqual(refusal(409));
});
