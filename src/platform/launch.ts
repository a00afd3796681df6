import { deleteItem, getItem, setItem } from './secureStorage';

const place = 'zefo.launch-link';

/**
 * Reads the link that launched the app, which counts once. Android ends an app in the background, and hands the link
 * of its first start to each later one: an invitation that was used, or replaced by a newer one, would come back.
 */
export function launchReader(read: () => Promise<string | null>): () => Promise<string | null> {
  let launch: Promise<string | null> | undefined;

  async function newLink() {
    const link = await read();
    const before = await getItem(place).catch(() => null);
    if (link === before) return null;
    await (link === null ? deleteItem(place) : setItem(place, link)).catch(() => undefined);
    return link;
  }

  return () => {
    launch ??= newLink();
    return launch;
  };
}

/** Somebody leaves for a page that may bring them back by the same link as the last time. */
export function expectReturn(): Promise<void> {
  return deleteItem(place).catch(() => undefined);
}
