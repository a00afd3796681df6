import type { Circuit } from '../../machine/call';
import { type Reading, viewArea } from '../../machine/viewArea';
import { movementsOf, purchasesOf, sum } from '../../town/ledger';
import { branchBelow, invitedBy, type Member, memberOf } from '../../town/members';
import type { Person } from '../../town/people';
import { pizzeria } from '../../town/stores';
import { inboxOf } from '../notifications';
import { coverOf, shopsOf } from '../shop/shops';
import { isSold, salesSince, takings } from '../store/trade';

const day = 24 * 60 * 60_000;

/** Single sections of the network dashboard, each read by its own screen. */
export const networkSections = viewArea('network-dashboard', { activity, map, topPV, referral });

/** The latest twenty notices about the network, and as many commissions. */
function activity({ person, circuit }: Reading) {
  const member = memberOf(person, circuit);
  if (!member) return { state: 'not_provisioned', exportedAt: null, items: [] };
  const commissions = movementsOf(member, circuit).filter(({ kind }) => kind === 'commission');
  return {
    state: 'ready',
    exportedAt: now(circuit),
    items: [
      ...notices(person, circuit).slice(0, 20),
      ...commissions.slice(0, 20).map(({ id, points, level, createdAt, merchantName, sourceName }) => ({
        id,
        kind: 'commission',
        type: 'commission',
        at: createdAt,
        title: `Ordine di ${sourceName}`,
        message: merchantName ?? '',
        points: String(points),
        level,
        isRead: null,
      })),
    ],
  };
}

const referralTypes = ['new_referral', 'referral_purchase', 'commission_earned', 'referral_active'];

function notices(person: Person, circuit: Circuit) {
  return inboxOf(person, circuit)
    .notifications.filter(({ type }) => referralTypes.includes(type))
    .map(({ id, type, createdAt, title, message, payload, isRead }) => ({
      id,
      kind: 'notification',
      type,
      at: createdAt,
      title,
      message,
      points: null,
      level: payload?.level ? Number(payload.level) : null,
      isRead,
    }));
}

/** Where the network's people live, as far as they let others know: one in ten does. */
function map({ person, circuit }: Reading) {
  const member = memberOf(person, circuit);
  if (!member) return { state: 'not_provisioned', members: [], stores: [], exportedAt: null };
  const people = circuit.people.map(({ memberId }) => memberId);
  const shown = branchBelow(member.id, circuit, 5).filter(
    ({ member: { id } }) => people.includes(id) || seed(id) % 10 === 0,
  );
  return {
    state: 'ready',
    exportedAt: now(circuit),
    members: [{ member, level: 0 }, ...shown].map((placed) => ({
      id: placed.member.id,
      name: placed.member.name,
      avatarUrl: null,
      ...homeOf(placed.member),
      level: placed.level,
      self: placed.member === member,
    })),
    stores: shopsOf(circuit).map(({ id, name, latitude, longitude }) => ({ id, name, latitude, longitude })),
  };
}

/** Most live in town, some up to half an hour away. */
function homeOf({ id }: Member) {
  const turn = (seed(id) % 360) * (Math.PI / 180);
  const far = 0.004 + ((seed(id) >> 9) % 1000) ** 3 / 1e9 / 8;
  return {
    latitude: pizzeria.latitude + far * Math.sin(turn),
    longitude: pizzeria.longitude + 1.6 * far * Math.cos(turn),
  };
}

function seed(id: string): number {
  return Number.parseInt(id.slice(-7), 16);
}

/** The stores that sold most, by the circuit's last thousand orders. */
function topPV({ circuit }: Reading) {
  const orders = salesSince(circuit.now() - 90 * day, circuit)
    .filter(isSold)
    .toSorted((one, other) => other.at - one.at)
    .slice(0, 1000);
  const shops = shopsOf(circuit).map((shop) => {
    return { shop, volume: takings(orders.filter(({ order }) => order.storeId === shop.id)) };
  });
  return {
    state: 'ready',
    exportedAt: now(circuit),
    orderWindow: orders.length,
    items: shops
      .filter(({ volume }) => volume > 0)
      .toSorted((one, other) => other.volume - one.volume)
      .slice(0, 10)
      .map(({ shop, volume }) => ({
        id: shop.id,
        name: shop.name,
        imageUrl: coverOf(shop),
        volumeMinor: String(volume),
      })),
  };
}

/** Whom a member invited, and what their orders brought the member: the best first. */
function referral({ person, circuit }: Reading) {
  const member = memberOf(person, circuit);
  if (!member) return { state: 'not_provisioned', items: [], invitedTotal: 0, totalFromSales: '0' };
  const buyers = new Map(purchasesOf(circuit).map(({ id, buyerId }) => [id, buyerId]));
  const commissions = movementsOf(member, circuit).filter(({ kind }) => kind === 'commission');
  const earned = new Map<string, bigint>();
  for (const { orderId, points } of commissions) {
    const buyerId = buyers.get(orderId ?? '') ?? '';
    earned.set(buyerId, (earned.get(buyerId) ?? 0n) + points);
  }
  const invited = invitedBy(member, circuit).map(({ id, name }) => ({
    id,
    name,
    earned: earned.get(id) ?? 0n,
  }));
  return {
    state: 'ready',
    invitedTotal: invited.length,
    totalFromSales: String(sum(invited.map((invitee) => invitee.earned))),
    items: invited
      .toSorted((one, other) => Number(other.earned - one.earned))
      .slice(0, 100)
      .map((invitee) => ({ ...invitee, earned: String(invitee.earned) })),
  };
}

function now(circuit: Circuit): string {
  return new Date(circuit.now()).toISOString();
}
