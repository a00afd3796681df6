import { StyleSheet, View } from '../kit';
import { Text } from './FixedText';

/** Lies over a map's corner: its pictures may be shown only with it. */
export const MapCredit = () => (
  <View style={styles.corner}>
    <Text style={styles.credit}>© OpenStreetMap contributors</Text>
  </View>
);

const styles = StyleSheet.create({
  // A text lets no finger through to what lies below it.
  corner: { bottom: 4, pointerEvents: 'none', position: 'absolute', right: 6 },
  credit: { backgroundColor: '#ffffffb3', color: '#6b7280', fontSize: 10 },
});
