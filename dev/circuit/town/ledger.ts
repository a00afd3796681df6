import { pick, seeded } from '../../testing/mutations';
import type { Circuit } from '../machine/call';
import { branchBelow, type Member, uuid } from './members';

/** A row of a member's wallet, as the wallet view sends it but for the points. */
export type Movement = {
  id: string;
  direction: 'credit' | 'debit';
  kind: string;
  points: number;
  level: number | null;
  createdAt: string;
  sourceName: string | null;
  merchantName: string | null;
  description: string | null;
  orderNumber: string | null;
  orderId: string | null;
  transferId: string | null;
};

export type PastOrder = {
  id: string;
  number: string;
  merchantName: string;
  createdAt: string;
  amountMinor: number;
  pointsSpent: number;
  cashbackPoints: number;
};

/** Newest first. `held` are points set aside for what is under way. */
export type Account = { movements: Movement[]; orders: PastOrder[]; held: number };

const day = 24 * 60 * 60_000;
const minute = 60_000;
/** What each level of the network brings, in points for a cent spent there. */
const commissionRates = [0.03, 0.02, 0.01, 0.01, 0.005];

export function accountOf(member: Member, circuit: Circuit): Account {
  return circuit.state(`account ${member.id}`, () => history(member, circuit));
}

export function balanceOf({ movements }: Account): number {
  return sum(movements.map(({ direction, points }) => (direction === 'credit' ? points : -points)));
}

/** Books a movement that happens now. */
export function book(
  member: Member,
  circuit: Circuit,
  movement: Pick<Movement, 'direction' | 'kind' | 'points'> & Partial<Movement>,
): Movement {
  const booked = { ...blank(), id: crypto.randomUUID(), createdAt: iso(circuit.now()), ...movement };
  accountOf(member, circuit).movements.unshift(booked);
  return booked;
}

export function sum(values: number[]): number {
  return values.reduce((total, value) => total + value, 0);
}

function blank() {
  return {
    level: null,
    sourceName: null,
    merchantName: null,
    description: null,
    orderNumber: null,
    orderId: null,
    transferId: null,
  };
}

function iso(time: number): string {
  return new Date(time).toISOString();
}

/** Half a year of orders, of the member's own and of the network. */
function history(member: Member, circuit: Circuit): Account {
  const joined = Date.parse(member.joinedAt);
  const now = circuit.now();
  const account: Account = { movements: [], orders: [], held: 0 };
  if (now - joined < day) return account;

  const random = seeded(Number.parseInt(member.id.slice(-6), 16));
  const buyers = branchBelow(member.id, circuit, 5).filter((placed) => placed.member.purchased);
  // Shops are busy from late morning to evening.
  const start = Math.floor(Math.max(joined, now - 178 * day) / day) * day + 600 * minute;
  const add = (movement: Pick<Movement, 'direction' | 'kind' | 'points' | 'createdAt'> & Partial<Movement>) =>
    account.movements.push({ ...blank(), id: uuid(random), ...movement });

  const own = (time: number) => {
    const amountMinor = Math.round(900 + random() * 4_600);
    const order: PastOrder = {
      id: uuid(random),
      number: `ZF-${Math.floor(10_000 + random() * 89_999)}`,
      merchantName: pick(random, circuit.stores).name,
      createdAt: iso(time),
      amountMinor,
      pointsSpent: random() < 0.25 ? Math.round(amountMinor * 0.2) : 0,
      cashbackPoints: Math.round(amountMinor * 0.05),
    };
    account.orders.push(order);
    const source = {
      createdAt: order.createdAt,
      orderId: order.id,
      orderNumber: order.number,
      merchantName: order.merchantName,
    };
    add({ direction: 'credit', kind: 'cashback', points: order.cashbackPoints, ...source });
    if (order.pointsSpent)
      add({ direction: 'debit', kind: 'redemption', points: order.pointsSpent, ...source });
  };
  const commission = (time: number) => {
    const { member: buyer, level } = pick(random, buyers);
    const points = Math.round((1_200 + random() * 5_200) * (commissionRates[level - 1] as number));
    const store = pick(random, circuit.stores);
    const source = { orderId: uuid(random), sourceName: buyer.name, merchantName: store.name };
    add({ direction: 'credit', kind: 'commission', points, level, createdAt: iso(time), ...source });
  };

  add({
    direction: 'credit',
    kind: 'point_purchase',
    points: 5_000,
    createdAt: iso(start),
    description: 'Pacchetto da 50 euro',
  });
  for (let time = start + day; time < now - day; time += day) {
    if (random() < 0.2) own(time + random() * 9 * 60 * minute);
    const expected = Math.min(2.4, buyers.length / 40);
    for (let left = expected * 2 * random(); left > 0.5; left--)
      commission(time + random() * 9 * 60 * minute);
  }
  own(now - 95 * minute);
  if (buyers.length > 0) for (const ago of [78, 41, 14]) commission(now - ago * minute);

  const newestFirst = (a: { createdAt: string }, b: { createdAt: string }) =>
    b.createdAt.localeCompare(a.createdAt);
  account.movements.sort(newestFirst);
  account.orders.sort(newestFirst);
  account.held = buyers.length > 20 ? 1_200 : 0;
  return account;
}
