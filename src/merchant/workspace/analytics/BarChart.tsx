import { StyleSheet, View } from '#/ui/kit';
import { colours, font, space } from '#/ui/theme';
import { unspoken } from '#/ui/unspoken';
import { Written } from '#/ui/Written';
import { bars } from './analyticsFormat';

type Props = {
  values: readonly number[];
  labels: readonly string[];
  colour: string;
  format(value: number): string;
};

/** More labels than this would run into each other. */
const mostLabels = 10;

/** Values side by side, each as tall as its share of the largest. */
export function BarChart({ values, labels, colour, format }: Props) {
  const every = Math.ceil(labels.length / mostLabels);
  const shares = bars(values);
  return (
    <View style={styles.chart}>
      <View style={styles.columns}>
        {values.map((value, place) => (
          <View
            accessibilityLabel={`${labels[place]}: ${format(value)}`}
            accessibilityRole="image"
            accessible
            key={`${labels[place]} ${String(place)}`}
            style={styles.column}
          >
            <View
              style={[
                styles.bar,
                {
                  backgroundColor: value > 0 ? colour : colours.line,
                  height: Math.max(2, Math.round((shares[place] ?? 0) * 110)),
                },
              ]}
            />
          </View>
        ))}
      </View>
      <View {...unspoken} style={styles.labels}>
        {labels.map((label, place) => (
          <View key={`${label} ${String(place)}`} style={styles.column}>
            {place % every === 0 ? (
              <View style={styles.room}>
                <Written adjustsFontSizeToFit minimumFontScale={0.7} numberOfLines={1} style={styles.label}>
                  {label}
                </Written>
              </View>
            ) : null}
          </View>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  chart: { gap: space.xs },
  columns: { alignItems: 'flex-end', flexDirection: 'row', gap: 2, height: 116 },
  column: { flex: 1 },
  bar: { borderTopLeftRadius: 3, borderTopRightRadius: 3 },
  labels: { flexDirection: 'row', gap: 2, height: 16 },
  /** Wider than a narrow column, over the places of the labels that are left out. */
  room: { marginHorizontal: -12 },
  label: { color: colours.muted, fontSize: font.tiny, textAlign: 'center' },
});
