import { useState } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { SideRow } from '#/ui/SideRow';
import { Written } from '#/ui/Written';
import { nb } from '../homeColours';
import type { HomeStoryGroup } from '../homeContent';
import { StorePhoto } from './StorePhoto';
import { StoryViewer } from './StoryViewer';
import type { StoryAccess } from './useStoryPlayer';

type Props = { groups: HomeStoryGroup[]; media?: StoryAccess };

/** The stores that have stories today, each as a ring that opens them. */
export function NativeHomeStories({ groups, media }: Props) {
  const [opened, setOpened] = useState<number | null>(null);
  const shown = groups.filter(({ stories }) => stories?.length);
  return (
    <>
      <SideRow>
        {shown.map((group, place) => (
          <StoreRing group={group} key={group.storeId} onPress={() => setOpened(place)} />
        ))}
      </SideRow>
      {opened === null ? null : (
        <StoryViewer
          groups={shown}
          initial={opened}
          media={media}
          onClose={() => setOpened(null)}
          recordViews
        />
      )}
    </>
  );
}

function StoreRing({ group, onPress }: { group: HomeStoryGroup; onPress(): void }) {
  const { name, imageUrl, hasUnviewed, stories } = group;
  const { t } = useAppPreferences();
  const count = stories?.length ?? 0;
  return (
    <Pressable
      accessibilityLabel={`${t('Apri storie')} ${name}`}
      accessibilityRole="button"
      onPress={onPress}
      style={styles.store}
    >
      <View style={[styles.ring, hasUnviewed === false && styles.seen]}>
        <StorePhoto address={imageUrl} size={62} />
        {count > 1 ? (
          <View style={styles.badge}>
            <Text style={styles.count}>{`${count}`}</Text>
          </View>
        ) : null}
      </View>
      <Written numberOfLines={1} style={styles.name}>
        {name}
      </Written>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  store: { alignItems: 'center', gap: 6, width: 80 },
  ring: { borderColor: nb.primary, borderRadius: 36, borderWidth: 3, padding: 2 },
  seen: { borderColor: nb.border },
  badge: {
    alignItems: 'center',
    backgroundColor: nb.primary,
    borderRadius: 10,
    bottom: -3,
    height: 20,
    justifyContent: 'center',
    minWidth: 20,
    paddingHorizontal: 5,
    position: 'absolute',
    right: -3,
  },
  count: { color: '#fff', fontSize: 11, fontWeight: '800' },
  name: { color: nb.fg, fontSize: 12, fontWeight: '600', maxWidth: 80 },
});
