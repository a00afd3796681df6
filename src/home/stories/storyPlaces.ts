import type { HomeStoryGroup } from '../homeContent';

/** Where somebody is in the stories: in which store's, and in which of them. */
export type StoryPlace = { group: number; story: number };

type Groups = readonly HomeStoryGroup[];

const countIn = (groups: Groups, group: number) => groups[group]?.stories?.length ?? 0;

/** A store's next story, then the next store's first; null after the last one of all. */
export function placeAfter(groups: Groups, { group, story }: StoryPlace): StoryPlace | null {
  if (story + 1 < countIn(groups, group)) return { group, story: story + 1 };
  return group + 1 < groups.length ? { group: group + 1, story: 0 } : null;
}

export function placeBefore(groups: Groups, { group, story }: StoryPlace): StoryPlace | null {
  if (story > 0) return { group, story: story - 1 };
  return group > 0 ? { group: group - 1, story: countIn(groups, group - 1) - 1 } : null;
}
