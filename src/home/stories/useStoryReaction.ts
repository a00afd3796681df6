import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { codeOf } from '#/core/requests/errorText';
import { sentOnceMore } from '#/core/requests/mayBeDone';
import {
  nextReaction,
  readStoryReaction,
  type StoryReaction,
  type StoryReactionState,
  sendStoryReaction,
} from './stories';
import type { StoryAccess } from './useStoryPlayer';

type Shown = Pick<StoryReactionState, 'enabled' | 'mine'>;

/** After these nobody can react to a story for now. */
const closing = ['STORY_REACTIONS_NOT_READY', 'STORY_NOT_FOUND'];

/** How the member has reacted to the story on screen. What they choose shows at once. */
export function useStoryReaction(media: StoryAccess | undefined, storyId: string | undefined) {
  const [known, setKnown] = useState<Record<string, Shown>>({});
  const [failedFor, setFailedFor] = useState<string>();
  /** Of all answers that are under way, whatever their stories, only the last choice's counts. */
  const latest = useRef(0);
  const state = media && storyId ? known[storyId] : undefined;

  function learn(id: string, { enabled, mine }: Shown) {
    setKnown((before) => ({ ...before, [id]: { enabled, mine } }));
  }

  const read = useEffectEvent((isWanted: () => boolean) => {
    setFailedFor(undefined);
    if (!media || !storyId || state) return;
    readStoryReaction(media.origin, media.getToken, media.actorId, storyId).then(
      (answer) => isWanted() && learn(storyId, answer),
      // Without its reactions a story is still a story.
      () => {},
    );
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each story has its own reactions, for each person
  useEffect(() => {
    let isShown = true;
    read(() => isShown);
    return () => {
      isShown = false;
    };
  }, [media?.origin, media?.actorId, storyId]);

  async function choose(reaction: StoryReaction) {
    if (!media || !storyId || !state?.enabled) return;
    const mine = nextReaction(state.mine, reaction);
    latest.current += 1;
    const number = latest.current;
    setFailedFor(undefined);
    learn(storyId, { enabled: true, mine });
    const send = async () => {
      // Sent once more, it would undo a choice that was made since.
      if (number !== latest.current) throw new Error('OVERTAKEN');
      return sendStoryReaction(media.origin, media.getToken, media.actorId, storyId, mine);
    };
    try {
      const answer = await sentOnceMore(send);
      if (number === latest.current) learn(storyId, answer);
    } catch (failure) {
      if (number !== latest.current) return;
      const isClosed = closing.includes(codeOf(failure));
      learn(storyId, isClosed ? { enabled: false, mine: null } : state);
      if (!isClosed) setFailedFor(storyId);
    }
  }

  const hasFailed = failedFor !== undefined && failedFor === storyId;
  return { state, error: hasFailed ? 'Reazione non inviata. Riprova.' : '', choose };
}
