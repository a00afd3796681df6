import type { LocationShare } from '#/social/socialView';
import type { Circuit } from '../machine/call';
import { allConversations, type Conversation } from './conversations';
import { type Member, memberById, membersOf } from './members';
import { pizzeria } from './stores';

export type Position = { latitude: number; longitude: number; at: number };
export type Request = { id: string; senderId: string; receiverId: string; at: number };

type Circle = {
  /** Two by two. */
  friends: [string, string][];
  requests: Request[];
  shares: Map<string, LocationShare>;
  /** Where somebody was last, if they ever shared it. */
  positions: Map<string, Position>;
};

/** Who is whose friend, and who lets others see where they are. */
export function circleOf(circuit: Circuit): Circle {
  return circuit.state('friends', () => firstCircle(circuit));
}

const minute = 60_000;

/** Metres north and east of the pizzeria, how long ago, and who may see it. */
const around: [name: string, north: number, east: number, minutes: number, LocationShare['visibility']][] = [
  ['Luca Moretti', 60, -40, 1, 'everyone'],
  ['Sophie Lambert', 90, 1650, 25, 'friends_only'],
  ['Karim Benali', -640, -330, 4, 'everyone'],
  ['Emma Dubois', 730, 260, 130, 'friends_of_friends'],
];

function firstCircle(circuit: Circuit): Circle {
  const idOf = (name: string) => circuit.person(name).memberId as string;
  const [giulia, luca, sophie] = ['Giulia Ferrari', 'Luca Moretti', 'Sophie Lambert'].map(idOf);
  const circle: Circle = {
    friends: [
      [giulia, luca],
      [giulia, sophie],
      [luca, idOf('Emma Dubois')],
    ] as [string, string][],
    requests: [],
    shares: new Map(),
    positions: new Map(),
  };
  function stand(
    id: string,
    north: number,
    east: number,
    minutes: number,
    visibility: LocationShare['visibility'],
  ) {
    circle.shares.set(id, { isSharing: true, visibility, revision: 1 });
    circle.positions.set(id, { ...offset(north, east), at: circuit.now() - minutes * minute });
  }
  for (const [name, ...place] of around) stand(idOf(name), ...place);
  const known = new Set(circuit.people.map(({ memberId }) => memberId));
  const strangers = membersOf(circuit).filter(({ id }) => !known.has(id));
  for (const [place, { id }] of strangers.slice(0, 5).entries()) {
    stand(id, 350 * place - 900, 900 - 410 * place, 2 + 9 * place, 'everyone');
  }
  const emma = idOf('Emma Dubois');
  const at = circuit.now() - 50 * minute;
  circle.requests.push({ id: crypto.randomUUID(), senderId: emma, receiverId: giulia as string, at });
  return circle;
}

function offset(north: number, east: number) {
  return {
    latitude: pizzeria.latitude + north / 111_195,
    longitude: pizzeria.longitude + east / 70_500,
  };
}

export function shareOf({ id }: Member, circuit: Circuit): LocationShare {
  const off: LocationShare = { isSharing: false, visibility: 'friends_only', revision: 0 };
  return circleOf(circuit).shares.get(id) ?? off;
}

export function friendsOf(id: string, circuit: Circuit): Member[] {
  return circleOf(circuit)
    .friends.filter((pair) => pair.includes(id))
    .flatMap(([one, other]) => memberById(one === id ? other : one, circuit) ?? []);
}

export function areFriends(one: string, other: string, circuit: Circuit): boolean {
  return friendsOf(one, circuit).some(({ id }) => id === other);
}

/** Where a member is, as far as another one may know. */
export function positionFor(viewer: Member, member: Member, circuit: Circuit): Position | null {
  const { isSharing, visibility } = shareOf(member, circuit);
  const isKnown =
    viewer === member ||
    visibility === 'everyone' ||
    areFriends(viewer.id, member.id, circuit) ||
    (visibility === 'friends_of_friends' &&
      friendsOf(viewer.id, circuit).some(({ id }) => areFriends(id, member.id, circuit)));
  return isSharing && isKnown ? (circleOf(circuit).positions.get(member.id) ?? null) : null;
}

export function talkOf(one: string, other: string, circuit: Circuit): Conversation | undefined {
  return allConversations(circuit).find(
    ({ name, memberIds }) => name === null && memberIds.includes(one) && memberIds.includes(other),
  );
}

/** The conversation of two, begun if they had none. */
export function openTalk(one: string, other: string, circuit: Circuit): Conversation {
  const known = talkOf(one, other, circuit);
  if (known) return known;
  const talk: Conversation = {
    id: `chat-${crypto.randomUUID()}`,
    name: null,
    memberIds: [one, other],
    messages: [],
    readAt: new Map(),
    muted: new Map(),
    blockedBy: new Set(),
    admins: new Set(),
  };
  allConversations(circuit).push(talk);
  return talk;
}
