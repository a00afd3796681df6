import { Pressable, StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { colours, font, radius, space } from '#/ui/theme';
import { barHeights, type EarningsDay } from './driverEarnings';
import { driverEuro } from './driverEuro';

type Props = { series: readonly EarningsDay[]; isOpen: boolean; onPress(): void };

/** Earnings day by day, behind a line that opens and closes them. */
export function EarningsChart({ series, isOpen, onPress }: Props) {
  const heights = barHeights(series);
  return (
    <View style={styles.box}>
      <Pressable
        accessibilityRole="button"
        accessibilityState={{ expanded: isOpen }}
        onPress={onPress}
        style={styles.head}
      >
        <Text message="Andamento ultimi 7 giorni" style={styles.title} />
        <Text style={styles.sign}>{isOpen ? '▲' : '▼'}</Text>
      </Pressable>
      {isOpen ? (
        <View style={styles.columns}>
          {series.map(({ key, earningsMinor }, place) => (
            <View accessible key={key} style={styles.column}>
              <Text adjustsFontSizeToFit minimumFontScale={0.6} numberOfLines={1} style={styles.small}>
                {driverEuro(earningsMinor).replace('€', '')}
              </Text>
              <View style={styles.track}>
                <View style={[styles.bar, { height: heights[place] }]} />
              </View>
              <Text numberOfLines={1} style={styles.small}>
                {key.split('-').slice(1).reverse().join('/')}
              </Text>
            </View>
          ))}
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  box: { backgroundColor: colours.card, borderRadius: radius.medium },
  head: {
    alignItems: 'center',
    flexDirection: 'row',
    gap: space.m,
    justifyContent: 'space-between',
    minHeight: 48,
    paddingHorizontal: space.l,
  },
  title: { color: colours.text, flexShrink: 1, fontSize: font.body, fontWeight: '700' },
  sign: { color: colours.muted, fontSize: font.small },
  columns: { flexDirection: 'row', gap: space.xs, padding: space.m, paddingTop: 0 },
  column: { alignItems: 'center', flex: 1, gap: space.xs },
  track: { height: 110, justifyContent: 'flex-end', width: '70%' },
  bar: { backgroundColor: colours.accent, borderTopLeftRadius: 4, borderTopRightRadius: 4 },
  small: { color: colours.muted, fontSize: font.tiny, fontWeight: '600' },
});
