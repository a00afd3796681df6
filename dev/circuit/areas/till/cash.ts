import { type Command, commandArea, nextKey } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { availableTo } from '../../town/ledger';
import { type Member, membersOf } from '../../town/members';
import { refreshDoorPayment, startDoorPayment } from '../delivery/payingByCard';
import { listBonuses, saveBonus } from './bonuses';
import { cancelSale, confirmSale, createSale, pendingSale } from './sales';
import { tillOf, tillsOf } from './tills';

/** The tills: who may sell where, to whom, and the stores' bonuses. */
export const cash = commandArea('cash', {
  context: ({ person, circuit }) => ({
    actorId: person.userId,
    requestKey: nextKey(circuit, `cash ${person.userId}`),
    merchants: tillsOf(person, circuit).map(({ merchantId, name, policy }) => ({
      id: merchantId,
      name,
      minimumSpendMinor: policy.minimumSpendMinor,
      maximumSpendBps: policy.maximumSpendBps,
    })),
    pendingOrder: pendingSale(person, circuit)?.command,
  }),
  customer: findCustomer,
  create: createSale,
  confirm: confirmSale,
  cancel: cancelSale,
  startOnline: startDoorPayment,
  refreshOnline: refreshDoorPayment,
  bonuses: listBonuses,
  saveBonus,
});

const most = 10;

function findCustomer({ person, body, circuit }: Command<{ merchantId: string; query: string }>) {
  tillOf(person, body.merchantId, circuit);
  const wanted = body.query.trim().toLowerCase();
  need(wanted.length >= 2, 'INVALID_SEARCH');
  const fits = ({ id, name, referralCode, inviteCode }: Member) =>
    id === wanted || [name, referralCode, inviteCode].some((word) => word?.toLowerCase().includes(wanted));
  const customers = membersOf(circuit).filter(fits).slice(0, most);
  return {
    customers: customers.map((member) => ({
      id: member.id,
      displayName: member.name,
      availablePoints: String(availableTo(member, circuit)),
    })),
  };
}
