import { useState } from 'react';
import type { GestureResponderEvent } from 'react-native';
import { Pressable, StyleSheet, View } from '#/ui/kit';
import { ModalFrame, ModalWindow } from '#/ui/ModalWindow';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { Written } from '#/ui/Written';
import type { HomeStoryGroup } from '../homeContent';
import { tapZone } from '../storyPlay';
import { StoryHead } from './StoryHead';
import { StoryMedia } from './StoryMedia';
import { StoryReactionBar } from './StoryReactionBar';
import { type StoryAccess, useStoryPlayer, useStoryViews } from './useStoryPlayer';
import { useStoryReaction } from './useStoryReaction';

type Props = {
  groups: HomeStoryGroup[];
  /** The place of the store whose stories come first. */
  initial: number;
  /** Called at the end of the last story too: who opened it takes it away. */
  onClose(): void;
  media?: StoryAccess;
  recordViews?: boolean;
};

/** Plays the stores' stories over the whole screen, one after the other. */
export function StoryViewer({ groups, initial, onClose, media, recordViews = false }: Props) {
  const player = useStoryPlayer(groups, initial, media, onClose);
  const { group, story, place, photo, onScreen, running, next, previous } = player;
  const { state, error, choose } = useStoryReaction(media, story?.id);
  useStoryViews(recordViews ? media : undefined, story?.id);
  useNativeBack(true, onClose, backLevel.story);
  const [width, setWidth] = useState(0);
  if (!group || !story) return null;

  function tap({ nativeEvent }: GestureResponderEvent) {
    if (tapZone(nativeEvent.pageX, width) === 'previous') previous();
    else next();
  }

  const hasReactions = state?.enabled === true;
  return (
    <ModalWindow appears="fade" onClose={onClose} shade={1}>
      <ModalFrame>
        {({ top, bottom }) => (
          <View
            accessibilityViewIsModal
            onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
            style={styles.stage}
          >
            <StoryMedia
              key={`${place.group} ${place.story}`}
              name={group.name}
              onEnd={next}
              onScreen={onScreen}
              photo={photo}
              story={story}
            />
            <Pressable
              accessibilityMessage="Storia successiva"
              accessibilityRole="button"
              onPress={tap}
              style={() => styles.taps}
            />
            {story.description ? (
              <View style={[styles.caption, { bottom: (hasReactions ? 112 : 48) + bottom }]}>
                <Written style={styles.description}>{story.description}</Written>
              </View>
            ) : null}
            <StoryHead
              group={group}
              onClose={onClose}
              running={running}
              story={story}
              top={Math.max(36, top + 12)}
            />
            {hasReactions ? (
              <StoryReactionBar error={error} inset={bottom} mine={state.mine} onChoose={choose} />
            ) : null}
          </View>
        )}
      </ModalFrame>
    </ModalWindow>
  );
}

const styles = StyleSheet.create({
  stage: { backgroundColor: '#000', flex: 1, justifyContent: 'center', overflow: 'hidden' },
  taps: { bottom: 0, left: 0, position: 'absolute', right: 0, top: 0 },
  caption: {
    alignSelf: 'center',
    backgroundColor: 'rgba(0,0,0,0.65)',
    borderRadius: 14,
    marginHorizontal: 20,
    paddingHorizontal: 14,
    paddingVertical: 9,
    pointerEvents: 'none',
    position: 'absolute',
  },
  description: { color: '#fff', fontSize: 15, lineHeight: 21, textAlign: 'center' },
});
