import { Pressable, StyleSheet, Text, View } from './kit';
import { colours, font, radius, space } from './theme';

type Props<K extends string> = {
  tabs: readonly { key: K; label: string; count?: number }[];
  chosen?: K;
  onChoose(key: NoInfer<K>): void;
};

/** Parts of a screen that take each other's place, in one bar. */
export function Tabs<K extends string>({ tabs, chosen, onChoose }: Props<K>) {
  return (
    <View accessibilityRole="tablist" style={styles.bar}>
      {tabs.map(({ key, label, count }) => {
        const selected = key === chosen;
        return (
          <Pressable
            accessibilityRole="tab"
            accessibilityState={{ selected }}
            key={key}
            onPress={() => onChoose(key)}
            style={[styles.tab, selected && styles.selected]}
          >
            <Text style={[styles.text, selected && styles.selectedText]}>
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
    backgroundColor: colours.raised,
    borderRadius: radius.medium,
    flexDirection: 'row',
    padding: space.xs,
  },
  tab: { alignItems: 'center', borderRadius: radius.small, flex: 1, justifyContent: 'center', minHeight: 44 },
  selected: { backgroundColor: colours.accent },
  text: { color: colours.muted, fontSize: font.small, fontWeight: '700', textAlign: 'center' },
  selectedText: { color: '#fff' },
});
