import type { Circuit } from '../../machine/call';
import { type Command, commandArea, nextKey, once } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { availableTo, balanceOf, transferPoints } from '../../town/ledger';
import { type Member, memberById, memberOf } from '../../town/members';
import { notify } from '../notifications';
import { markFavourite, removeContact } from './contacts';

type Order = { recipientId: string; points: string; requestKey: string };

/** Points from member to member: whoever repeats a request gets the receipt of the transfer that it made. */
export const transfers = commandArea('transfers', {
  context: ({ person, circuit }) => {
    const sender = memberOf(person, circuit);
    need(sender, 'WALLET_MISSING');
    return {
      memberId: sender.id,
      balancePoints: String(availableTo(sender, circuit)),
      requestKey: nextKey(circuit, `transfer ${sender.id}`),
    };
  },
  preview: (command) => {
    const { recipient } = accepted(command);
    const { recipientId, points } = command.body;
    return { recipientId, points, displayName: recipient.name };
  },
  send: once(send, 'TRANSFER_REQUEST_CONFLICT'),
  contactFavorite: markFavourite,
  contactDelete: removeContact,
});

function accepted({ person, body, circuit }: Command<Order>) {
  const sender = memberOf(person, circuit);
  need(sender, 'WALLET_MISSING');
  need(sender.status !== 'suspended', 'TRANSFER_FORBIDDEN');
  need(/^[1-9]\d{0,15}$/.test(body.points) && Number.isSafeInteger(Number(body.points)), 'INVALID_POINTS');
  need(body.recipientId !== sender.id, 'SELF_TRANSFER', 400);
  const recipient = memberById(body.recipientId, circuit);
  need(recipient && recipient.status !== 'suspended', 'TRANSFER_RECIPIENT_UNAVAILABLE');
  const points = BigInt(body.points);
  need(points <= availableTo(sender, circuit), 'INSUFFICIENT_WALLET');
  return { sender, recipient, points };
}

function send(command: Command<Order>) {
  const { body, circuit } = command;
  const { sender, recipient, points } = accepted(command);
  const { id, senderId, recipientId } = transferPoints(sender, recipient, points, circuit);
  tellRecipient(recipient, sender, body.points, circuit);
  return {
    transferId: id,
    senderId,
    recipientId,
    points: body.points,
    requestKey: body.requestKey,
    senderBalanceAfter: String(balanceOf(sender, circuit)),
  };
}

function tellRecipient(recipient: Member, sender: Member, points: string, circuit: Circuit): void {
  const person = circuit.people.find(({ memberId }) => memberId === recipient.id);
  if (!person) return;
  notify(circuit, person, {
    type: 'coin_earned',
    title: `Hai ricevuto ${points} Nubix`,
    message: `Da ${sender.name}.`,
    link: 'Wallet',
    payload: { money: 'network' },
  });
}
