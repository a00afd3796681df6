import { changeEvent } from '#/core/screen/changeEvent';
import { avatarContext } from '#/ui/avatars/photoCache';
import { type GroupPhoto, readGroupPhoto } from './groupClient';

/** How long a photo is good, and how long one that could not be read is not asked for again. */
export const groupPhotoTtlMs = 300_000;
export const groupPhotoRetryMs = 30_000;

type Load = (conversationId: string) => Promise<GroupPhoto | null>;

/** The groups' photos in memory, each read once however many places show it. */
export function createGroupPhotoStore(load: Load, now: () => number = Date.now) {
  const entries = new Map<string, { photo: GroupPhoto | null; until: number }>();
  const underWay = new Map<string, Promise<void>>();
  const changed = changeEvent();
  const peek = (id: string) => entries.get(id)?.photo ?? null;

  async function read(id: string) {
    const entry = await load(id).then(
      (photo) => ({ photo, until: now() + groupPhotoTtlMs }),
      () => ({ photo: peek(id), until: now() + groupPhotoRetryMs }),
    );
    entries.set(id, entry);
    underWay.delete(id);
    changed.emit();
  }

  return {
    peek,
    known: (id: string) => entries.has(id),
    fresh: (id: string) => (entries.get(id)?.until ?? 0) > now(),
    subscribe: changed.on,
    /** Never fails. */
    request(id: string): Promise<void> {
      const reading = underWay.get(id) ?? read(id);
      underWay.set(id, reading);
      return reading;
    },
    set(id: string, photo: GroupPhoto | null) {
      entries.set(id, { photo, until: now() + groupPhotoTtlMs });
      changed.emit();
    },
    clear() {
      entries.clear();
      underWay.clear();
      changed.emit();
    },
  };
}

export const groupPhotoStore = createGroupPhotoStore(async (conversationId) => {
  const context = avatarContext();
  if (!context) throw new Error('NO_CONTEXT');
  return readGroupPhoto(context.origin, context.getToken, conversationId);
});

/** A photo that was just sent shows everywhere at once. */
export function groupPhotoChanged(conversationId: string, photo: GroupPhoto): void {
  groupPhotoStore.set(conversationId, photo);
}
