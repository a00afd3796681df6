import type { WalletPage } from '#/member/memberFormat';
import type { Circuit } from '../../machine/call';
import { viewArea } from '../../machine/viewArea';
import { type Movement, movementsOf } from '../../town/ledger';
import { memberOf } from '../../town/members';
import type { Person } from '../../town/people';
import { balances } from '../member/me';

/** The movements of the person's wallet, page by page, or those of one order. */
export const wallet = viewArea('wallet', {
  '': ({ person, query, circuit }) =>
    walletPage(person, circuit, query.get('beforeId'), query.get('orderId')),
});

export function walletPage(
  person: Person,
  circuit: Circuit,
  beforeId: string | null = null,
  orderId: string | null = null,
): WalletPage {
  const member = memberOf(person, circuit);
  if (!member) return { state: 'not_provisioned', items: [], nextCursor: null, balancePoints: null };
  const movements = movementsOf(member, circuit);
  const asked = orderId ? movements.filter((movement) => movement.orderId === orderId) : movements;
  const { items, nextCursor } = pageOf(asked, beforeId, 50);
  return { state: 'ready', items: items.map(row), nextCursor, ...balances(member, circuit) };
}

export function row(movement: Movement) {
  return { ...movement, points: String(movement.points) };
}

/** The next `size` entries after the one named, and where to go on. */
export function pageOf<T extends { id: string }>(entries: T[], beforeId: string | null, size: number) {
  const start = beforeId ? entries.findIndex(({ id }) => id === beforeId) + 1 : 0;
  const items = entries.slice(start, start + size);
  const hasMore = entries.length > start + size;
  return { items, nextCursor: hasMore ? (items.at(-1)?.id ?? null) : null };
}
