import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { type AvatarCommand, type AvatarView, avatarCommand } from '#/ui/avatars/memberPhoto';
import type { Circuit } from '../../machine/call';
import { type Command, memberCommand } from '../../machine/commandArea';
import { need, needSound } from '../../machine/refusal';
import { viewArea } from '../../machine/viewArea';
import { type Member, memberById } from '../../town/members';
import { women } from '../../town/names';
import { people } from '../../town/people';

type Photo = NonNullable<AvatarView['avatar']>;

/** The photos of the members: everybody sees them, and each changes their own. */
export const memberPhotos = viewArea('me', {
  avatar: ({ person, circuit }) => photoView(person.userId, person.memberId, circuit),
  peerAvatar: ({ query, circuit }) => {
    const member = memberById(query.get('memberId'), circuit);
    need(member, 'MEMBER_NOT_FOUND');
    const account = circuit.people.find(({ memberId }) => memberId === member.id);
    return photoView(account?.userId ?? member.id, member.id, circuit);
  },
});

export const personalAvatar = memberCommand('personal-avatar', change);

function photoView(accountId: string, memberId: string | null, circuit: Circuit): AvatarView {
  if (!memberId) return { accountId, state: 'not_provisioned', avatar: null };
  return { accountId, state: 'ready', avatar: photoOf(memberId, circuit) };
}

function change({ person, body, circuit }: Command<AvatarCommand>) {
  const { action, requestKey, ...photo } = needSound(() => avatarCommand(body), 'INVALID_AVATAR');
  const memberId = person.memberId as string;
  const revision = (photoOf(memberId, circuit)?.revision ?? 0) + 1;
  chosenPhotos(circuit).set(memberId, 'base64' in photo ? { revision, base64: photo.base64 } : null);
  return { action, requestKey, revision };
}

/** What members chose since the circuit began; before, they had the photos below. */
function photoOf(memberId: string, circuit: Circuit): Photo | null {
  const chosen = chosenPhotos(circuit).get(memberId);
  if (chosen !== undefined) return chosen;
  const base64 = portrait(memberById(memberId, circuit) as Member);
  return base64 ? { revision: 1, base64 } : null;
}

function chosenPhotos(circuit: Circuit): Map<string, Photo | null> {
  return circuit.state('member photos', () => new Map());
}

/** Some people never chose a photo. */
function portrait({ id, name }: Member): string | null {
  const own = picture(name.toLowerCase().replace(' ', '-'));
  const place = Number.parseInt(id.slice(-4), 16);
  if (own || people.some(({ memberId }) => memberId === id) || place % 4 === 0) return own;
  const isWoman = women.split(' ').includes(name.split(' ')[0] as string);
  return picture(`${isWoman ? 'woman' : 'man'}-${(place % 12) + 1}`);
}

function picture(name: string): string | null {
  const file = join(__dirname, `../../town/portraits/${name}.jpg`);
  return existsSync(file) ? readFileSync(file, 'base64') : null;
}
