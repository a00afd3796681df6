import type { Circuit } from '../machine/call';
import { allocate, type Sponsor } from './commissions';
import { type Member, memberById, sponsorsOf } from './members';
import { pastEntries, pastPurchases, pastTransfers } from './pastLedger';
import { isAdministrator } from './people';
import { pastStars } from './worked';

/** A row of a member's wallet, as the wallet's views send it but for the points. */
export type Movement = {
  id: string;
  direction: 'credit' | 'debit';
  kind: string;
  points: bigint;
  /** Of the network, for a commission; 0 is the administration's share. */
  level: number | null;
  createdAt: string;
  sourceName: string | null;
  merchantName: string | null;
  description: string | null;
  orderNumber: string | null;
  /** The purchase or the transfer behind the movement. */
  orderId: string | null;
  transferId: string | null;
};

/** An order that a store was paid for. Its points go to the buyer and to up to five levels above. */
export type Purchase = {
  /** The store's collection of the order. */
  id: string;
  /** The code that stands on the order. */
  number: string;
  buyerId: string;
  merchantId: string;
  merchantName: string;
  /** When the points were given. */
  at: number;
  /** When the money came, if the points had to wait for the store's stock. */
  paidAt?: number;
  amountMinor: number;
  pointsSpent: number;
  cashback: number;
  /** What the store gave on top of the cashback; some of it, once, for the very first purchase. */
  bonus: number;
  firstPurchaseBonus?: number;
  /** The account of whoever took the money, where the circuit saw it. */
  takenBy?: string;
  /** Sold over the counter: an amount, and nobody wrote down for what. */
  atTill?: boolean;
  /** Who stood above the buyer then, and how: nothing that happens to them later changes what was paid. */
  sponsors?: Sponsor[];
};

export type Transfer = { id: string; senderId: string; recipientId: string; points: bigint; at: number };

/**
 * One member's side of what happened. By itself it is something without another party: points bought, expired,
 * corrected, or given for a review.
 */
export type Side = Pick<Movement, 'id' | 'kind' | 'points'> &
  Partial<Movement> & { memberId: string; at: number };

/**
 * What happened to points in the circuit. Everybody's movements follow from these three lists, and a balance is
 * the sum of its movements.
 */
type Ledger = {
  purchases: Purchase[];
  transfers: Transfer[];
  entries: Side[];
  /** Newest first, for those whose wallet somebody has looked at. */
  movements: Map<string, Movement[]>;
  /** Set aside for orders under way. */
  held: Map<string, bigint>;
};

function ledgerOf(circuit: Circuit): Ledger {
  return circuit.state('ledger', () => ({
    purchases: pastPurchases(circuit.stores, circuit.now()).map((purchase) => booked(purchase, circuit)),
    transfers: pastTransfers(circuit.now()),
    entries: [...pastEntries(circuit.now()), ...pastStars(circuit)],
    movements: new Map(),
    held: new Map(),
  }));
}

function booked(purchase: Purchase, circuit: Circuit): Purchase {
  const sponsors = sponsorsOf(memberById(purchase.buyerId, circuit) as Member, circuit);
  return { ...purchase, sponsors: sponsors.map(({ id, status }) => ({ id, status })) };
}

/** Newest first. */
export function movementsOf(member: Member, circuit: Circuit): Movement[] {
  const { movements } = ledgerOf(circuit);
  const known = movements.get(member.id) ?? readMovements(member, circuit);
  movements.set(member.id, known);
  return known;
}

export function balanceOf(member: Member, circuit: Circuit): bigint {
  const signed = movementsOf(member, circuit).map(({ direction, points }) =>
    direction === 'credit' ? points : -points,
  );
  return sum(signed);
}

export function heldBy({ id }: Member, circuit: Circuit): bigint {
  return ledgerOf(circuit).held.get(id) ?? 0n;
}

/** What a member can spend or send now. */
export function availableTo(member: Member, circuit: Circuit): bigint {
  const available = balanceOf(member, circuit) - heldBy(member, circuit);
  return available > 0n ? available : 0n;
}

/** Sets points aside, or gives them back when negative. */
export function hold(member: Member, points: number, circuit: Circuit): void {
  ledgerOf(circuit).held.set(member.id, heldBy(member, circuit) + BigInt(points));
}

export function sum(values: bigint[]): bigint {
  return values.reduce((total, value) => total + value, 0n);
}

/** Newest first. */
export function purchasesBy({ id }: Member, circuit: Circuit): Purchase[] {
  return ledgerOf(circuit).purchases.filter(({ buyerId }) => buyerId === id);
}

/** All that the stores were paid for, newest first. */
export function purchasesOf(circuit: Circuit): Purchase[] {
  return ledgerOf(circuit).purchases;
}

export function purchaseById(id: string | null, circuit: Circuit): Purchase | undefined {
  return ledgerOf(circuit).purchases.find((purchase) => purchase.id === id);
}

/** What a purchase moved, in everybody's wallet. */
export function movementsBy(purchase: Purchase, circuit: Circuit): (Movement & Pick<Side, 'memberId'>)[] {
  return purchaseSides(purchase, circuit).map((side) => ({
    memberId: side.memberId,
    ...movementFrom(side),
  }));
}

/** What everybody's wallets have moved since a moment, newest first. */
export function movementsSince(moment: number, circuit: Circuit): (Movement & Pick<Side, 'memberId'>)[] {
  const { purchases, transfers, entries } = ledgerOf(circuit);
  return [
    ...purchases.filter(({ at }) => at >= moment).flatMap((purchase) => purchaseSides(purchase, circuit)),
    ...transfers.flatMap((transfer) => transferSides(transfer, circuit)),
    ...entries,
  ]
    .filter(({ at }) => at >= moment)
    .sort((one, other) => other.at - one.at)
    .map((side) => ({ memberId: side.memberId, ...movementFrom(side) }));
}

/** Newest first, in both directions. */
export function transfersOf({ id }: Member, circuit: Circuit): Transfer[] {
  return ledgerOf(circuit).transfers.filter(({ senderId, recipientId }) =>
    [senderId, recipientId].includes(id),
  );
}

/** Books a purchase with everybody who spends or earns by it; gives their sides. */
export function bookPurchase(purchase: Purchase, circuit: Circuit): Side[] {
  const paid = booked(purchase, circuit);
  ledgerOf(circuit).purchases.unshift(paid);
  activate(memberById(purchase.buyerId, circuit) as Member);
  return enter(purchaseSides(paid, circuit), circuit);
}

/** Whoever buys something earns by their network again. Only administrators end a suspension. */
function activate(buyer: Member): void {
  buyer.purchased = true;
  if (buyer.status !== 'suspended') buyer.status = 'active';
}

export function transferPoints(
  sender: Member,
  recipient: Member,
  points: bigint,
  circuit: Circuit,
): Transfer {
  const parties = { senderId: sender.id, recipientId: recipient.id };
  const transfer = { id: crypto.randomUUID(), ...parties, points, at: circuit.now() };
  ledgerOf(circuit).transfers.unshift(transfer);
  enter(transferSides(transfer, circuit), circuit);
  return transfer;
}

/** Books what concerns one member alone. */
export function bookEntry(
  { id: memberId }: Member,
  entry: Omit<Side, 'id' | 'memberId' | 'at'> & { at?: number },
  circuit: Circuit,
): void {
  const side = { id: crypto.randomUUID(), memberId, at: circuit.now(), ...entry } as Side;
  ledgerOf(circuit).entries.unshift(side);
  enter([side], circuit);
}

function enter(sides: Side[], circuit: Circuit): Side[] {
  const { movements } = ledgerOf(circuit);
  for (const side of sides.toReversed()) movements.get(side.memberId)?.unshift(movementFrom(side));
  return sides;
}

function readMovements({ id }: Member, circuit: Circuit): Movement[] {
  const { purchases, transfers, entries } = ledgerOf(circuit);
  const isAdministrator = id === administratorOf(circuit);
  const isThis = (sponsor: Sponsor) => sponsor.id === id;
  return [
    ...purchases
      .filter(({ buyerId, sponsors }) => isAdministrator || buyerId === id || sponsors?.some(isThis))
      .flatMap((purchase) => purchaseSides(purchase, circuit, id)),
    ...transfers.flatMap((transfer) => transferSides(transfer, circuit)),
    ...entries,
  ]
    .filter(({ memberId }) => memberId === id)
    .sort((one, other) => other.at - one.at)
    .map(movementFrom);
}

/** What everybody had earned by a moment, transfers apart. */
export function earnedUntil(moment: number, circuit: Circuit): Map<string, bigint> {
  const { purchases, entries } = ledgerOf(circuit);
  const earned = new Map<string, bigint>();
  for (const { memberId, direction, points, at } of [
    ...purchases.flatMap((purchase) => purchaseSides(purchase, circuit)),
    ...entries,
  ]) {
    if (direction !== 'debit' && at <= moment) earned.set(memberId, (earned.get(memberId) ?? 0n) + points);
  }
  return earned;
}

/** What all members hold together: what they earned, less what they spent and what expired. */
export function pointsHeld(circuit: Circuit): number {
  const { purchases, entries } = ledgerOf(circuit);
  const earned = [...earnedUntil(circuit.now(), circuit).values()].map(Number);
  const lost = entries.filter(({ direction }) => direction === 'debit').map(({ points }) => Number(points));
  const spent = purchases.map(({ pointsSpent }) => pointsSpent);
  const total = (values: number[]) => values.reduce((whole, value) => whole + value, 0);
  return total(earned) - total(lost) - total(spent);
}

/** Who runs the circuit gets what finds nobody in the network. */
export function administratorOf(circuit: Circuit): string | null {
  const administrator = circuit.people.find(isAdministrator);
  return administrator?.memberId ?? null;
}

/** Everybody's side of a purchase, or that of one member alone. */
function purchaseSides(purchase: Purchase, circuit: Circuit, only?: string): Side[] {
  const { merchantName, number: orderNumber, id: orderId, at, pointsSpent, cashback, bonus } = purchase;
  const buyer = memberById(purchase.buyerId, circuit) as Member;
  const { sponsors = [] } = purchase;
  const sides: Side[] = [];
  let place = 0;
  function add(memberId: string | null | undefined, kind: string, points: number, own?: Partial<Movement>) {
    const id = part(purchase.id, place++);
    if (!memberId || (only && memberId !== only) || points === 0) return;
    const about = { merchantName, orderNumber, orderId, ...own };
    sides.push({ id, memberId, kind, points: BigInt(points), at, ...about });
  }

  add(buyer.id, 'redemption', pointsSpent, { direction: 'debit' });
  add(buyer.id, 'cashback', cashback);
  add(buyer.id, 'cashback', bonus, { description: 'Bonus' });
  const sourceName = buyer.name;
  let pool = 0;
  for (const { level, points, destination } of allocate(cashback, buyer.id, sponsors)) {
    if (destination === 'member') add(sponsors[level - 1]?.id, 'commission', points, { level, sourceName });
    else pool += points;
  }
  add(administratorOf(circuit), 'commission', pool, { level: 0, sourceName });
  return sides;
}

function transferSides({ id, senderId, recipientId, points, at }: Transfer, circuit: Circuit): Side[] {
  const about = { kind: 'transfer', points, at, transferId: id };
  const name = (memberId: string) => memberById(memberId, circuit)?.name ?? null;
  return [
    { ...about, id: part(id, 0), memberId: senderId, direction: 'debit', sourceName: name(recipientId) },
    { ...about, id: part(id, 1), memberId: recipientId, sourceName: name(senderId) },
  ];
}

/** The id of a side: that of the whole but for its end. */
function part(id: string, place: number): string {
  return id.slice(0, -2) + place.toString(16).padStart(2, '0');
}

function movementFrom({ memberId, at, ...known }: Side): Movement {
  return {
    direction: 'credit',
    level: null,
    createdAt: new Date(at).toISOString(),
    sourceName: null,
    merchantName: null,
    description: null,
    orderNumber: null,
    orderId: null,
    transferId: null,
    ...known,
  };
}
