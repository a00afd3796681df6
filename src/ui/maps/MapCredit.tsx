import { StyleSheet } from '../kit';
import { Text } from './FixedText';

/** Lies over a map's corner: its pictures may be shown only with it. */
export const MapCredit = () => <Text style={styles.credit}>© OpenStreetMap contributors</Text>;

const styles = StyleSheet.create({
  credit: {
    backgroundColor: '#ffffffb3',
    bottom: 4,
    color: '#6b7280',
    fontSize: 10,
    pointerEvents: 'none',
    position: 'absolute',
    right: 6,
  },
});
