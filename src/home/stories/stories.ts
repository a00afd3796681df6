import {
  also,
  anyUuid,
  type Check,
  type Checked,
  distinct,
  exactObject,
  flag,
  list,
  maybe,
  nullable,
  object,
  oneOf,
  optional,
  readableDate,
  text,
  whole,
} from '#/core/checks/check';
import { jpegUri } from '#/core/pictures/jpeg';
import type { GetToken } from '#/core/requests/exchange';
import { shopRequest } from '#/core/requests/shopRequest';
import { safeHomeImage } from '../homeContent';

/** In the order in which every bar and every count shows them. */
export const STORY_REACTIONS = ['heart', 'like', 'laugh', 'care', 'wow', 'sad'] as const;

export type StoryReaction = (typeof STORY_REACTIONS)[number];

export const STORY_REACTION_EMOJI: Record<StoryReaction, string> = {
  heart: '\u2764\ufe0f',
  like: '👍',
  laugh: '😄',
  care: '🥰',
  wow: '😮',
  sad: '😢',
};

export const STORY_REACTION_LABEL: Record<StoryReaction, string> = {
  heart: 'Cuore',
  like: 'Mi piace',
  laugh: 'Ahah',
  care: 'Abbraccio',
  wow: 'Wow',
  sad: 'Tristezza',
};

const reaction = oneOf(...STORY_REACTIONS);

export const isStoryReaction: Check<StoryReaction> = reaction;
export const isStoryId = anyUuid;

const count = whole(0);
const counts = exactObject({ heart: count, like: count, laugh: count, care: count, wow: count, sad: count });

export type StoryReactionCounts = Checked<typeof counts>;

export const validReactionCounts: Check<StoryReactionCounts> = counts;

/** The normal form of an address that a story's photo or film may be loaded from, or null. */
export const storyMediaUrl = safeHomeImage;

const media: Check<string> = (value): value is string => text()(value) && storyMediaUrl(value) === value;

const storeStory = object({
  id: text(),
  storeId: text(),
  contentType: oneOf('image', 'video'),
  /** A photo that the server keeps: it is asked for, and has no address. */
  native: optional(flag),
  reactions: maybe(counts),
  description: text(10_000),
  durationSeconds: whole(1, 3600),
  viewCount: count,
  createdAt: readableDate,
  archivedAt: nullable(readableDate),
  contentUrl: nullable(media),
  thumbnailUrl: nullable(media),
});

type StoreStory = Checked<typeof storeStory>;

const storeStoryPage = also(
  object({
    storeId: text(),
    snapshotAt: readableDate,
    hasMore: flag,
    publishEnabled: optional(flag),
    items: list(storeStory, 100),
  }),
  ({ storeId, items }) =>
    items.every((story) => story.storeId === storeId) && distinct(items.map(({ id }) => id)),
);

export type StoreStoryPage = Checked<typeof storeStoryPage>;

export function validStoreStoryPage(page: unknown, storeId: string): page is StoreStoryPage {
  return storeStoryPage(page) && page.storeId === storeId;
}

const dayMs = 86_400_000;

export function storeStoryState(
  { archivedAt, createdAt }: Pick<StoreStory, 'archivedAt' | 'createdAt'>,
  snapshotAt: string,
): 'archived' | 'recent' | 'older' {
  if (archivedAt) return 'archived';
  const age = Date.parse(snapshotAt) - Date.parse(createdAt);
  return age >= 0 && age < dayMs ? 'recent' : 'older';
}

/** One line of counts for the store, or null when the service gave none. */
export function reactionSummary(given: StoryReactionCounts | null | undefined): string | null {
  if (!given) return null;
  const shown = STORY_REACTIONS.filter((name) => given[name] > 0);
  if (shown.length === 0) return 'Nessuna reazione';
  return shown.map((name) => `${STORY_REACTION_EMOJI[name]} ${given[name]}`).join(' · ');
}

const reactionState = also(
  object({ storyId: text(), enabled: flag, mine: nullable(reaction) }),
  ({ enabled, mine }) => enabled || mine === null,
);

/** Whether the member may react to a story, and how they did. */
export type StoryReactionState = Checked<typeof reactionState>;

export function validStoryReactionState(body: unknown, storyId: string): body is StoryReactionState {
  return reactionState(body) && body.storyId === storyId;
}

/** A second tap on the same reaction takes it away. */
export function nextReaction(mine: StoryReaction | null, chosen: StoryReaction): StoryReaction | null {
  return chosen === mine ? null : chosen;
}

export async function readStoryReaction(
  origin: string,
  getToken: GetToken,
  actorId: string,
  storyId: string,
): Promise<StoryReactionState> {
  const reply = await shopRequest(origin, getToken, { action: 'storyReactions', storyId }, actorId);
  return soundReaction(reply, storyId);
}

export async function sendStoryReaction(
  origin: string,
  getToken: GetToken,
  actorId: string,
  storyId: string,
  reaction: StoryReaction | null,
): Promise<StoryReactionState> {
  const command = { action: 'reactToStory', storyId, reaction };
  return soundReaction(await shopRequest(origin, getToken, command, actorId), storyId);
}

function soundReaction(reply: unknown, storyId: string): StoryReactionState {
  if (!validStoryReactionState(reply, storyId)) throw new Error('INVALID_STORY_REACTION');
  return reply;
}

const storyView = object({ storyId: text(), recorded: flag });

/** Tells whether the server counted this view. */
export async function sendStoryView(
  origin: string,
  getToken: GetToken,
  actorId: string,
  storyId: string,
): Promise<boolean> {
  const reply = await shopRequest(origin, getToken, { action: 'viewStory', storyId }, actorId);
  if (!storyView(reply) || reply.storyId !== storyId) throw new Error('INVALID_STORY_VIEW');
  return reply.recorded;
}

const keptPhoto = object({
  storyId: text(),
  variant: oneOf('full', 'thumbnail'),
  mimeType: oneOf('image/jpeg'),
  base64: text(undefined, 1),
});

/** A photo that the server keeps itself, as an address that an image view shows directly. */
export async function storyMedia(
  origin: string,
  getToken: GetToken,
  actorId: string,
  storeId: string,
  storyId: string,
  variant: 'full' | 'thumbnail',
): Promise<string> {
  const question = { action: 'storyMedia', storeId, storyId, variant };
  const reply = await shopRequest(origin, getToken, question, actorId);
  if (!keptPhoto(reply) || reply.storyId !== storyId || reply.variant !== variant) {
    throw new Error('INVALID_STORY');
  }
  return jpegUri(reply.base64);
}
