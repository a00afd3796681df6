import type { Circuit } from '../../machine/call';
import type { Reading } from '../../machine/viewArea';
import { type Movement, movementsOf, sum } from '../../town/ledger';
import { invitedBy, type Member, memberOf } from '../../town/members';
import { lastNight, promotionsOf } from './promotions';

const day = 24 * 60 * 60_000;

/** What the circuit's records called the kinds of movement. */
const kinds: Record<string, string> = {
  point_purchase: 'coin_purchase',
  merchant_recovery: 'nb_recovery',
  redemption: 'spend',
};

const none = { exportedAt: null, stats: null, transactions: [], recognitions: [] };

/** A member's wallet as the records of the last night have it. Whoever joined since is not in them. */
export function sourceRecords({ person, circuit }: Reading) {
  const member = memberOf(person, circuit);
  if (!member) return { state: 'not_provisioned', ...none };
  const exportedAt = lastNight(circuit.now());
  if (member.joinedAt > exportedAt) return { state: 'not_migrated', ...none };
  const movements = movementsOf(member, circuit).filter(({ createdAt }) => createdAt <= exportedAt);
  return {
    state: 'ready',
    exportedAt,
    stats: counters(movements, Date.parse(exportedAt)),
    transactions: movements.slice(0, 200).map(({ id, kind, direction, points, createdAt }) => ({
      id,
      type: kinds[kind] ?? kind,
      points: String(direction === 'credit' ? points : -points),
      at: createdAt,
    })),
    recognitions: recognitions(member, movements, circuit).filter(({ at }) => at <= exportedAt),
  };
}

function counters(movements: Movement[], exportedAt: number) {
  const total = (isCounted: (movement: Movement) => boolean) =>
    sum(movements.filter(isCounted).map(({ points }) => points));
  const earned = total(({ direction }) => direction === 'credit');
  const spent = total(({ direction }) => direction === 'debit');
  const promotions = promotionsOf(movements).filter(({ endsAt }) => endsAt > exportedAt);
  const expiry = promotions.at(-1)?.endsAt ?? null;
  return {
    balance: String(earned - spent),
    earned: String(earned),
    spent: String(spent),
    pending: '0',
    personalPoints: String(total(({ kind }) => kind === 'cashback')),
    groupPoints: String(total(({ kind }) => kind === 'commission')),
    promoPoints: String(sum(promotions.map(({ points }) => points))),
    promoNextExpiryAt: expiry && new Date(expiry).toISOString(),
    promoNextExpiryDays: expiry && Math.ceil((expiry - exportedAt) / day),
  };
}

type Recognition = {
  id: string;
  kind: 'achievement' | 'level_up';
  title: string;
  message: string;
  at: string;
  isRead: boolean | null;
};

/** What the member was congratulated on, with the day on which it was reached. */
function recognitions(member: Member, movements: Movement[], circuit: Circuit): Recognition[] {
  const oldestFirst = movements.toReversed();
  const orders = oldestFirst.filter(({ kind, description }) => kind === 'cashback' && !description);
  const commissions = oldestFirst.filter(({ kind }) => kind === 'commission');
  const invited = invitedBy(member, circuit)
    .filter(({ purchased }) => purchased)
    .toSorted((one, other) => one.joinedAt.localeCompare(other.joinedAt));
  const reached: [at: string | undefined, kind: Recognition['kind'], title: string, message: string][] = [
    [orders[0]?.createdAt, 'achievement', 'Primo ordine', 'Hai ricevuto i tuoi primi Nubix.'],
    [orders[24]?.createdAt, 'achievement', 'Cliente di casa', 'Venticinque ordini nel circuito.'],
    [commissions[0]?.createdAt, 'achievement', 'Prima commissione', 'La tua rete ha iniziato a guadagnare.'],
    [commissions[99]?.createdAt, 'achievement', 'Rete viva', 'Cento commissioni dalla tua rete.'],
    [invited[0]?.joinedAt, 'level_up', 'Promotore', 'La prima persona invitata ha ordinato.'],
    [invited[4]?.joinedAt, 'level_up', 'Leader', 'Cinque persone invitate hanno ordinato.'],
  ];
  return reached.flatMap(([at, kind, title, message], place) =>
    at ? [{ id: `${kind}-${place}`, kind, title, message, at, isRead: kind === 'level_up' || null }] : [],
  );
}
