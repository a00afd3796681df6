import { CountBadge } from '#/ui/CountBadge';
import { inkOn } from '#/ui/inkOn';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';
import { type AdminArea, adminAreaMeta, adminAreas } from './catalogue';
import type { AdminBadges } from './overview';

type Props = { chosen: AdminArea; badges: AdminBadges['area']; onChoose(area: AdminArea): void };

export function AreaTabs({ chosen, badges, onChoose }: Props) {
  return (
    <View accessibilityRole="tablist" style={styles.bar}>
      {adminAreas.map(([area, label]) => {
        const { short, icon, colour } = adminAreaMeta[area];
        const selected = area === chosen;
        const count = badges[area] ?? 0;
        return (
          <Pressable
            accessibilityMessage={label}
            accessibilityRole="tab"
            accessibilityState={{ selected }}
            accessibilityValue={count > 0 ? { text: String(count) } : undefined}
            key={area}
            onPress={() => onChoose(area)}
            style={styles.tab}
          >
            <View style={[styles.icon, selected && { backgroundColor: colour }]}>
              <ShellIcon color={selected ? inkOn(colour) : colours.muted} name={icon} />
              <CountBadge count={count} most={99} />
            </View>
            <Text message={short} numberOfLines={2} style={[styles.name, selected && styles.chosen]} />
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', gap: space.xs, justifyContent: 'space-between' },
  tab: { alignItems: 'center', flex: 1, gap: space.xs },
  icon: {
    alignItems: 'center',
    backgroundColor: colours.raised,
    borderRadius: radius.medium,
    height: 46,
    justifyContent: 'center',
    width: 46,
  },
  name: { color: colours.muted, fontSize: font.small, fontWeight: '600', textAlign: 'center' },
  chosen: { color: colours.text, fontWeight: '800' },
});
