import type { GetToken } from '#/core/requests/exchange';
import type { WalletMovement, WalletPage } from '#/member/memberFormat';
import { readMember } from '#/member/memberViews';
import { firstOfEach } from '../firstOfEach';
import { sumOf } from '../points';
import type { WalletEntryDetail } from '../walletRecords';

/** The movements at hand, then those of an older page that are not among them. */
export function mergeMovements(
  list: readonly WalletMovement[],
  more: readonly WalletMovement[],
): WalletMovement[] {
  return firstOfEach([...list, ...more]);
}

/** What a screen holds once it has read a further page. */
export function mergeWalletPage(previous: WalletPage | null | undefined, next: WalletPage): WalletPage {
  if (previous?.state !== 'ready' || next.state !== 'ready') return next;
  return { ...next, items: mergeMovements(previous.items, next.items) };
}

/** The first page, or what is held with the next one; with an order, of its movements only. */
export async function readFurther(
  origin: string,
  getToken: GetToken,
  signal: AbortSignal,
  held: WalletPage | undefined,
  orderId?: string,
): Promise<WalletPage> {
  const cursor = held?.nextCursor;
  const request = undefined;
  const next = await readMember(
    origin,
    'wallet',
    getToken,
    signal,
    cursor,
    request,
    undefined,
    false,
    orderId,
  );
  return mergeWalletPage(held, next);
}

/** Who earned by the order behind a movement: the customer first, then the network level by level. */
export function distributionOf({ movement, related }: WalletEntryDetail) {
  const own = movement.kind === 'cashback' ? [movement] : [];
  const parts = firstOfEach([...own, ...related]).sort((one, other) => (one.level ?? 0) - (other.level ?? 0));
  return { parts, total: sumOf(parts.map(({ points }) => BigInt(points))) };
}
