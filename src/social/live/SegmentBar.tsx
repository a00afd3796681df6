/*
 * Draws a row of equal tabs, each with an icon, a label and a count. The selected key belongs to
 * the caller: a press reports the key through onChange, and the bar changes when a new value comes
 * back.
 */
import { useAppPreferences } from '#/ui/AppPreferences';
import { CountBadge } from '#/ui/CountBadge';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, quietGround, radius, space } from '#/ui/theme';

type Props<K extends string> = {
  value: K;
  /**
   * NoInfer keeps the handler out of the inference, so K comes from value and items. A state
   * setter, which also takes a function, can then be passed without widening K.
   */
  onChange(key: NoInfer<K>): void;
  /**
   * A missing badge counts as 0, and the spoken label then has no number; with 3 it ends in "(3)".
   */
  items: readonly { key: K; label: string; icon: string; badge?: number }[];
};

/** Tabs that say how much waits behind them. */
export function SegmentBar<K extends string>({ value, onChange, items }: Props<K>) {
  const { t } = useAppPreferences();
  return (
    <View accessibilityRole="tablist" style={styles.bar}>
      {items.map(({ key, label, icon, badge = 0 }) => {
        // Keys must be unique among the items, since they serve both for this comparison and as
        // React keys.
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
            <View style={styles.icon}>
              <ShellIcon color={selected ? colours.accentText : colours.muted} name={icon} size={18} />
              <CountBadge count={badge} />
            </View>
            <Text message={label} numberOfLines={1} style={[styles.text, selected && styles.selectedText]} />
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    ...quietGround,
    borderRadius: radius.medium,
    flexDirection: 'row',
    padding: space.xs,
  },
  tab: {
    alignItems: 'center',
    borderRadius: radius.small,
    flex: 1,
    gap: 3,
    justifyContent: 'center',
    minHeight: 52,
    paddingHorizontal: 2,
  },
  /** Room for the count at its corner. */
  icon: { paddingHorizontal: 18 },
  selected: { backgroundColor: colours.card },
  text: { color: colours.muted, flexShrink: 1, fontSize: font.small, fontWeight: '700' },
  selectedText: { color: colours.text },
});
