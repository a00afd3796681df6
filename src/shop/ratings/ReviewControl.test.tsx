import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { exchange } from '#/core/requests/exchange';
import { getItem, setItem } from '#/platform/secureStorage';
import { keystore } from '#dev/testing/keystore';
import { changed, mutations } from '#dev/testing/mutations';
import { canPress, press } from '#dev/testing/screen';
import { ReviewControl } from './ReviewControl';
import { availabilityUnread, validReceipt } from './rating';

jest.mock('#/core/requests/exchange', () => ({
  ...jest.requireActual('#/core/requests/exchange'),
  exchange: jest.fn(),
}));

const actor = 'A0000000-0000-4000-8000-000000000001';
const order = 'b0000000-0000-4000-8000-000000000002';
const requestKey = 'c0000000-0000-4000-8000-000000000003';
const id = 'd0000000-0000-4000-8000-000000000004';

const receipt = {
  id,
  reviewId: id,
  memberId: id,
  walletId: id,
  merchantId: id,
  historyProofId: id,
  actorUserId: actor,
  storeId: 'vesuvio',
  orderId: order,
  purchaseOrderId: null,
  rating: 4,
  comment: 'Ottima',
  assetIds: [],
  basePoints: '50',
  campaignPolicyId: null,
  campaignBonusPoints: null,
  points: '50',
  eligibility: 'paid_order_required',
  rulesVersion: 'nubo-review-text-v1',
  paymentProof: {},
  createdAt: '2026-07-03T17:00:00.123456Z',
};
const campaign = (campaignBonusPoints: string, points: string) => ({
  campaignPolicyId: id,
  campaignBonusPoints,
  points,
});

test.each<[object, boolean]>([
  [{}, true],
  [campaign('60', '60'), true],
  [campaign('60', '50'), false],
  [campaign('30', '50'), true],
  [campaign('30', '30'), false],
  [{ createdAt: '2026-02-30T17:00:00.1Z' }, false],
  [{ createdAt: '2026-07-03T24:00:00.1Z' }, false],
  [{ createdAt: '2026-07-03T17:00:00Z' }, false],
  [{ orderId: null }, false],
  [{ actorUserId: id }, false],
])('a receipt with %j holds: %s', (fields, holds) => {
  const reply = changed(receipt, fields as Record<string, unknown>);
  expect(validReceipt(reply, actor, 'vesuvio', order)).toBe(holds);
});

test('never throws on a broken receipt', () => {
  for (const reply of mutations(receipt)) validReceipt(reply, actor, 'vesuvio', order);
});

const sent: Record<string, unknown>[] = [];
let answers: (() => unknown)[];

beforeEach(() => {
  sent.length = 0;
  answers = [];
  jest.mocked(exchange).mockImplementation(async ({ body }) => {
    const command = body as Record<string, unknown>;
    if (command.action === 'context') {
      return { status: 200, ok: true, text: JSON.stringify({ actorId: actor, requestKey }) };
    }
    sent.push(command);
    const answer = (await answers.shift()?.()) as object;
    return { status: 200, ok: !('error' in answer), text: JSON.stringify(answer) };
  });
});

async function open(availability = {}, storeId = 'vesuvio') {
  render(
    <ReviewControl
      getToken={async () => 'token'}
      onClose={jest.fn()}
      origin="https://zefo.test"
      ownedorderId={order}
      reviewAvailability={{ enabled: true, ...availability }}
      storeId={storeId}
      verifiedActorId={actor}
    />,
  );
  await act(async () => {});
}

const comment = () => screen.getByLabelText('Testo recensione');

async function write() {
  await press('4');
  fireEvent.changeText(comment(), 'Ottima');
}

test('a lost answer leaves one review, sent again as it was', async () => {
  answers = [
    () => Promise.reject(new Error('connection lost')),
    () => ({ error: 'REVIEW_REQUEST_CONFLICT' }),
    () => ({ replayed: false, receipt: { ...receipt, comment: 'Altro' } }),
    () => ({ replayed: true, receipt: { ...receipt, comment: 'Altro' } }),
  ];
  await open();
  await write();
  await press('Invia recensione');
  expect(screen.getByText(/^Recensione non confermata/)).toBeTruthy();
  expect(comment().props.editable).toBe(false);

  // It waits on the phone for as long as it takes.
  screen.unmount();
  await open({ receipt });
  expect(comment().props.value).toBe('Ottima');
  await press('Riprendi lo stesso invio');
  expect(screen.getByText(/^La chiave di invio è già associata/)).toBeTruthy();
  await press('Riprendi lo stesso invio');
  expect(screen.getByText(/^Esito non ricevuto/)).toBeTruthy();
  expect(keystore.size).toBe(1);
  await press('Riprendi lo stesso invio');
  expect(screen.getByText('Recensione precedente confermata')).toBeTruthy();
  expect(screen.getByText('50 punti contabilizzati')).toBeTruthy();
  expect(keystore.size).toBe(0);

  const command = { storeId: 'vesuvio', orderId: order, requestKey, rating: 4, comment: 'Ottima' };
  expect(sent).toEqual(Array(4).fill({ action: 'submitNativeReview', ...command, assetIds: [] }));
});

test('a review that was not even made is not called saved', async () => {
  await open();
  await write();
  jest.mocked(exchange).mockRejectedValueOnce(new Error('connection lost'));
  await press('Invia recensione');
  expect(screen.getByText('Dati non disponibili. Controlla la connessione e riprova.')).toBeTruthy();
  jest.mocked(setItem).mockRejectedValueOnce(new Error('full'));
  await press('Invia recensione');
  expect(screen.getByText(/^Impossibile salvare la richiesta sul dispositivo/)).toBeTruthy();
  expect(comment().props.editable).toBe(true);
  expect(sent).toEqual([]);
});

test('a phone that can’t say at first whether it keeps a review is asked again', async () => {
  jest.useFakeTimers();
  for (const _ of ['opening', 'later']) jest.mocked(getItem).mockRejectedValueOnce(new Error('keystore'));
  await open();
  expect(canPress('Invia recensione')).toBe(false);
  await act(() => jest.advanceTimersByTimeAsync(2_000));
  screen.getByText(/^La richiesta salvata non è leggibile/);
  await act(() => jest.advanceTimersByTimeAsync(4_000));
  expect(screen.queryByText(/^La richiesta salvata/)).toBeNull();
  expect(canPress('Invia recensione')).toBe(true);
  jest.useRealTimers();
});

test('leaving while the answer is out keeps the review', async () => {
  let late = (_: unknown) => {};
  answers = [() => new Promise((resolve) => (late = resolve))];
  await open();
  await write();
  await press('Invia recensione');
  await press('Chiudi');
  await act(async () => late({ replayed: false, receipt }));
  expect(keystore.size).toBe(1);
  expect(screen.queryByText('Recensione registrata')).toBeNull();
});

test('what is kept and can’t be read blocks a new review, and stays', async () => {
  answers = [() => Promise.reject(new Error('connection lost'))];
  await open();
  await press('Invia recensione');
  const [[key, kept]] = [...keystore] as [[string, string]];
  expect(key).toMatch(/^zefo\.review\.0068007400740070.*\.[0-9a-f]{144}$/);
  const strange = kept.replace('"assetIds"', '"more":1,"assetIds"');
  keystore.set(key, strange);
  screen.unmount();
  await open();
  expect(screen.getByText(/^La richiesta salvata non è leggibile/)).toBeTruthy();
  expect(canPress('Invia recensione')).toBe(false);
  expect(keystore.get(key)).toBe(strange);
});

test.each([
  ['REVIEW_STORE_UNAVAILABLE', /^Le recensioni di questo punto vendita non sono/],
  [availabilityUnread, availabilityUnread],
  ['something else', /^Recensioni con punti non ancora disponibili/],
  [null, /^Recensioni con punti non ancora disponibili/],
])('a closed review says why: %s', async (reason, text) => {
  await open({ enabled: false, reason });
  expect(screen.getByText(text)).toBeTruthy();
  expect(comment().props.editable).toBe(false);
});

test('an earlier review of the same order shows in place of the form', async () => {
  await open({ receipt });
  expect(screen.getByText('Recensione precedente confermata')).toBeTruthy();
  screen.unmount();
  await open({ receipt: { ...receipt, orderId: id } });
  expect(screen.getByText('Invia recensione')).toBeTruthy();
});

test('a store’s id with a blank at its end is refused', async () => {
  await open({}, 'vesuvio ');
  expect(screen.getByText(/^La richiesta salvata non è leggibile/)).toBeTruthy();
});
