import type { GetToken } from '#/core/requests/exchange';
import { createAvatarStore } from './avatarStore';
import { avatarDataUri, readAvatar, readPeerAvatar } from './memberPhoto';

type AvatarContext = { origin: string; getToken: GetToken };

let context: AvatarContext | null = null;
const ownIds = new Set<string>();

/** The photos of all members that the app has shown since the person signed in. */
export const avatarStore = createAvatarStore(async (id, signal) => {
  if (!context) throw new Error('AVATAR_CONTEXT');
  const { origin, getToken } = context;
  const { avatar } = ownIds.has(id)
    ? await readAvatar(origin, getToken, signal)
    : await readPeerAvatar(origin, getToken, signal, id);
  return avatar && avatarDataUri(avatar);
});

/** Says where photos come from. Avatars that were drawn before anybody said it ask again. */
export function setAvatarContext(origin: string, getToken: GetToken): void {
  const isNew = context?.origin !== origin;
  context = { origin, getToken };
  if (isNew) avatarStore.clear();
}

export function avatarContext(): AvatarContext | null {
  return context;
}

/** The person's own photo is read from their own view. */
export function markOwnAvatar(id: string): void {
  ownIds.add(id);
}

export function avatarKey(id: string): string {
  return `${context?.origin ?? ''}|${id}`;
}

/** Asks for a member's photo, once it is known where photos come from. */
export function requestAvatar(id: string): void {
  if (context) void avatarStore.request(avatarKey(id), id);
}

/** The person's own photo changed: every photo on view is fetched again. */
export function avatarChanged(): void {
  avatarStore.invalidate();
}

/** Nobody sees what the person before them had on view. */
export function avatarReset(): void {
  ownIds.clear();
  avatarStore.clear();
}
