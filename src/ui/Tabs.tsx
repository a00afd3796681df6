import { Pressable, StyleSheet, Text, View } from './kit';
import { ShellIcon } from './ShellIcon';
import { colours, font, quietGround, radius, space } from './theme';

export type TabsProps<K extends string> = {
  tabs: readonly { key: K; label: string; count?: number; icon?: string }[];
  /** What a screen reader calls them together. */
  accessibilityMessage?: string;
  chosen?: K;
  onChoose(key: NoInfer<K>): void;
};

/** Parts of a screen that take each other's place, in one bar. */
export function Tabs<K extends string>({ tabs, accessibilityMessage, chosen, onChoose }: TabsProps<K>) {
  const isStacked = tabs.length > 3 && tabs.every(({ icon }) => icon);
  const isCrowded = tabs.length > (isStacked ? 4 : 3);
  return (
    <View accessibilityMessage={accessibilityMessage} accessibilityRole="tablist" style={styles.bar}>
      {tabs.map(({ key, label, count, icon }) => {
        const selected = key === chosen;
        return (
          <Pressable
            accessibilityRole="tab"
            accessibilityState={{ selected }}
            key={key}
            onPress={() => onChoose(key)}
            style={[styles.tab, isStacked && styles.stacked, selected && styles.selected]}
          >
            {icon ? <ShellIcon color={selected ? '#ffffff' : colours.muted} name={icon} size={18} /> : null}
            <Text style={[styles.text, isCrowded && styles.small, selected && styles.selectedText]}>
              {label}
              {count === undefined ? null : ` (${count})`}
            </Text>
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
    flexDirection: 'row',
    gap: 6,
    justifyContent: 'center',
    minHeight: 44,
  },
  /** Four names have no room beside their icons; a longer one takes more of the bar, so that none touch. */
  stacked: {
    flexBasis: 'auto',
    flexDirection: 'column',
    gap: 2,
    justifyContent: 'flex-start',
    paddingVertical: 6,
  },
  selected: { backgroundColor: colours.accent },
  text: {
    color: colours.muted,
    flexShrink: 1,
    fontSize: font.small,
    fontWeight: '700',
    textAlign: 'center',
  },
  small: { fontSize: font.tiny },
  selectedText: { color: '#fff' },
});
