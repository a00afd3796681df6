import type { GetToken } from '#/core/requests/exchange';
import { changeWalletContact, readWalletScreen, readWalletView } from '#/wallet/walletService';
import { createCircuit } from '../machine/circuit';
import { signedIn } from '../machine/signedIn';

type Access = { origin: string; actorId: string; getToken: GetToken };

const { signal } = new AbortController();
const circuit = createCircuit();

/** Whoever differs in what the circuit has to say: a member, an owner, a big network, and who runs it all. */
const people = ['Giulia Ferrari', 'Marco Esposito', 'Sophie Lambert', 'Chiara Romano'];

/** Each reading fails unless the app's own reader takes the circuit's answer. */
const readings: Record<string, (access: Access) => Promise<unknown>> = {
  async 'the wallet, and a movement of every kind'({ origin, getToken }) {
    const { wallet } = await readWalletScreen(origin, getToken, signal);
    const kinds = new Map(wallet.items.map((movement) => [movement.kind, movement]));
    for (const { id, orderId } of kinds.values()) {
      const { order } = await readWalletView(origin, getToken, 'detail', signal, id);
      expect(order?.id).toBe(orderId ?? undefined);
    }
  },
  async contacts({ origin, getToken }) {
    await readWalletView(origin, getToken, 'contacts', signal);
    const { items } = await readWalletView(origin, getToken, 'search', signal, 'lu');
    expect(items.length).toBeGreaterThan(5);
  },
};

describe.each(people)('%s', (name) => {
  test.each(Object.keys(readings))('reads %s', async (reading) => {
    await readings[reading]?.(signedIn(circuit, name));
  });
});

test('a contact is marked, and taken off the list', async () => {
  const { origin, getToken } = signedIn(circuit, 'Giulia Ferrari');
  const contacts = async () => readWalletView(origin, getToken, 'contacts', signal);
  const { memberId, items } = await contacts();
  const other = items.at(-1)?.id as string;
  await changeWalletContact(origin, getToken, memberId as string, other, true);
  expect((await contacts()).items.at(-1)).toMatchObject({ id: other, isFavorite: true });
  await changeWalletContact(origin, getToken, memberId as string, other);
  expect((await contacts()).items.map(({ id }) => id)).not.toContain(other);
});
