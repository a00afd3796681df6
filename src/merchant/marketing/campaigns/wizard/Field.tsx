import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, space } from '#/ui/theme';

/** Something to fill in or choose, under its name in capitals. */
export function Field({ label, children }: { label: string; children: ReactNode }) {
  return (
    <View style={styles.field}>
      <Text message={label} style={styles.label} />
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: space.s },
  label: {
    color: colours.muted,
    fontSize: font.tiny,
    fontWeight: '700',
    letterSpacing: 0.6,
    textTransform: 'uppercase',
  },
});
