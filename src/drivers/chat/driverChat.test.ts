import { chatBroadcast, chatError, chatList, chatMerchants, chatPhoto, chatSend } from './driverChat';

const scope = { origin: 'https://api.zefo.test', getToken: async () => 'token', actorId: 'actor' };

function answerWith(body: unknown) {
  const request = jest.fn(async (_url: string, _init: RequestInit) => new Response(JSON.stringify(body)));
  globalThis.fetch = request as unknown as typeof fetch;
  return () => JSON.parse(String(request.mock.calls[0]?.[1].body));
}

test('only the store’s side names the driver', async () => {
  const asDriver = answerWith({ messages: [] });
  await expect(chatList(scope, 'store', 'driver', 'karim')).resolves.toEqual([]);
  expect(asDriver()).toEqual({ action: 'list', merchantId: 'store', side: 'driver', driverUserId: null });

  const asStore = answerWith({});
  await chatSend(scope, 'store', 'pv', 'Ciao', 'key', 'karim');
  expect(asStore()).toEqual({
    action: 'send',
    merchantId: 'store',
    side: 'pv',
    body: 'Ciao',
    requestKey: 'key',
    driverUserId: 'karim',
  });
});

test('a reply without what was asked for is refused', async () => {
  answerWith({ messages: {}, base64: 7 });
  await expect(chatList(scope, 'store', 'driver')).rejects.toThrow('INVALID_RESPONSE');
  await expect(chatMerchants(scope)).rejects.toThrow('INVALID_RESPONSE');
  await expect(chatPhoto(scope, 'store', 'driver', 'message')).rejects.toThrow('INVALID_RESPONSE');
});

test('a message without its time hides itself, and none of the others', async () => {
  const message = { id: '1', mine: true, sender: 'pv', kind: 'message', body: 'Ciao', hasPhoto: false };
  const sound = { ...message, createdAt: '2027-01-01T10:00:00Z', readAt: null };
  answerWith({ messages: [{ ...message, createdAt: '' }, sound] });
  await expect(chatList(scope, 'store', 'driver')).resolves.toEqual([sound]);
});

test('a broadcast tells how many it reached', async () => {
  answerWith({ sent: 3 });
  await expect(chatBroadcast(scope, 'store', 'Chiusi', 'pv_hours', 'high', 'key')).resolves.toEqual({
    sent: 3,
  });
});

test('failures have their texts', () => {
  expect(chatError(new Error('REQUEST_KEY_CONFLICT'))).toBe(
    'Messaggio già inviato con un testo diverso. Riprova.',
  );
  expect(chatError(new Error('toString'))).toBe('Operazione non riuscita. Riprova.');
});
