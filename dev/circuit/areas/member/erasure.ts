import type { Circuit } from '../../machine/call';
import { type Command, memberCommand } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { conversationsOf } from '../../town/conversations';
import { circleOf } from '../../town/friends';
import { balanceOf } from '../../town/ledger';
import { type Member, memberOf } from '../../town/members';
import { remove } from '../network/chatGroups';
import { openOrders } from '../shop/orders';
import { isMeeting } from '../social/meetups';

/** The end of an account: nobody signs in with it any more, and what it did stays without its name. */
export const personalErasure = memberCommand('personal-erasure', erase);

function erase({ person, body, circuit }: Command<{ requestKey: string; confirm: string }>) {
  need(body.confirm === 'ELIMINA', 'CONFIRM_REQUIRED', 400);
  const member = memberOf(person, circuit) as Member;
  need(person.roles.length === 0, 'ERASURE_ROLE');
  need(balanceOf(member, circuit) === 0n, 'ERASURE_BALANCE');
  need(!hasOpenOrder(member, circuit), 'ERASURE_OPEN_ORDERS');
  need(!isMeeting(member, circuit), 'ERASURE_MEETUP');
  member.name = 'Account eliminato';
  person.subject = '';
  circleOf(circuit).positions.delete(member.id);
  for (const talk of conversationsOf(member, circuit)) if (talk.name) remove(member.id, talk);
  return { erased: true, alreadyErased: false };
}

const hasOpenOrder = ({ id }: Member, circuit: Circuit) =>
  openOrders(circuit).some(({ memberId }) => memberId === id);
