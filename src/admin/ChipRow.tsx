import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from '#/ui/kit';
import { space } from '#/ui/theme';

type Props = {
  /** On as many lines as they take, in place of one that scrolls sideways. */
  wrapped?: boolean;
  /** They open the parts of a tool. */
  isTabs?: boolean;
  children: ReactNode;
};

/** Chips side by side. */
export function ChipRow({ wrapped = false, isTabs = false, children }: Props) {
  const chips = (
    <View
      accessibilityRole={isTabs ? 'tablist' : undefined}
      style={[styles.chips, wrapped && styles.wrapped]}
    >
      {children}
    </View>
  );
  if (wrapped) return chips;
  return (
    <ScrollView
      horizontal
      keyboardShouldPersistTaps="handled"
      showsHorizontalScrollIndicator={false}
      style={styles.line}
    >
      {chips}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', gap: space.s },
  wrapped: { flexWrap: 'wrap' },
  line: { flexGrow: 0 },
});
