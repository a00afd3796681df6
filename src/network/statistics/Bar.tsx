import { StyleSheet, View } from '#/ui/kit';
import { colours, radius } from '#/ui/theme';

/** A share of a whole, in percent. */
export function Bar({ percent, tone }: { percent: number; tone: string }) {
  return (
    <View style={styles.track}>
      <View style={[styles.fill, { backgroundColor: tone, width: `${percent}%` }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  track: { backgroundColor: colours.groove, borderRadius: radius.round, height: 8, overflow: 'hidden' },
  fill: { borderRadius: radius.round, height: '100%' },
});
