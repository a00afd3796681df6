import { appLocale } from '#/core/formats/locale';
import { useInCard } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';
import { networkPoints } from '../networkPoints';
import { nbValue } from '../points';
import type { SnapshotStats } from '../sourceSnapshot';

const tiles = {
  earned: { label: 'Ricaricati', icon: 'TrendingUp', color: '#34d399' },
  spent: { label: 'Spesi', icon: 'TrendingDown', color: '#f43f5e' },
  pending: { label: 'In attesa', icon: 'Clock', color: '#f59e0b' },
  personalPoints: { label: 'Punti personali', icon: 'Zap', color: '#60a5fa' },
  groupPoints: { label: 'Punti gruppo', icon: 'Users', color: colours.violet },
};

export type TileKey = keyof typeof tiles;

type Props = { stats?: SnapshotStats; keys: readonly TileKey[] };

/** Counters of points, each in its colour. */
export function Tiles({ stats, keys }: Props) {
  return (
    <View style={styles.tiles}>
      {keys.map((key) => (
        <Tile {...tiles[key]} key={key} points={stats?.[key]} />
      ))}
    </View>
  );
}

type TileProps = { label: string; icon: string; color: string; points?: string };

function Tile({ label, icon, color, points }: TileProps) {
  const isInCard = useInCard();
  const value = points === undefined ? '—' : nbValue(points, appLocale());
  const count = points === undefined ? 'n.d.' : `${networkPoints(points)} NB`;
  return (
    <View
      accessibilityMessage={label}
      accessibilityValue={{ text: `${value}, ${count}` }}
      accessible
      style={[styles.tile, isInCard && styles.box]}
    >
      <View style={[styles.disc, { backgroundColor: `${color}26` }]}>
        <ShellIcon color={color} name={icon} size={16} />
      </View>
      <Text adjustsFontSizeToFit numberOfLines={1} selectable style={styles.value}>
        {value}
      </Text>
      <Text selectable style={styles.points}>
        {count}
      </Text>
      <Text message={label} style={[styles.label, { color }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  tile: {
    backgroundColor: colours.card,
    borderRadius: radius.medium,
    flexBasis: '30%',
    flexGrow: 1,
    gap: 3,
    minWidth: 96,
    padding: space.m,
  },
  box: { backgroundColor: colours.raised },
  disc: {
    alignItems: 'center',
    borderRadius: radius.round,
    height: 30,
    justifyContent: 'center',
    marginBottom: 3,
    width: 30,
  },
  value: { color: colours.text, fontSize: font.body, fontVariant: ['tabular-nums'], fontWeight: '800' },
  points: { color: colours.muted, fontSize: 12 },
  label: { fontSize: 12, fontWeight: '700' },
});
