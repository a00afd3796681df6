import { within } from '#/core/requests/exchange';
import { TaskQueue } from '#/core/requests/taskQueue';

/** The address to show; null when the member has no photo, undefined while nothing is known. */
export type Photo = string | null | undefined;

type FetchPhoto = (id: string, signal: AbortSignal) => Promise<string | null>;

type Options = {
  /** How long a photo, or the knowledge that there is none, is good. */
  ttlMs?: number;
  /** How many photos are fetched at once; the others wait their turn. */
  concurrency?: number;
  /** How long a photo that could not be fetched is not asked for again. */
  failureMs?: number;
  now?: () => number;
};

const fetchLimit = { ms: 30_000, failure: () => new Error('AVATAR_TIMEOUT') };

/** Photos in memory, each fetched once however many places show it. */
export function createAvatarStore(fetchPhoto: FetchPhoto, options: Options = {}) {
  const { ttlMs = 600_000, concurrency = 4, failureMs = 30_000, now = Date.now } = options;
  const entries = new Map<string, { photo: string | null; storedAt: number }>();
  const failures = new Map<string, number>();
  const inFlight = new Map<string, Promise<Photo>>();
  const queue = new TaskQueue(concurrency);
  const listeners = new Set<() => void>();
  let version = 0;

  const peek = (key: string): Photo => entries.get(key)?.photo;

  function isFresh(key: string): boolean {
    const entry = entries.get(key);
    return entry !== undefined && now() - entry.storedAt < ttlMs;
  }

  function hasJustFailed(key: string): boolean {
    const failedAt = failures.get(key);
    return failedAt !== undefined && now() - failedAt < failureMs;
  }

  function notify() {
    version += 1;
    for (const listener of [...listeners]) listener();
  }

  /** Gives the photo for `key` when it is known, fetching it when needed. Never fails. */
  function request(key: string, id: string): Promise<Photo> {
    const held = peek(key);
    if (isFresh(key) || hasJustFailed(key)) return Promise.resolve(held);
    const pending = inFlight.get(key);
    if (pending) return pending;
    const fetching = queue.run(() => fetched(key, id, held));
    inFlight.set(key, fetching);
    return fetching;
  }

  async function fetched(key: string, id: string, held: Photo): Promise<Photo> {
    const result = await within(fetchLimit, (signal) => fetchPhoto(id, signal)).then(
      (photo) => ({ photo }),
      () => null,
    );
    if (result) {
      entries.set(key, { ...result, storedAt: now() });
      failures.delete(key);
    } else {
      failures.set(key, now());
    }
    inFlight.delete(key);
    if (result) notify();
    return result ? result.photo : held;
  }

  return {
    peek,
    isFresh,
    request,
    /** How many times the listeners were called. */
    version: () => version,
    subscribe(listener: () => void): () => void {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    /** Every photo stays on view and is fetched again. */
    invalidate() {
      for (const entry of entries.values()) entry.storedAt = Number.NEGATIVE_INFINITY;
      failures.clear();
      notify();
    },
    clear() {
      entries.clear();
      failures.clear();
      notify();
    },
  };
}
