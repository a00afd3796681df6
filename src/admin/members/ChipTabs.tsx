import { Chip } from '#/ui/Chip';
import { ScrollView, StyleSheet, View } from '#/ui/kit';
import { space } from '#/ui/theme';

type Props<K extends string> = {
  tabs: readonly { key: K; label: string }[];
  chosen: K;
  /** They stay on one line, which scrolls sideways. */
  inOneLine?: boolean;
  onChoose(key: NoInfer<K>): void;
};

/** Parts of a tool that are too many for one bar. */
export function ChipTabs<K extends string>({ tabs, chosen, inOneLine = false, onChoose }: Props<K>) {
  const bar = (
    <View accessibilityRole="tablist" style={[styles.bar, !inOneLine && styles.wrapping]}>
      {tabs.map(({ key, label }) => (
        <Chip key={key} message={label} onPress={() => onChoose(key)} role="tab" selected={key === chosen} />
      ))}
    </View>
  );
  if (!inOneLine) return bar;
  return (
    <ScrollView
      horizontal
      keyboardShouldPersistTaps="handled"
      showsHorizontalScrollIndicator={false}
      style={styles.line}
    >
      {bar}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', gap: space.s },
  wrapping: { flexWrap: 'wrap' },
  line: { flexGrow: 0 },
});
