import { StyleSheet, Text, View } from './kit';
import { MatrixBadge } from './MatrixBadge';
import { colours, space } from './theme';

/** The product's name with the small badge of its matrix, 5 wide and 5 deep. */
export function Logo({ size = 30 }: { size?: number }) {
  return (
    <View accessible accessibilityLabel="ZEFO" style={styles.row}>
      <Text style={[styles.name, { fontSize: size }]}>ZEFO</Text>
      <MatrixBadge size={Math.round(size * 0.7)} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  name: { color: colours.text, fontWeight: '900', letterSpacing: 1 },
});
