import { useEffect, useEffectEvent, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useForeground } from '#/core/screen/useForeground';
import { useReading } from '#/core/screen/useReading';
import type { HomeStory, HomeStoryGroup } from '../homeContent';
import { sendStoryView, storyMedia } from './stories';
import { placeAfter, placeBefore, type StoryPlace } from './storyPlaces';

/** Who looks at stories: without it, the service's own photos and all reactions stay away. */
export type StoryAccess = { origin: string; getToken: GetToken; actorId: string };

/** Which story is on, and whether its time runs. */
export function useStoryPlayer(
  given: HomeStoryGroup[],
  initial: number,
  media: StoryAccess | undefined,
  onClose: () => void,
) {
  // What is read behind the window must not put another story into it.
  const [groups] = useState(given);
  const [place, setPlace] = useState<StoryPlace>({ group: initial, story: 0 });
  const group = groups[place.group];
  const story = group?.stories?.[place.story];
  const photo = useKeptPhoto(media, story);
  const onScreen = useForeground();
  const running = story !== undefined && onScreen && photo.isReady;

  /** Its time, its film's end and a finger may all ask to leave the same story: it is left once. */
  function leaveFor(next: StoryPlace) {
    setPlace((now) => (now === place ? next : now));
  }

  function next() {
    const after = placeAfter(groups, place);
    if (after) leaveFor(after);
    else onClose();
  }

  function previous() {
    const before = placeBefore(groups, place);
    if (before) leaveFor(before);
  }

  const timeIsUp = useEffectEvent(next);
  const milliseconds = (story?.durationSeconds ?? 0) * 1000;
  // biome-ignore lint/correctness/useExhaustiveDependencies: each story has its own time, however long
  useEffect(() => {
    if (!running) return;
    const timer = setTimeout(() => timeIsUp(), milliseconds);
    return () => clearTimeout(timer);
  }, [place, running, milliseconds]);

  return { group, story, place, photo, onScreen, running, next, previous };
}

export type KeptPhoto = ReturnType<typeof useKeptPhoto>;

/** A photo that the service keeps: the story waits for it, and for ever where it can't be had. */
function useKeptPhoto(media: StoryAccess | undefined, story: HomeStory | undefined) {
  const kept = media && story?.native && !story.contentUrl ? story : undefined;
  const { value, failure } = useReading({
    about: [media?.origin, media?.actorId, kept?.id],
    read:
      media &&
      kept &&
      (() => storyMedia(media.origin, media.getToken, media.actorId, kept.storeId, kept.id, 'full')),
  });
  return { isKept: kept !== undefined, isReady: !kept || value !== undefined, address: value, failure };
}

/** Tells the service of each story that is looked at, once for as long as the stories stay open. */
export function useStoryViews(media: StoryAccess | undefined, storyId: string | undefined) {
  const [told] = useState(() => new Set<string>());
  const tell = useEffectEvent(() => {
    if (!media || !storyId || told.has(storyId)) return;
    told.add(storyId);
    sendStoryView(media.origin, media.getToken, media.actorId, storyId).catch(() => {});
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: another story is another view
  useEffect(() => tell(), [media?.actorId, storyId]);
}
