import { distanceMeters } from '#/social/distance';
import { type SocialCommand, socialCommand } from '#/social/socialCommands';
import type { SocialView } from '#/social/socialView';
import type { Circuit } from '../../machine/call';
import { type Command, memberCommand } from '../../machine/commandArea';
import { need, needSound } from '../../machine/refusal';
import { viewArea } from '../../machine/viewArea';
import { areFriends, circleOf, friendsOf, openTalk, positionFor, shareOf, talkOf } from '../../town/friends';
import { type Member, memberById, memberOf } from '../../town/members';
import type { Person } from '../../town/people';
import { pizzeria } from '../../town/stores';
import { notify } from '../notifications';
import { coverOf, shopsOf } from '../shop/shops';

/** Friends, and where people are who let it be seen. */
export const socialViews = viewArea('me', { social: ({ person, circuit }) => socialView(person, circuit) });

export const personalSocial = memberCommand('personal-social', change);

function socialView(person: Person, circuit: Circuit): SocialView {
  const member = memberOf(person, circuit);
  const view = { accountId: person.userId, stores: storesOf(circuit) };
  if (!member) {
    const share = { isSharing: false, visibility: 'friends_only', revision: 0 } as const;
    return { ...view, state: 'not_provisioned', share, friends: [], incoming: [], outgoing: [], players: [] };
  }
  const { requests } = circleOf(circuit);
  return {
    ...view,
    state: 'ready',
    share: shareOf(member, circuit),
    friends: friendsOf(member.id, circuit).map(({ id, name }) => ({
      memberId: id,
      name,
      conversationId: talkOf(member.id, id, circuit)?.id ?? null,
    })),
    incoming: requests
      .filter(({ receiverId }) => receiverId === member.id)
      .map(({ id, senderId, at }) => request(id, senderId, at, circuit)),
    outgoing: requests
      .filter(({ senderId }) => senderId === member.id)
      .map(({ id, receiverId, at }) => request(id, receiverId, at, circuit)),
    players: playersFor(member, circuit),
  };
}

/** Those in town. */
function storesOf(circuit: Circuit): SocialView['stores'] {
  return shopsOf(circuit)
    .filter((shop) => distanceMeters(shop, pizzeria) < 3000)
    .slice(0, 8)
    .map((shop) => {
      const { id, name, latitude, longitude } = shop;
      return { id, name, latitude, longitude, imageUrl: coverOf(shop) };
    });
}

function request(requestId: string, memberId: string, at: number, circuit: Circuit) {
  const name = memberById(memberId, circuit)?.name ?? '';
  return { memberId, name, requestId, createdAt: new Date(at).toISOString() };
}

function playersFor(member: Member, circuit: Circuit): SocialView['players'] {
  const { positions } = circleOf(circuit);
  return [...positions.keys()].flatMap((id) => {
    const other = memberById(id, circuit);
    const position = other && positionFor(member, other, circuit);
    if (!position) return [];
    const { latitude, longitude, at } = position;
    const isFriend = areFriends(member.id, id, circuit);
    return {
      memberId: id,
      name: other.name,
      latitude,
      longitude,
      positionAt: new Date(at).toISOString(),
      relation: other === member ? 'self' : isFriend ? 'friend' : 'other',
      requestPending: requestBetween(member.id, id, circuit) !== undefined,
    };
  });
}

function requestBetween(one: string, other: string, circuit: Circuit) {
  return circleOf(circuit).requests.find(
    ({ senderId, receiverId }) =>
      [senderId, receiverId].includes(one) && [senderId, receiverId].includes(other),
  );
}

function change({ person, body, circuit }: Command<SocialCommand>) {
  const command = needSound(() => socialCommand(body), 'INVALID_SOCIAL');
  const member = memberOf(person, circuit) as Member;
  const { action } = command;
  switch (action) {
    case 'sendFriendRequest':
      ask(member, command.receiverMemberId, circuit);
      return { action };
    case 'respondFriendRequest':
      answer(member, command.requestId, command.accept, circuit);
      return { action };
    case 'setLocation':
      return { action, revision: setLocation(member, command, circuit) };
  }
}

function ask(member: Member, receiverId: string, circuit: Circuit): void {
  const receiver = memberById(receiverId, circuit);
  need(receiver && receiver !== member, 'SOCIAL_NOT_FOUND');
  need(!areFriends(member.id, receiverId, circuit), 'INVALID_SOCIAL', 409);
  if (requestBetween(member.id, receiverId, circuit)) return;
  const id = crypto.randomUUID();
  circleOf(circuit).requests.push({ id, senderId: member.id, receiverId, at: circuit.now() });
  tell(receiver, 'friend_request_received', 'Nuova richiesta di amicizia', `Da ${member.name}.`, circuit);
}

function answer(member: Member, requestId: string, isAccepted: boolean, circuit: Circuit): void {
  const { requests, friends } = circleOf(circuit);
  const asked = requests.find(({ id, receiverId }) => id === requestId && receiverId === member.id);
  need(asked, 'SOCIAL_NOT_FOUND');
  requests.splice(requests.indexOf(asked), 1);
  const { senderId } = asked;
  if (!isAccepted) return;
  friends.push([senderId, member.id]);
  openTalk(senderId, member.id, circuit);
  const title = 'Richiesta di amicizia accettata';
  tell(memberById(senderId, circuit), 'friend_request_accepted', title, `Da ${member.name}.`, circuit);
}

function setLocation(
  member: Member,
  command: Extract<SocialCommand, { action: 'setLocation' }>,
  circuit: Circuit,
): number {
  const { isSharing, expectedRevision, latitude, longitude } = command;
  const share = shareOf(member, circuit);
  need(expectedRevision === share.revision, 'SOCIAL_CHANGED');
  const { shares, positions } = circleOf(circuit);
  const revision = share.revision + 1;
  shares.set(member.id, { isSharing, visibility: command.visibility ?? share.visibility, revision });
  if (latitude !== undefined && longitude !== undefined) {
    positions.set(member.id, { latitude, longitude, at: circuit.now() });
  }
  return revision;
}

/** Tells a member something, if they have the app. */
export function tell(
  member: Member | undefined,
  type: string,
  title: string,
  message: string,
  circuit: Circuit,
): void {
  const person = circuit.people.find(({ memberId }) => memberId === member?.id);
  if (person) notify(circuit, person, { type, title, message });
}
