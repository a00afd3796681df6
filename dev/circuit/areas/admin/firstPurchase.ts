import type { FirstPurchaseReport } from '#/admin/network/firstPurchase';
import type { Circuit } from '../../machine/call';
import type { Command } from '../../machine/commandArea';
import { type Purchase, purchasesOf } from '../../town/ledger';
import { emailOf } from '../../town/mail';
import { type Member, membersOf } from '../../town/members';
import { dayOf } from '../member/me';
import { adminArea } from './adminArea';

const day = 24 * 60 * 60_000;

/** Who bought something for the first time lately, and who never did. */
export const adminFirstPurchase = adminArea('admin-members', 'ACTIVITY_FORBIDDEN', {
  firstPurchase({ body, circuit }: Command<{ query: string }>): FirstPurchaseReport {
    const purchases = purchasesByMember(circuit);
    const members = membersOf(circuit).toSorted((one, other) => other.joinedAt.localeCompare(one.joinedAt));
    const never = members.filter(({ id }) => !purchases.has(id));
    const recent = members.filter(({ id }) => {
      const first = purchases.get(id)?.first;
      return first && circuit.now() - first.at < 30 * day;
    });
    const words = body.query.toLowerCase();
    const known = (member: Member) => {
      return { memberId: member.id, name: member.name, email: emailOf(member, circuit) };
    };
    const isWanted = (member: Member) => {
      const { name, email } = known(member);
      return `${name}\n${email}`.toLowerCase().includes(words);
    };
    const found = { never: never.filter(isWanted), recent: recent.filter(isWanted) };
    return {
      stats: {
        never: never.length,
        recent: recent.length,
        rate: Math.round((1 - never.length / members.length) * 1_000) / 10,
      },
      never: found.never.slice(0, 100).map((member) => ({
        ...known(member),
        daysAgo: Math.floor((circuit.now() - Date.parse(member.joinedAt)) / day),
      })),
      recent: found.recent.slice(0, 100).map((member) => {
        const { first, last } = purchases.get(member.id) as Bought;
        return { ...known(member), purchasedOn: dayOf(last.at), bonus: first.firstPurchaseBonus ?? 0 };
      }),
      truncated: found.never.length > 100 || found.recent.length > 100,
    };
  },
});

type Bought = { first: Purchase; last: Purchase };

function purchasesByMember(circuit: Circuit): Map<string, Bought> {
  const bought = new Map<string, Bought>();
  for (const purchase of purchasesOf(circuit)) {
    const last = bought.get(purchase.buyerId)?.last ?? purchase;
    bought.set(purchase.buyerId, { first: purchase, last });
  }
  return bought;
}
