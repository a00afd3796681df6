import { StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { colours } from '#/ui/theme';
import { vehicleGlyph } from '../storeDrivers';
import { GreenDot } from './ConsoleFigures';

type Props = { vehicle?: string | null; isOnline?: boolean };

/** A driver by what they drive. */
export function DriverAvatar({ vehicle, isOnline = false }: Props) {
  return (
    <View style={styles.avatar}>
      <Text style={styles.glyph}>{vehicleGlyph(vehicle)}</Text>
      {isOnline ? (
        <View style={styles.dot}>
          <GreenDot />
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  avatar: {
    alignItems: 'center',
    backgroundColor: colours.raised,
    borderRadius: 24,
    height: 48,
    justifyContent: 'center',
    width: 48,
  },
  glyph: { fontSize: 24 },
  dot: { bottom: 0, position: 'absolute', right: 0 },
});
