import { StyleSheet, Text, View } from './kit';
import { colours, radius } from './theme';

/**
 * How many things wait behind an icon, at its upper right corner, up to `most`; nothing while none does. A button around it
 * that has a label says the count with its `accessibilityValue`, since the label hides what stands inside.
 */
export function CountBadge({ count, most = 9 }: { count: number; most?: number }) {
  if (count === 0) return null;
  return (
    <View style={styles.badge}>
      <Text style={styles.count}>{count > most ? `${most}+` : String(count)}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  badge: {
    alignItems: 'center',
    backgroundColor: colours.accent,
    borderRadius: radius.round,
    height: 18,
    justifyContent: 'center',
    minWidth: 18,
    paddingHorizontal: 4,
    position: 'absolute',
    right: 0,
    top: -3,
  },
  count: { color: '#fff', fontSize: 10, fontWeight: '800' },
});
