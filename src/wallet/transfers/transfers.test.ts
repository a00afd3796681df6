import { changed } from '#dev/testing/mutations';
import { pendingTransferKey } from './pendingTransfer';
import {
  type PendingTransfer,
  restoredTransfer,
  TransferApiError,
  transferFailureMessage,
  transferReceipt,
  transferRejected,
  transferRequest,
  validTransferCommand,
  validTransferPoints,
} from './transfers';

const origin = 'https://api.zefo.test';
const memberId = 'a4d81f6e-903b-4c57-b2e8-16f7c05d3b01';
const command = {
  recipientId: 'c72f5b19-6ea4-4038-8d1c-5092be7fa402',
  points: '500',
  requestKey: 'e09a37d4-1b5c-4f82-96e0-a8d3471cfb03',
};
const pending: PendingTransfer = { memberId, command, displayName: 'Marco Esposito' };

test.each([
  ['1', true],
  ['9007199254740991', true],
  ['9007199254740992', false],
  ['0', false],
  ['007', false],
  ['12.5', false],
  ['-5', false],
  [' 5', false],
  ['5\n', false],
  [5, false],
])('%j points can be sent: %s', (points, isValid) => {
  expect(validTransferPoints(points)).toBe(isValid);
});

test.each([
  { recipientId: memberId },
  { recipientId: command.recipientId.toUpperCase() },
  { requestKey: '' },
  { requestKey: 'key ' },
  { requestKey: 'k'.repeat(161) },
])('refuses a transfer with %j', (fault) => {
  expect(validTransferCommand(command, memberId)).toBe(true);
  expect(validTransferCommand({ ...command, ...fault }, memberId)).toBe(false);
});

test('reads back only the member’s own transfer', () => {
  expect(restoredTransfer(JSON.stringify(pending), memberId)).toEqual(pending);
  const other = changed(pending, { memberId: command.recipientId });
  for (const stored of [other, changed(pending, { 'command.points': '0' }), null]) {
    expect(() => restoredTransfer(JSON.stringify(stored), memberId)).toThrow('INVALID_SAVED_TRANSFER');
  }
});

test('takes the receipt of this transfer, and of no other', () => {
  const receipt = { ...command, transferId: memberId, senderId: memberId, senderBalanceAfter: '0' };
  expect(transferReceipt(receipt, pending)).toBe(receipt);
  for (const fault of [{ points: '50' }, { senderId: command.recipientId }, { transferId: 'A' }]) {
    expect(() => transferReceipt({ ...receipt, ...fault }, pending)).toThrow('INVALID_RESPONSE');
  }
});

const open = 'Esito da verificare. Riprova lo stesso invio: non verrà duplicato.';
const poor = 'Saldo insufficiente. Nessun nuovo trasferimento eseguito.';
const invalid = 'Richiesta non valida. Nessun nuovo trasferimento eseguito.';

test.each([
  [new TransferApiError('INSUFFICIENT_WALLET', 409), true, poor],
  [new TransferApiError('INSUFFICIENT_WALLET', 400), false, poor],
  [new TransferApiError('SELF_TRANSFER', 400), true, invalid],
  [new TransferApiError('SELF_TRANSFER', 422), false, open],
  [new TransferApiError('TRANSFERS_DISABLED', 409), false, /^Trasferimenti disattivati/],
  [new TransferApiError('RESULT_UNKNOWN'), false, open],
  [new TransferApiError('constructor', 409), false, open],
  [new Error('INSUFFICIENT_WALLET'), false, open],
])('%s is final: %s', (failure, isFinal, text) => {
  expect(transferRejected(failure)).toBe(isFinal);
  expect(transferFailureMessage(failure)).toMatch(text);
});

test('names the sender of a transfer, and gives up after 15 seconds, the wait for the token included', async () => {
  const request = jest.fn(async (_url: string, _init: RequestInit) => new Response('{}', { status: 503 }));
  const getToken = async () => 'token';
  const sent = transferRequest(origin, getToken, 'send', memberId, command, request);
  await expect(sent).rejects.toMatchObject({ code: 'SERVICE_UNAVAILABLE', status: 503 });
  const { headers, body } = request.mock.lastCall?.[1] ?? {};
  expect(headers).toMatchObject({ 'X-Zefo-Member': memberId });
  expect(body).toBe(JSON.stringify({ action: 'send', ...command }));
  await transferRequest(origin, getToken, 'context', undefined, undefined, request).catch(() => {});
  expect(request.mock.lastCall?.[1].headers).not.toHaveProperty('X-Zefo-Member');

  jest.useFakeTimers();
  const late = transferRequest(origin, () => new Promise(() => {}), 'context', undefined, undefined, request);
  const failure = expect(late).rejects.toMatchObject({ code: 'RESULT_UNKNOWN' });
  await jest.advanceTimersByTimeAsync(15_000);
  await failure;
  jest.useRealTimers();
  expect(request).toHaveBeenCalledTimes(2);
});

test('keeps transfers apart by circuit and member', () => {
  expect(pendingTransferKey('https://a.eu', memberId)).toBe(
    `zefo-transfer-v2-68747470733a2f2f612e6575-${memberId}`,
  );
  for (const [place, member] of [
    [`${origin}/`, memberId],
    [origin, memberId.toUpperCase()],
  ] as const) {
    expect(() => pendingTransferKey(place, member)).toThrow('INVALID_STORAGE_SCOPE');
  }
});
