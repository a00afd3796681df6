import { type MeetupCommand, meetupCommand } from '#/social/meetupCommands';
import type { Meetup, MeetupView, PastMeetup } from '#/social/meetups';
import { type OfferType, offerCosts } from '#/social/offers';
import type { Circuit } from '../../machine/call';
import { type Command, memberCommand } from '../../machine/commandArea';
import { iso } from '../../machine/iso';
import { need, needSound } from '../../machine/refusal';
import { viewArea } from '../../machine/viewArea';
import { unreadBy } from '../../town/conversations';
import { openTalk, positionFor, talkOf } from '../../town/friends';
import { availableTo, hold, transferPoints } from '../../town/ledger';
import { type Member, memberById, memberOf } from '../../town/members';
import type { Person } from '../../town/people';
import { preview, visible } from '../network/chats';
import { tell } from './friends';

type Offer = {
  id: string;
  offererId: string;
  receiverId: string;
  type: OfferType;
  at: number;
  status: Meetup['status'] | PastMeetup['status'];
  startedAt: number | null;
  endedAt: number | null;
  /** Who has said that the two met. */
  done: string[];
};

const minute = 60_000;
const answerWithin = 30 * minute;

/** A coffee, a drink or a dinner, paid in points that pass once both have said that they met. */
export const meetupViews = viewArea('me', { meetup: ({ person, circuit }) => meetupView(person, circuit) });

export const personalMeetup = memberCommand('personal-meetup', change);

/** Newest first. */
function offersOf(circuit: Circuit): Offer[] {
  const offers = circuit.state('meetups', () => past.map((entry) => pastOffer(entry, circuit)));
  for (const offer of offers) {
    if (offer.status === 'pending' && circuit.now() >= offer.at + answerWithin)
      end(offer, 'expired', circuit);
  }
  return offers;
}

const past: [offerer: string, receiver: string, OfferType, PastMeetup['status'], days: number][] = [
  ['Luca Moretti', 'Giulia Ferrari', 'coffee', 'completed', 6],
  ['Giulia Ferrari', 'Karim Benali', 'drink', 'expired', 11],
  ['Sophie Lambert', 'Giulia Ferrari', 'dinner', 'completed', 32],
];

function pastOffer([offerer, receiver, type, status, days]: (typeof past)[number], circuit: Circuit): Offer {
  const at = circuit.now() - days * 24 * 60 * minute;
  const [offererId, receiverId] = [offerer, receiver].map((name) => circuit.person(name).memberId as string);
  const id = crypto.randomUUID();
  return { id, type, status, at, startedAt: at, endedAt: at, done: [], ...two(offererId, receiverId) };
}

const two = (offererId = '', receiverId = '') => ({ offererId, receiverId });

const isOf =
  ({ id }: Member) =>
  (offer: Offer) =>
    [offer.offererId, offer.receiverId].includes(id);
const isLive = ({ status }: Offer) => status === 'pending' || status === 'active';

export function isMeeting(member: Member, circuit: Circuit): boolean {
  return offersOf(circuit).some((offer) => isLive(offer) && isOf(member)(offer));
}

function meetupView(person: Person, circuit: Circuit): MeetupView {
  const member = memberOf(person, circuit);
  const view = { accountId: person.userId };
  if (!member) return { ...view, state: 'not_provisioned', live: null, history: [] };
  const own = offersOf(circuit).filter(isOf(member));
  const live = own.find(isLive);
  return {
    ...view,
    state: 'ready',
    live: live ? liveFor(member, live, circuit) : null,
    history: own
      .filter((offer) => !isLive(offer))
      .slice(0, 50)
      .map((offer) => pastFor(member, offer, circuit)),
  };
}

function sideOf(member: Member, { offererId, receiverId }: Offer, circuit: Circuit) {
  const isOfferer = offererId === member.id;
  const other = memberById(isOfferer ? receiverId : offererId, circuit) as Member;
  return { role: isOfferer ? ('offerer' as const) : ('receiver' as const), other };
}

function liveFor(member: Member, offer: Offer, circuit: Circuit): Meetup {
  const { role, other } = sideOf(member, offer, circuit);
  const { id, type, status, at, startedAt, done } = offer;
  return {
    id,
    role,
    status: status as Meetup['status'],
    offerType: type,
    cost: offerCosts[type],
    otherName: other.name,
    otherMemberId: other.id,
    createdAt: iso(at),
    expiresAt: status === 'pending' ? iso(at + answerWithin) : null,
    startedAt: startedAt === null ? null : iso(startedAt),
    myDone: done.includes(member.id),
    otherDone: done.includes(other.id),
    conversationId: talkOf(member.id, other.id, circuit)?.id ?? null,
    myPoint: pointOf(positionFor(member, member, circuit)),
    otherPoint: pointOf(positionFor(member, other, circuit)),
  };
}

function pointOf(position: ReturnType<typeof positionFor>) {
  return position && { latitude: position.latitude, longitude: position.longitude };
}

function pastFor(member: Member, offer: Offer, circuit: Circuit): PastMeetup {
  const { role, other } = sideOf(member, offer, circuit);
  const { id, type, status, at, endedAt } = offer;
  const talk = talkOf(member.id, other.id, circuit);
  const last = talk && visible(talk, member).at(-1);
  const account = circuit.people.find(({ memberId }) => memberId === other.id);
  return {
    id,
    otherName: other.name,
    offerType: type,
    cost: offerCosts[type],
    role,
    status: status as PastMeetup['status'],
    pointsAwarded: status === 'completed' && role === 'receiver' ? offerCosts[type] : null,
    at: iso(endedAt ?? at),
    otherId: account?.userId ?? other.id,
    otherMemberId: other.id,
    conversationId: talk?.id ?? null,
    ...(talk && { unread: unreadBy(member, talk).length, blocked: talk.blockedBy.has(member.id) }),
    ...(last && { lastMessage: preview(last), lastMessageAt: iso(last.at) }),
  };
}

function change({ person, body, circuit }: Command<MeetupCommand>) {
  const command = needSound(() => meetupCommand(body), 'INVALID_MEETUP');
  const member = memberOf(person, circuit) as Member;
  const { action } = command;
  if (action === 'offer') {
    make(member, command.receiverMemberId, command.offerType, circuit);
    return { action };
  }
  const offer = offersOf(circuit)
    .filter(isOf(member))
    .find(({ id }) => id === command.connectionId);
  need(offer, 'MEETUP_NOT_FOUND');
  if (action === 'respond') {
    respond(member, offer, command.accept, circuit);
    return { action };
  }
  if (action === 'cancel') {
    need(isLive(offer), 'MEETUP_NOT_CANCELLABLE');
    end(offer, 'cancelled', circuit);
    return { action };
  }
  return { action, completed: confirm(member, offer, circuit) };
}

function make(member: Member, receiverId: string, type: OfferType, circuit: Circuit): void {
  const receiver = memberById(receiverId, circuit);
  need(receiver && receiver !== member, 'MEETUP_NOT_FOUND');
  const live = offersOf(circuit).filter(isLive);
  need(!live.some((offer) => isOf(member)(offer) || isOf(receiver)(offer)), 'MEETUP_BUSY');
  const cost = offerCosts[type];
  need(BigInt(cost) <= availableTo(member, circuit), 'MEETUP_INSUFFICIENT');
  hold(member, cost, circuit);
  offersOf(circuit).unshift({
    id: crypto.randomUUID(),
    ...two(member.id, receiverId),
    type,
    at: circuit.now(),
    status: 'pending',
    startedAt: null,
    endedAt: null,
    done: [],
  });
  tell(receiver, 'meetup_offered', 'Nuovo invito', `${member.name} ti offre un incontro.`, circuit);
}

function respond(member: Member, offer: Offer, isAccepted: boolean, circuit: Circuit): void {
  need(offer.status !== 'expired', 'MEETUP_EXPIRED');
  need(offer.status === 'pending' && offer.receiverId === member.id, 'MEETUP_NOT_ACTIVE');
  if (!isAccepted) return end(offer, 'rejected', circuit);
  Object.assign(offer, { status: 'active', startedAt: circuit.now() });
  openTalk(offer.offererId, member.id, circuit);
  const offerer = memberById(offer.offererId, circuit);
  tell(offerer, 'meetup_accepted', 'Invito accettato', `${member.name} ha accettato.`, circuit);
}

/** True for the second one who says so: the points pass. */
function confirm(member: Member, offer: Offer, circuit: Circuit): boolean {
  need(offer.status === 'active', 'MEETUP_NOT_ACTIVE');
  offer.done = [...new Set([...offer.done, member.id])];
  if (offer.done.length < 2) return false;
  end(offer, 'completed', circuit);
  const [offerer, receiver] = [offer.offererId, offer.receiverId].map((id) => memberById(id, circuit));
  transferPoints(offerer as Member, receiver as Member, BigInt(offerCosts[offer.type]), circuit);
  return true;
}

/** Whatever the end, nothing is set aside any more. */
function end(offer: Offer, status: PastMeetup['status'], circuit: Circuit): void {
  Object.assign(offer, { status, endedAt: circuit.now() });
  hold(memberById(offer.offererId, circuit) as Member, -offerCosts[offer.type], circuit);
}
