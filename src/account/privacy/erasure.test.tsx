import { act, screen, waitFor } from '@testing-library/react-native';
import { chatDraft } from '#/chat/composer/sending';
import { chatStorageKey, saveChatPending } from '#/chat/outbox';
import { readNetworkSection } from '#/member/sections';
import { linkedKey } from '#/onboarding/useFirstRun';
import { listFiles } from '#/platform/files';
import * as storage from '#/platform/secureStorage';
import { cartKey, emptyCart, writeCart } from '#/shop/cart/cartDraft';
import { addressBookKey, changeAddressBook, emptyAddressBook } from '#/shop/checkout/addressBook';
import { keepRating } from '#/shop/ratings/savedRating';
import { saveBalance } from '#/wallet/balance/lastBalance';
import type { Order } from '#dev/circuit/areas/shop/order';
import { ordersOf } from '#dev/circuit/areas/shop/orders';
import { createCircuit } from '#dev/circuit/machine/circuit';
import type { Fault } from '#dev/circuit/machine/faults';
import type { signedIn } from '#dev/circuit/machine/signedIn';
import { balanceOf, transferPoints } from '#dev/circuit/town/ledger';
import { type Member, memberOf } from '#dev/circuit/town/members';
import { keystore } from '#dev/testing/keystore';
import { canPress, open, press, write } from '#dev/testing/screen';
import { DeleteAccountPanel } from './DeleteAccountPanel';
import { ERASURE_WORD } from './eraseAccount';

jest.mock('#/platform/files');

type Account = ReturnType<typeof signedIn>;

const field = 'Scrivi ELIMINA per confermare';
const confirm = 'Elimina il mio account';

/** Giulia has all her orders, has given her points away, unless told otherwise, and stands before the last step. */
async function begin({ points = false, fault }: { points?: boolean; fault?: Fault } = {}) {
  const circuit = createCircuit();
  if (fault) circuit.fail(fault);
  const [giulia, luca] = ['Giulia Ferrari', 'Luca Moretti'].map(
    (name) => memberOf(circuit.person(name), circuit) as Member,
  ) as [Member, Member];
  if (!points) transferPoints(giulia, luca, balanceOf(giulia, circuit), circuit);
  for (const order of ordersOf(circuit)) order.status = 'completed';
  const onDone = jest.fn();
  const panel = (account: Account) => <DeleteAccountPanel {...account} onDone={onDone} />;
  const { account } = open(panel, 'Giulia Ferrari', circuit);
  await press('Continua');
  return { circuit, giulia, account, onDone };
}

afterEach(() => jest.useRealTimers());

test('only the very word erases the account, and a cancelled one is forgotten', async () => {
  const { onDone } = await begin();
  for (const word of ['elimina', 'ELIMINA ', '']) {
    await write(field, word);
    expect(canPress(confirm)).toBe(false);
  }
  await write(field, ERASURE_WORD);
  await press('Annulla');
  await press('Continua');
  expect(canPress(confirm)).toBe(false);
  await write(field, ERASURE_WORD);
  await press(confirm);
  expect(onDone).toHaveBeenCalledTimes(1);
});

test('an account with points stays, and says why', async () => {
  const { onDone } = await begin({ points: true });
  await write(field, ERASURE_WORD);
  await press(confirm);
  screen.getByText('Hai ancora Nubix sul wallet. Usali o trasferiscili prima di eliminare l’account.');
  expect(onDone).not.toHaveBeenCalled();
});

test('a refused sign-in is no erasure, unless one before it may have succeeded', async () => {
  const { circuit, onDone } = await begin();
  await write(field, ERASURE_WORD);
  circuit.fail({ path: 'personal-erasure', kind: 'refused', status: 401, code: 'UNAUTHENTICATED' });
  await press(confirm);
  screen.getByText('Accesso scaduto. Esci e accedi di nuovo.');
  expect(onDone).not.toHaveBeenCalled();

  circuit.fail({ path: 'personal-erasure', kind: 'lost' });
  await press(confirm);
  screen.getByText(/^Nessuna risposta dal servizio/);
  await press('Annulla');
  await press('Continua');
  await write(field, ERASURE_WORD);
  await press(confirm);
  expect(onDone).toHaveBeenCalledTimes(1);
});

test('a success that confirms nothing leaves the outcome open', async () => {
  const { circuit, onDone } = await begin();
  await write(field, ERASURE_WORD);
  circuit.fail({ path: 'personal-erasure', kind: 'malformed' });
  await press(confirm);
  screen.getByText(/^Nessuna risposta dal servizio/);
  expect(onDone).not.toHaveBeenCalled();
});

test('nobody has to wait for a slow list of orders to be gone', async () => {
  jest.useFakeTimers();
  const { circuit, onDone } = await begin({ fault: { action: 'orders', kind: 'late' } });
  const giulia = circuit.person('Giulia Ferrari');
  await write(field, ERASURE_WORD);
  await press(confirm);
  await act(() => jest.advanceTimersByTimeAsync(5_000));
  expect(giulia.subject).toBe('');
  await act(() => jest.advanceTimersByTimeAsync(2_000));
  expect(onDone).toHaveBeenCalledTimes(1);
});

let giveOrders = () => {};
const until = new Promise<void>((resolve) => {
  giveOrders = resolve;
});

test.each<[string, Fault, Fault | null]>([
  ['orders come late', { action: 'orders', kind: 'late', until }, null],
  ['profile could not be read at first', { path: 'me', kind: 'unreachable' }, null],
  [
    'first answer got lost too',
    { path: 'me', kind: 'unreachable' },
    { path: 'personal-erasure', kind: 'lost' },
  ],
  ['chats could not be read at first', { path: 'network-dashboard', kind: 'unreachable' }, null],
])('an erased account whose %s leaves nothing of its own on the phone', async (_trouble, fault, lost) => {
  const { circuit, giulia, account, onDone } = await begin({ fault });
  const { origin, actorId, getToken } = account;
  const [conversation] = (await readNetworkSection(origin, getToken, 'chat', new AbortController().signal))
    .items;
  const conversationId = conversation?.id as string;
  const chat = chatStorageKey(origin, actorId, giulia.id, conversationId);
  const requestKey = '7d1c54a0-93be-4d7f-8c62-0a1b2c3d4e5f';
  const photo = { mediaType: 'image', base64: '/9j/4A==', durationSeconds: null } as const;
  const sent = { conversationId, expectedMemberId: giulia.id, requestKey };
  await saveChatPending(storage, chat, { actorId, command: { action: 'media', ...sent, ...photo } });
  await chatDraft(chat).write('A dopo');
  for (const subject of [getToken.subject, circuit.person('Luca Moretti').subject]) {
    await writeCart(cartKey(subject), emptyCart);
    await changeAddressBook(addressBookKey(origin, subject), () => ({ ...emptyAddressBook }));
  }
  const { id: orderId, storeId } = ordersOf(circuit).find(({ memberId }) => memberId === giulia.id) as Order;
  for (const target of [{ storeId }, { storeId, orderId }]) {
    const stars = { ...target, requestKey, rating: 5, comment: '', assetIds: [] };
    await keepRating({ ...target, origin, actorId }, stars);
  }
  await saveBalance(giulia.id, 12n);
  keystore.set(linkedKey(origin, getToken.subject), '1');
  const lucas = circuit.person('Luca Moretti').subject;
  await write(field, ERASURE_WORD);
  if (lost) {
    circuit.fail(lost);
    await press(confirm);
  }
  await press(confirm);
  giveOrders();
  await waitFor(() => expect(onDone).toHaveBeenCalledTimes(1));
  expect([...keystore.keys()].sort()).toEqual([addressBookKey(origin, lucas), cartKey(lucas)].sort());
  expect(await listFiles('documents/zefo-chat-outbox')).toEqual([]);
});
