import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { type AvatarCommand, type AvatarView, avatarCommand } from '#/ui/avatars/memberPhoto';
import { type Call, type Circuit, type Reply, type Resource, refuse } from '../machine/call';
import { once } from '../machine/commands';
import { type Member, membersOf } from '../town/members';

type Photo = NonNullable<AvatarView['avatar']>;

/** The photos of the members: everybody sees them, and each changes their own. */
export const memberPhotos: Resource = {
  paths: ['/api/mobile/v1/me', '/api/mobile/v1/personal-avatar'],
  answer(call: Call, circuit: Circuit): Reply | null {
    const { path, query, person } = call;
    if (!person) return null;
    if (path.endsWith('/personal-avatar')) return change(call, circuit);
    switch (query.get('view')) {
      case 'avatar':
        return { body: photoView(person.userId, person.memberId, circuit) };
      case 'peerAvatar': {
        const member = membersOf(circuit).find(({ id }) => id === query.get('memberId'));
        if (!member) return refuse(404, 'MEMBER_NOT_FOUND');
        const account = circuit.people.find(({ memberId }) => memberId === member.id);
        return { body: photoView(account?.userId ?? member.id, member.id, circuit) };
      }
      default:
        return null;
    }
  },
};

function photoView(accountId: string, memberId: string | null, circuit: Circuit): AvatarView {
  if (!memberId) return { accountId, state: 'not_provisioned', avatar: null };
  return { accountId, state: 'ready', avatar: photosOf(circuit).get(memberId) ?? null };
}

function change(call: Call, circuit: Circuit): Reply {
  const memberId = call.person?.memberId;
  if (!memberId) return refuse(409, 'NETWORK_PROFILE_REQUIRED');
  let command: AvatarCommand;
  try {
    command = avatarCommand(call.body);
  } catch {
    return refuse(400, 'INVALID_AVATAR');
  }
  return once(call, circuit, () => {
    const photos = photosOf(circuit);
    const revision = (photos.get(memberId)?.revision ?? 0) + 1;
    if (command.action === 'set') photos.set(memberId, { revision, base64: command.base64 });
    else photos.delete(memberId);
    return { body: { action: command.action, requestKey: command.requestKey, revision } };
  });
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
