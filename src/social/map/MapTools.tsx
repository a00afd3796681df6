import { Pressable, StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { MAX_ZOOM, MIN_ZOOM } from '#/ui/maps/projection';
import { radius, space } from '#/ui/theme';

export function ZoomButtons({ zoom, onZoom }: { zoom: number; onZoom(levels: number): void }) {
  return (
    <View style={styles.zoom}>
      <Tool
        disabled={zoom >= MAX_ZOOM}
        label="+"
        onPress={() => onZoom(1)}
        spoken="Aumenta zoom mappa"
        style={styles.sign}
      />
      <Tool
        disabled={zoom <= MIN_ZOOM}
        label="−"
        onPress={() => onZoom(-1)}
        spoken="Riduci zoom mappa"
        style={styles.sign}
      />
    </View>
  );
}

/** The ways to move the map: to all pins, and to the member's own. Without something to show they are missing. */
export type MapWays = { onAll?: () => void; onOwn?: () => void };

export function BareTools({ onAll, onOwn }: MapWays) {
  return (
    <View style={styles.ways}>
      <Tool disabled={!onAll} label="Tutti" onPress={onAll} spoken="Mostra tutte le posizioni" />
      {onOwn ? <Tool label="Su di me" onPress={onOwn} spoken="Centra la mappa sulla mia posizione" /> : null}
    </View>
  );
}

type ToolProps = {
  label: string;
  spoken: string;
  disabled?: boolean;
  onPress?: () => void;
  style?: typeof styles.sign;
};

function Tool({ label, spoken, disabled = false, onPress, style }: ToolProps) {
  return (
    <Pressable
      accessibilityMessage={spoken}
      accessibilityRole="button"
      accessibilityState={{ disabled }}
      disabled={disabled}
      hitSlop={{ bottom: 4, top: 4 }}
      onPress={onPress}
      style={[styles.tool, disabled && styles.off]}
    >
      <Text message={label} style={[styles.text, style]} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  zoom: { gap: space.xs, left: 8, position: 'absolute', top: 8 },
  ways: { bottom: 8, flexDirection: 'row', gap: space.xs, left: 8, position: 'absolute' },
  // Written as rgba: the light theme then knows the ground as black and leaves the signs white.
  tool: {
    alignItems: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.667)',
    borderRadius: radius.small,
    justifyContent: 'center',
    minHeight: 36,
    minWidth: 40,
    paddingHorizontal: space.s,
  },
  off: { opacity: 0.4 },
  text: { color: '#fff', fontSize: 13, fontWeight: '700' },
  sign: { fontSize: 20, fontWeight: '400' },
});
