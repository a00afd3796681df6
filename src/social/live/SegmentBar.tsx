import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';

type Props<K extends string> = {
  value: K;
  onChange(key: NoInfer<K>): void;
  items: readonly { key: K; label: string; icon: string; badge?: number }[];
};

/** Tabs that say how much waits behind them. */
export function SegmentBar<K extends string>({ value, onChange, items }: Props<K>) {
  const { t } = useAppPreferences();
  return (
    <View accessibilityRole="tablist" style={styles.bar}>
      {items.map(({ key, label, icon, badge = 0 }) => {
        const selected = key === value;
        return (
          <Pressable
            accessibilityLabel={badge > 0 ? `${t(label)} (${badge})` : t(label)}
            accessibilityRole="tab"
            accessibilityState={{ selected }}
            key={key}
            onPress={() => onChange(key)}
            style={[styles.tab, selected && styles.selected]}
          >
            <ShellIcon color={selected ? colours.accentText : colours.muted} name={icon} size={16} />
            <Text message={label} numberOfLines={1} style={[styles.text, selected && styles.selectedText]} />
            {badge > 0 ? (
              <View style={styles.badge}>
                <Text style={styles.count}>{badge > 9 ? '9+' : String(badge)}</Text>
              </View>
            ) : null}
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    backgroundColor: colours.raised,
    borderRadius: radius.medium,
    flexDirection: 'row',
    padding: space.xs,
  },
  tab: {
    alignItems: 'center',
    borderRadius: radius.small,
    flex: 1,
    flexDirection: 'row',
    gap: 5,
    justifyContent: 'center',
    minHeight: 44,
    paddingHorizontal: 2,
  },
  selected: { backgroundColor: colours.card },
  text: { color: colours.muted, flexShrink: 1, fontSize: font.small, fontWeight: '700' },
  selectedText: { color: colours.text },
  badge: {
    alignItems: 'center',
    backgroundColor: colours.accent,
    borderRadius: radius.round,
    justifyContent: 'center',
    minHeight: 18,
    minWidth: 18,
    paddingHorizontal: 4,
  },
  count: { color: '#fff', fontSize: 10, fontWeight: '800' },
});
