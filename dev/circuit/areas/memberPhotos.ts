import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { type AvatarCommand, type AvatarView, avatarCommand } from '#/ui/avatars/memberPhoto';
import type { Circuit } from '../machine/call';
import { type Command, memberCommand } from '../machine/commandArea';
import { need, needSound } from '../machine/refusal';
import { viewArea } from '../machine/viewArea';
import { type Member, membersOf } from '../town/members';

type Photo = NonNullable<AvatarView['avatar']>;

/** The photos of the members: everybody sees them, and each changes their own. */
export const memberPhotos = viewArea('me', {
  avatar: ({ person, circuit }) => photoView(person.userId, person.memberId, circuit),
  peerAvatar: ({ query, circuit }) => {
    const member = membersOf(circuit).find(({ id }) => id === query.get('memberId'));
    need(member, 'MEMBER_NOT_FOUND');
    const account = circuit.people.find(({ memberId }) => memberId === member.id);
    return photoView(account?.userId ?? member.id, member.id, circuit);
  },
});

export const personalAvatar = memberCommand('personal-avatar', change);

function photoView(accountId: string, memberId: string | null, circuit: Circuit): AvatarView {
  if (!memberId) return { accountId, state: 'not_provisioned', avatar: null };
  return { accountId, state: 'ready', avatar: photosOf(circuit).get(memberId) ?? null };
}

function change({ person, body, circuit }: Command<AvatarCommand>) {
  const { action, requestKey, ...photo } = needSound(() => avatarCommand(body), 'INVALID_AVATAR');
  const photos = photosOf(circuit);
  const memberId = person.memberId as string;
  const revision = (photos.get(memberId)?.revision ?? 0) + 1;
  if ('base64' in photo) photos.set(memberId, { revision, base64: photo.base64 });
  else photos.delete(memberId);
  return { action, requestKey, revision };
}

function photosOf(circuit: Circuit): Map<string, Photo> {
  return circuit.state('member photos', () => {
    const photos = new Map<string, Photo>();
    membersOf(circuit).forEach((member, place) => {
      const base64 = portrait(member, place);
      if (base64) photos.set(member.id, { revision: 1, base64 });
    });
    return photos;
  });
}

const women =
  /^(Alice|Amélie|Anna|Beatrice|Camille|Carmen|Caterina|Chloé|Elena|Elisa|Federica|Ilaria|Inès|Jeanne|Laura|Léa|Manon|Marta|Nadia|Noémie|Paola|Sara|Silvia|Sofia|Valentina) /;

/** Some people never chose a photo. */
function portrait({ name }: Member, place: number): string | null {
  const own = picture(name.toLowerCase().replace(' ', '-'));
  if (own || place < 7 || place % 4 === 0) return own;
  return picture(`${women.test(name) ? 'woman' : 'man'}-${(place % 12) + 1}`);
}

function picture(name: string): string | null {
  const file = join(__dirname, `../town/portraits/${name}.jpg`);
  return existsSync(file) ? readFileSync(file, 'base64') : null;
}
