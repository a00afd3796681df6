import { useNow } from '#/core/screen/useNow';
import { Filling } from '#/platform/filling';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { Written } from '#/ui/Written';
import type { HomeStory, HomeStoryGroup } from '../homeContent';
import { storyAge } from '../storyPlay';
import { StorePhoto } from './StorePhoto';

type Props = {
  group: HomeStoryGroup;
  story: HomeStory;
  running: boolean;
  /** From the screen's upper edge. */
  top: number;
  onClose(): void;
};

/** Whose story it is, how old, and how much of the store's stories has passed. */
export function StoryHead({ group, story, running, top, onClose }: Props) {
  const now = useNow();
  const stories = group.stories ?? [];
  const current = stories.indexOf(story);
  return (
    <View style={[styles.head, { top }]}>
      <View style={styles.bars}>
        {stories.map(({ id, durationSeconds }, place) => (
          <View key={id} style={[styles.bar, place < current && styles.full]}>
            {place === current ? (
              <Filling duration={durationSeconds * 1000} running={running} style={styles.filling} />
            ) : null}
          </View>
        ))}
      </View>
      <View style={styles.store}>
        <StorePhoto address={group.imageUrl} size={36} />
        <Written numberOfLines={1} style={styles.name}>
          {group.name}
        </Written>
        <Text style={styles.age}>{storyAge(story.createdAt, now)}</Text>
        <Pressable
          accessibilityMessage="Chiudi storie"
          accessibilityRole="button"
          onPress={onClose}
          style={styles.close}
        >
          <ShellIcon color="#fff" name="Close" size={24} />
        </Pressable>
      </View>
    </View>
  );
}

const shade = { textShadowColor: 'rgba(0,0,0,0.7)', textShadowRadius: 6 };

const styles = StyleSheet.create({
  head: { gap: 8, left: 0, paddingHorizontal: 12, position: 'absolute', right: 0 },
  bars: { flexDirection: 'row', gap: 4 },
  bar: {
    backgroundColor: 'rgba(255,255,255,0.35)',
    borderRadius: 2,
    flex: 1,
    height: 3,
    overflow: 'hidden',
  },
  full: { backgroundColor: '#fff' },
  filling: { backgroundColor: '#fff', height: '100%', width: '100%' },
  store: { alignItems: 'center', flexDirection: 'row', gap: 10 },
  name: { color: '#fff', flexShrink: 1, fontSize: 15, fontWeight: '800', ...shade },
  age: { color: '#fff', flex: 1, fontSize: 13, opacity: 0.85, ...shade },
  close: { alignItems: 'center', height: 44, justifyContent: 'center', width: 44 },
});
