import type { GetToken } from '#/core/requests/exchange';
import { shopRequest } from '#/core/requests/shopRequest';
import { readAdComments, readHomeAds, sendAdInteraction } from '#/home/ads/ads';
import { readHomeContent, readHomeScreen } from '#/home/homeContent';
import {
  readStoryReaction,
  sendStoryReaction,
  sendStoryView,
  storyMedia,
  validStoreStoryPage,
} from '#/home/stories/stories';
import { type NetworkView, readNetworkSection } from '#/member/sections';
import { publishStory } from '#/merchant/marketing/stories/publishing';
import { readNetworkControlDocument } from '#/network/control/readControl';
import { transferReceipt, transferRequest } from '#/wallet/transfers/transfers';
import { changeWalletContact, readWalletScreen, readWalletView } from '#/wallet/walletService';
import { createCircuit } from '../machine/circuit';
import { signedIn } from '../machine/signedIn';
import { shopsOf } from './shop/shops';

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
  async 'the home'({ origin, getToken }) {
    const { content } = await readHomeScreen(origin, getToken, signal);
    expect(content.stories?.length).toBeGreaterThan(2);
    await readHomeContent(origin, getToken, signal);
  },
  async 'the ads, and what others say of them'({ origin, getToken, actorId }) {
    const { ads } = await readHomeAds(origin, getToken, actorId, { latitude: 50.64, longitude: 5.57 });
    const [ad] = ads;
    const id = ad?.campaignId as string;
    const access = [origin, getToken, actorId] as const;
    await sendAdInteraction(access, id, 'comment', { commentText: 'Ottimo!' });
    const comments = await readAdComments(origin, getToken, actorId, id);
    expect(comments.at(-1)).toMatchObject({ text: 'Ottimo!', mine: true });
  },
  async 'every section of the network'({ origin, getToken }) {
    const views: NetworkView[] = ['activity', 'leaderboard', 'map', 'topPV', 'referral'];
    for (const view of views) {
      expect((await readNetworkSection(origin, getToken, view, signal)).state).toBe('ready');
    }
  },
  async 'the ranking by name, page by page'({ origin, getToken }) {
    const page = (afterRank?: number) => {
      const search = { query: 'an', afterRank };
      return readNetworkSection(origin, getToken, 'leaderboard', signal, null, null, undefined, search);
    };
    const { items, nextRank } = await page();
    const next = await page(nextRank as number);
    expect(next.items[0]?.rank).toBeGreaterThan(items.at(-1)?.rank as number);
  },
  async 'their chats'({ origin, getToken }) {
    const { items } = await readNetworkSection(origin, getToken, 'chat', signal);
    for (const { id, lastMessage } of items) {
      const thread = await readNetworkSection(origin, getToken, 'thread', signal, id);
      expect(thread.items.at(-1)?.content).toBe(lastMessage);
      const again = [null, undefined, null, thread.version] as const;
      const known = await readNetworkSection(origin, getToken, 'thread', signal, id, ...again);
      expect(known.unchanged).toBe(true);
    }
  },
};

describe.each(people)('%s', (name) => {
  test.each(Object.keys(readings))('reads %s', async (reading) => {
    await readings[reading]?.(signedIn(circuit, name));
  });
});

test('a contact is marked, taken off the list, and back after the next transfer', async () => {
  const { origin, getToken } = signedIn(circuit, 'Giulia Ferrari');
  const contacts = async () => (await readWalletView(origin, getToken, 'contacts', signal)).items;
  const memberId = circuit.person('Giulia Ferrari').memberId as string;
  const recipientId = circuit.person('Karim Benali').memberId as string;
  await changeWalletContact(origin, getToken, memberId, recipientId, true);
  expect((await contacts()).find(({ id }) => id === recipientId)?.isFavorite).toBe(true);
  await changeWalletContact(origin, getToken, memberId, recipientId);
  expect((await contacts()).map(({ id }) => id)).not.toContain(recipientId);

  const { requestKey } = (await transferRequest(origin, getToken, 'context')) as { requestKey: string };
  const command = { recipientId, points: '250', requestKey };
  const send = () => transferRequest(origin, getToken, 'send', memberId, command);
  const receipt = transferReceipt(await send(), { memberId, command, displayName: '' });
  expect(await send()).toEqual(receipt);
  expect((await contacts())[0]).toMatchObject({ id: recipientId, isFavorite: false, totalSent: '750' });
});

test('an administrator follows the audit from a person to their orders, wallet and store', async () => {
  const { origin, getToken } = signedIn(circuit, 'Chiara Romano');
  const memberId = circuit.person('Giulia Ferrari').memberId as string;
  const seen = new Set<string>();
  let next: Record<string, string>[] = [
    { action: 'directory', query: 'giulia' },
    { action: 'member', memberId },
  ];
  for (let step = 0; step < 3; step++) {
    const documents = await Promise.all(
      next.map((query) => readNetworkControlDocument(origin, query as never, getToken, signal)),
    );
    for (const { title } of documents) seen.add(title);
    const links = documents.flatMap(({ blocks }) => blocks.flatMap((block) => block.links));
    next = [...new Map(links.map(({ params }) => [params.action, params])).values()];
  }
  expect([...seen].sort()).toEqual([
    'Controllo rete',
    'Ordine e commissioni',
    'Persona e commissioni',
    'Scadenze e sottrazioni',
  ]);
});

test('a store publishes a story once; members see it, react to it, and count as viewers once', async () => {
  const marco = signedIn(circuit, 'Marco Esposito');
  const [shop] = shopsOf(circuit);
  const storeId = shop?.id as string;
  const draft = { base64: '/9j/4AAQ', description: 'Appena sfornata', requestKey: crypto.randomUUID() };
  for (const _attempt of [1, 2]) {
    await publishStory(marco.origin, marco.getToken, marco.actorId, storeId, draft);
  }
  const page = async () => {
    const { origin, getToken, actorId } = signedIn(circuit, 'Marco Esposito');
    const reply: unknown = await shopRequest(origin, getToken, { action: 'storeStories', storeId }, actorId);
    if (!validStoreStoryPage(reply, storeId)) throw new Error('refused');
    return reply.items.filter(({ description }) => description === draft.description);
  };
  const [story, ...others] = await page();
  expect(others).toEqual([]);

  const { origin, getToken, actorId } = signedIn(circuit, 'Giulia Ferrari');
  const id = story?.id as string;
  const photo = await storyMedia(origin, getToken, actorId, storeId, id, 'full');
  expect(photo).toBe(`data:image/jpeg;base64,${draft.base64}`);
  const views = [
    await sendStoryView(origin, getToken, actorId, id),
    await sendStoryView(origin, getToken, actorId, id),
  ];
  expect(views).toEqual([true, false]);
  await sendStoryReaction(origin, getToken, actorId, id, 'wow');
  expect((await readStoryReaction(origin, getToken, actorId, id)).mine).toBe('wow');
  expect(await page()).toMatchObject([{ viewCount: 1, reactions: { wow: 1 } }]);
});
