import { CountBadge } from '#/ui/CountBadge';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { type AdminArea, type AdminTool, adminCatalog, areaLabels } from './catalogue';
import type { AdminBadges } from './overview';

type Props = {
  area: AdminArea;
  activeId: string;
  badges: AdminBadges['item'];
  onSelect(id: string): void;
};

export function AreaTools({ area, activeId, badges, onSelect }: Props) {
  const tools = adminCatalog.filter((tool) => tool.area === area);
  return (
    <>
      <View style={styles.head}>
        <View style={styles.names}>
          <Text accessibilityRole="header" message={areaLabels[area]} style={styles.name} />
          <Text message="Scegli direttamente dove intervenire" style={smallPrint} />
        </View>
        <Text message="{count} strumenti" style={smallPrint} values={{ count: tools.length }} />
      </View>
      <View style={styles.tiles}>
        {tools.map((tool) => (
          <Tile
            count={badges[tool.id] ?? 0}
            isActive={tool.id === activeId}
            key={tool.id}
            onPress={() => onSelect(tool.id)}
            tool={tool}
          />
        ))}
      </View>
    </>
  );
}

type TileProps = { tool: AdminTool; count: number; isActive: boolean; onPress(): void };

function Tile({ tool, count, isActive, onPress }: TileProps) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityState={{ selected: isActive }}
      onPress={onPress}
      style={[styles.tile, isActive && styles.active]}
    >
      <View style={styles.line}>
        <View style={[styles.dot, isActive && styles.red]} />
        <Text message={tool.title} numberOfLines={2} style={styles.title} />
        {count > 0 ? (
          <View style={styles.count}>
            <CountBadge count={count} most={99} />
          </View>
        ) : null}
      </View>
      <Text message={tool.detail} numberOfLines={1} style={smallPrint} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  head: { alignItems: 'flex-end', flexDirection: 'row', gap: space.s },
  names: { flex: 1 },
  name: { color: colours.text, fontSize: font.strong, fontWeight: '800' },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  tile: {
    backgroundColor: colours.card,
    borderColor: colours.card,
    borderRadius: radius.medium,
    borderWidth: 1,
    flexBasis: '46%',
    flexGrow: 1,
    gap: 2,
    justifyContent: 'center',
    minHeight: 60,
    padding: space.m,
  },
  active: { borderColor: colours.accent },
  line: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  dot: { backgroundColor: colours.muted, borderRadius: radius.round, height: 7, width: 7 },
  red: { backgroundColor: colours.accent },
  title: { color: colours.text, flex: 1, fontSize: font.body, fontWeight: '700' },
  count: { height: 12, width: 28 },
});
