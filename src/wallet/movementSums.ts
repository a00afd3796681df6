import type { WalletMovement } from '#/member/memberFormat';
import { sumOf } from './points';

export function walletCounts(items: readonly WalletMovement[]) {
  const received = items.filter(({ direction }) => direction === 'credit').length;
  return { all: items.length, received, spent: items.length - received };
}

export function walletTotals(items: readonly WalletMovement[]) {
  const total = (isCounted: (movement: WalletMovement) => boolean) =>
    sumOf(items.filter(isCounted).map(({ points }) => BigInt(points)));
  const received = total(({ direction }) => direction === 'credit');
  const spent = total(({ direction }) => direction !== 'credit');
  return {
    received: String(received),
    spent: String(spent),
    net: String(received - spent),
    count: items.length,
  };
}

/** What an order cost before points were taken off. */
export function walletTotalBeforeNb(amountMinor: string, pointsSpent?: string | null): string {
  return String(BigInt(amountMinor) + BigInt(pointsSpent ?? 0));
}

export const earningKinds: ReadonlySet<string> = new Set([
  'cashback',
  'commission',
  'point_purchase',
  'merchant_recovery',
]);

/** How many weeks the bars of earnings go back. */
export const sparklineWeeks = 4;

const week = 7 * 24 * 60 * 60_000;

/**
 * What each of the last weeks earned, the oldest first. It is `partial` while the movements at hand don't reach
 * back over all of them.
 */
export function weeklyEarnings(
  items: readonly WalletMovement[],
  nextCursor: string | null,
  now = Date.now(),
) {
  const weeks = Array.from({ length: sparklineWeeks }, () => 0n);
  let oldest = now;
  for (const { createdAt, direction, kind, points } of items) {
    const at = Date.parse(createdAt);
    if (Number.isNaN(at)) continue;
    oldest = Math.min(oldest, at);
    const place = sparklineWeeks - 1 - Math.floor((now - at) / week);
    const earned = weeks[place];
    const counts = direction === 'credit' && earningKinds.has(kind) && /^\d{1,18}$/.test(points);
    if (earned !== undefined && counts) weeks[place] = earned + BigInt(points);
  }
  const partial = nextCursor !== null && oldest > now - sparklineWeeks * week;
  return { weeks, total: sumOf(weeks), partial };
}
