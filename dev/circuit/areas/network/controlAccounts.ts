import type { Circuit } from '../../machine/call';
import { need } from '../../machine/refusal';
import { allocate } from '../../town/commissions';
import {
  administratorOf,
  balanceOf,
  type Movement,
  movementsBy,
  movementsOf,
  purchaseById,
} from '../../town/ledger';
import { membersOf } from '../../town/members';
import { idFor } from '../shop/photos';
import { shopsOf } from '../shop/shops';
import { stockOf } from '../shop/stock';
import { promotionsOf } from '../wallet/promotions';

export function walletIdOf(memberId: string): string {
  return idFor(`wallet ${memberId}`);
}

/** How an order's points were shared out, beside what the wallets say. */
export function settlement(query: URLSearchParams, circuit: Circuit) {
  const purchase = purchaseById(query.get('orderId'), circuit);
  need(purchase, 'ORDER_NOT_FOUND');
  const { id, buyerId, merchantId, at, cashback, sponsors = [] } = purchase;
  const recordedAt = new Date(at).toISOString();
  return {
    order: {
      id,
      status: 'completed',
      rules_version: '2026-10',
      recorded_at: recordedAt,
      customer_member_id: buyerId,
      merchant_id: merchantId,
    },
    allocations: allocate(cashback, buyerId, sponsors).map(({ level, points, destination, reason }) => {
      const physical = sponsors[level - 1]?.id ?? null;
      const paid = destination === 'member' ? physical : administratorOf(circuit);
      return {
        level,
        points: String(points),
        physical_recipient_id: physical,
        paid_recipient_id: paid,
        destination,
        reason,
      };
    }),
    ledger: movementsBy(purchase, circuit).map(({ memberId, ...movement }) => ({
      id: movement.id,
      direction: movement.direction,
      points: String(movement.points),
      kind: movement.kind,
      wallet_id: walletIdOf(memberId),
      merchant_id: null,
      system_account_id: null,
      level: movement.level,
      idempotency_key: `${id}:${movement.kind}:${movement.level ?? 'customer'}`,
      recorded_at: recordedAt,
      source_id: movement.direction === 'credit' ? movement.id : null,
      origin: movement.kind,
      policy: 'general',
      original_points: String(movement.points),
      earned_at: recordedAt,
      expires_at: null,
    })),
    check: { state: 'consistent', issues: [] },
  };
}

/** What a wallet or a store's stock lost to time. */
export function expiries(query: URLSearchParams, circuit: Circuit) {
  const merchantId = query.get('merchantId');
  if (merchantId) {
    const shop = shopsOf(circuit).find((candidate) => candidate.merchantId === merchantId);
    need(shop, 'ACCOUNT_NOT_FOUND');
    return { data: register({ merchantId }, BigInt(stockOf(shop, circuit)), []) };
  }
  const walletId = query.get('walletId');
  const member = membersOf(circuit).find(({ id }) => walletIdOf(id) === walletId);
  need(member, 'ACCOUNT_NOT_FOUND');
  const movements = movementsOf(member, circuit);
  const receipts = movements
    .filter(({ kind }) => kind === 'expiry')
    .slice(0, 50)
    .map((loss) => receipt(loss, movements.slice(movements.indexOf(loss) + 1)));
  return { data: register({ walletId, memberId: member.id }, balanceOf(member, circuit), receipts) };
}

function register(account: object, balance: bigint, items: object[]) {
  return {
    account,
    policies: { promo: '60 giorni', general: 'non attivo', stock: 'non attivo' },
    balance: String(balance),
    ledgerBalance: String(balance),
    balanceVariance: '0',
    unmatchedDebitCount: '0',
    items,
    nextCursor: null,
  };
}

/** `before` is what the wallet held when the points were taken, newest first. */
function receipt(loss: Movement, before: Movement[]) {
  const { id, points, createdAt } = loss;
  const balance = before.reduce(
    (total, { direction, points }) => total + (direction === 'credit' ? points : -points),
    0n,
  );
  return {
    id,
    kind: 'promo',
    requestedPoints: String(points),
    debitedPoints: String(points),
    asOf: createdAt,
    recordedAt: createdAt,
    balanceBefore: String(balance),
    balanceAfter: String(balance - points),
    linksVerified: true,
    issues: [],
    sources: lostSources(loss, before),
    movements: [{ id, direction: 'debit', points: String(points), account: 'wallet', createdAt }],
  };
}

/** The promotional points that had grown too old, the latest first, up to what was lost. */
function lostSources({ points, createdAt }: Movement, before: Movement[]) {
  const sources: object[] = [];
  let left = points;
  for (const credit of promotionsOf(before)) {
    if (credit.endsAt > Date.parse(createdAt) || left === 0n) continue;
    const rest = left - credit.points;
    const lost = rest > 0n ? credit.points : left;
    left -= lost;
    sources.push({
      sourceId: credit.id,
      origin: credit.kind,
      policy: 'promo',
      originalPoints: String(credit.points),
      earnedAt: credit.createdAt,
      expiresAt: new Date(credit.endsAt).toISOString(),
      previousLossPoints: '0',
      targetLossPoints: String(lost),
      processedAt: createdAt,
    });
  }
  return sources;
}
