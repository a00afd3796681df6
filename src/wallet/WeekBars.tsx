import type { DimensionValue } from 'react-native';
import { Pressable, StyleSheet, View } from '#/ui/kit';
import { colours, space } from '#/ui/theme';

type WeekBar = {
  /** What a screen reader says. */
  label: string;
  height: DimensionValue;
  opacity: number;
};

type Props = {
  bars: readonly WeekBar[];
  /** Of all of them together. */
  label?: string;
  chosen?: number;
  /** The place of the bar, or undefined when the chosen one is pressed again. */
  onChoose(place?: number): void;
  disabled?: boolean;
};

/** The last weeks side by side, the oldest first; one of them can be chosen. */
export function WeekBars({ bars, label, chosen, onChoose, disabled = false }: Props) {
  return (
    <View accessibilityMessage={label} accessibilityRole="adjustable" style={styles.bars}>
      {bars.map((bar, place) => (
        <Pressable
          accessibilityLabel={bar.label}
          accessibilityRole="button"
          accessibilityState={{ disabled, selected: place === chosen }}
          disabled={disabled}
          key={bar.label}
          onPress={() => onChoose(place === chosen ? undefined : place)}
          style={styles.week}
        >
          <View style={[styles.bar, { height: bar.height, opacity: bar.opacity }]} />
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  bars: { flexDirection: 'row', gap: space.s, height: 66 },
  week: { flex: 1, justifyContent: 'flex-end' },
  bar: { backgroundColor: colours.good, borderRadius: 5 },
});
