import { inOrder } from '#/core/kept/inOrder';
import { getItem, setItem } from '#/platform/secureStorage';

/** How long a change stays on the balance. */
export const TREND_FADE_MS = 9_000;

export type Trend = { direction: 'same' | 'up' | 'down'; delta: bigint };

export const noTrend: Trend = { direction: 'same', delta: 0n };

export function walletTrend(previous: bigint | null, now: bigint): Trend {
  if (previous === null || previous === now) return noTrend;
  return now > previous
    ? { direction: 'up', delta: now - previous }
    : { direction: 'down', delta: previous - now };
}

export function trendColor(direction: Trend['direction']): string {
  return { up: '#34d399', down: '#f43f5e', same: '#9aa3b2' }[direction];
}

/** What each member's balance was when it was last seen since the app began. */
const seen = new Map<string, bigint>();

/** Gives the balance of before, if there was one. */
export function rememberBalance(actor: string, balance: bigint): bigint | null {
  const previous = seen.get(actor) ?? null;
  seen.set(actor, balance);
  return previous;
}

export function clearRememberedBalances(): void {
  seen.clear();
}

export const lastBalanceKey = (actor: string) =>
  `zefo.wallet-last-balance.${actor.replace(/[^\w.-]/g, '_').slice(0, 120)}`;

/** The balance that the phone kept, or null when it has none to tell. */
export async function restoreBalance(actor: string): Promise<bigint | null> {
  const key = lastBalanceKey(actor);
  const kept = await inOrder(key, () => getItem(key)).catch(() => null);
  return kept && /^\d{1,18}$/.test(kept) ? BigInt(kept) : null;
}

export async function saveBalance(actor: string, balance: bigint): Promise<void> {
  const key = lastBalanceKey(actor);
  await inOrder(key, () => setItem(key, String(balance))).catch(() => undefined);
}

/** How the balance has changed since it was last seen, in this run of the app or the one before. */
export async function balanceChange(actor: string, balance: bigint): Promise<Trend> {
  const previous = rememberBalance(actor, balance);
  const restored = previous === null ? restoreBalance(actor) : previous;
  // Asked for right after the old one, so that of several balances the newest is kept.
  void saveBalance(actor, balance);
  return walletTrend(await restored, balance);
}
