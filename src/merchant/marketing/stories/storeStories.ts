import { dateFormatter } from '#/core/formats/formatter';
import { codeOf, errorText } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { shopRequest } from '#/core/requests/shopRequest';
import { type StoreStoryPage, storeStoryState, validStoreStoryPage } from '#/home/stories/stories';

export type StoreStory = StoreStoryPage['items'][number];

export type StoryFilter = 'all' | ReturnType<typeof storeStoryState>;

export const storyFilters: Record<StoryFilter, string> = {
  all: 'Tutte',
  recent: 'Ultime 24 ore',
  older: 'Precedenti',
  archived: 'Archiviate',
};

export async function readStoreStories(
  origin: string,
  getToken: GetToken,
  actorId: string,
  storeId: string,
): Promise<StoreStoryPage> {
  const reply = await shopRequest(origin, getToken, { action: 'storeStories', storeId }, actorId);
  if (!validStoreStoryPage(reply, storeId)) throw new Error('INVALID_STORIES');
  return reply;
}

/** A story's age is the one that it had when the page was made, whatever the phone's clock says. */
export function shownStories({ items, snapshotAt }: StoreStoryPage, filter: StoryFilter): StoreStory[] {
  return filter === 'all' ? items : items.filter((story) => storeStoryState(story, snapshotAt) === filter);
}

const texts: Record<string, string> = {
  STORIES_DISABLED: 'Le storie sono state disattivate per questo punto vendita dall’amministrazione.',
  SHOP_FORBIDDEN: 'Questo account non può consultare le storie del punto vendita.',
};

/** Whoever asked may see the stories no more. */
export const isWithdrawn = (failure: unknown) => Object.hasOwn(texts, codeOf(failure));

export function storeStoriesMessage(failure: unknown): string {
  return errorText(failure, texts, 'Storie non disponibili. Riprova.');
}

export const storyTime = dateFormatter({ dateStyle: 'short', timeStyle: 'short' });
