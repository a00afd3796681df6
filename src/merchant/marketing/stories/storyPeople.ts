import {
  also,
  type Check,
  type Checked,
  flag,
  list,
  nullable,
  object,
  oneOf,
  readableDate,
  text,
} from '#/core/checks/check';
import type { GetToken } from '#/core/requests/exchange';
import { shopRequest } from '#/core/requests/shopRequest';
import { isStoryId, isStoryReaction } from '#/home/stories/stories';

/** How many of each list the service tells. */
export const STORY_PEOPLE_LIMIT = 100;

const longestName = 120;

const people = <Reaction>(reaction: Check<Reaction>) =>
  list(
    object({ memberId: nullable(text(80, 1)), name: text(longestName, 1), at: readableDate, reaction }),
    STORY_PEOPLE_LIMIT,
  );

const storyPeople = also(
  object({
    storyId: text(),
    /** Whether customers can react to the store's stories. */
    enabled: flag,
    reactors: people(isStoryReaction),
    viewers: people(oneOf(null)),
  }),
  ({ enabled, reactors, viewers }) => enabled || reactors.length + viewers.length === 0,
);

/** Who reacted to a story, and who saw it. */
export type StoryPeople = Checked<typeof storyPeople>;
export type StoryPerson = StoryPeople['reactors'][number] | StoryPeople['viewers'][number];

export function validStoryPeople(reply: unknown, storyId: string): reply is StoryPeople {
  return storyPeople(reply) && reply.storyId === storyId;
}

export async function readStoryPeople(
  origin: string,
  getToken: GetToken,
  actorId: string,
  storyId: string,
): Promise<StoryPeople> {
  const reply = await shopRequest(origin, getToken, { action: 'storyPeople', storyId }, actorId);
  if (!validStoryPeople(reply, storyId)) throw new Error('INVALID_STORY_PEOPLE');
  return reply;
}

/** The story that a question is about; fails unless it asks for nothing else. */
export function parseStoryPeople(body: Record<string, unknown>): string {
  const { action: _, storyId, ...others } = body;
  if (!isStoryId(storyId) || Object.keys(others).length > 0) throw new Error('INVALID_STORY_PEOPLE');
  return storyId;
}

/** A name as these lists show it. */
export function personName(value: unknown): string {
  const name = String(value ?? '')
    .replace(/\s+/g, ' ')
    .trim();
  return name.slice(0, longestName) || 'Cliente';
}
