import { useState } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import { MemberAvatar } from '#/ui/avatars/MemberAvatar';
import { Image, Pressable, StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import type { Point } from '#/ui/maps/projection';
import { type MapPoint, pinColour } from './mapPoints';
import { positionStale, shortAge } from './positionAge';

type DiscProps = { point: MapPoint; isSelected: boolean; now: number; onPress(key: string): void };

/** A disc with its middle on a point of the map. */
export function MapPin({ at, point, isSelected, now, onPress }: DiscProps & { at: Point }) {
  const positionAt = point.member?.positionAt;
  const age = positionAt && positionStale(positionAt, now) ? shortAge(positionAt, now) : null;
  // Apart from its place, because a map that was moved draws hundreds of pins again with nothing new in them.
  const disc = <Disc age={age} isSelected={isSelected} onPress={onPress} point={point} />;
  return <View style={[styles.placed, { left: at.x - 18, top: at.y - 18 }]}>{disc}</View>;
}

function Disc({ point, age, isSelected, onPress }: Omit<DiscProps, 'now'> & { age: string | null }) {
  const { t } = useAppPreferences();
  const colour = pinColour(point);
  const { member, store, name } = point;
  return (
    <Pressable
      accessibilityLabel={`${t(member ? 'Mostra membro' : 'Mostra punto vendita')} ${name}`}
      accessibilityRole="button"
      accessibilityState={{ selected: isSelected }}
      hitSlop={4}
      onPress={() => onPress(point.key)}
      style={[
        styles.disc,
        { backgroundColor: colour, borderColor: colour },
        isSelected && styles.selected,
        age !== null && styles.stale,
      ]}
    >
      <NetworkMapAvatar id={member?.id} name={name} url={member?.avatarUrl ?? store?.imageUrl} />
      {age === null ? null : (
        <View style={styles.tag}>
          <Text numberOfLines={1} style={styles.age}>
            {age}
          </Text>
        </View>
      )}
    </Pressable>
  );
}

/** The picture within a pin: a member's photo, or without an `id` a store's. */
export function NetworkMapAvatar({ id, url, name }: { id?: string; url?: string | null; name: string }) {
  const [hasFailed, setHasFailed] = useState(false);
  if (id) return <MemberAvatar color="transparent" id={id} legacyUrl={url} name={name} size={30} />;
  if (!url || hasFailed) return <Text style={styles.pizza}>🍕</Text>;
  return <Image onError={() => setHasFailed(true)} source={{ uri: url }} style={styles.picture} />;
}

const styles = StyleSheet.create({
  placed: { position: 'absolute' },
  disc: {
    alignItems: 'center',
    borderRadius: 18,
    borderWidth: 3,
    boxShadow: '0 1px 4px rgba(0, 0, 0, 0.5)',
    height: 36,
    justifyContent: 'center',
    width: 36,
  },
  selected: { transform: [{ scale: 1.2 }] },
  stale: { opacity: 0.6 },
  tag: {
    backgroundColor: 'rgba(0, 0, 0, 0.8)',
    borderRadius: 6,
    bottom: -8,
    left: -6,
    position: 'absolute',
    right: -6,
  },
  age: { color: '#fff', fontSize: 9, fontWeight: '700', textAlign: 'center' },
  pizza: { fontSize: 16 },
  picture: { borderRadius: 15, height: 30, width: 30 },
});
