import type { ReactNode } from 'react';
import { StyleSheet, View } from '#/ui/kit';
import { colours, font, radius, space } from '#/ui/theme';
import { Written } from '#/ui/Written';

/** One piece of somebody's work in a line, and below it what can be done about it. */
export function WorkRow({ facts, children }: { facts: string[]; children?: ReactNode }) {
  return (
    <View style={styles.room}>
      <View style={styles.row}>
        <Written style={styles.facts}>{facts.join(' · ')}</Written>
        {children}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  /** A long list measures its entries with the room between them. */
  room: { paddingBottom: space.s },
  row: { backgroundColor: colours.card, borderRadius: radius.medium, gap: space.m, padding: space.m },
  facts: { color: colours.text, fontSize: font.body, lineHeight: 22 },
});
