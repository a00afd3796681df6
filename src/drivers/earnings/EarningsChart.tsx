import { HeldFold } from '#/ui/Fold';
import { StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { colours, font, space } from '#/ui/theme';
import { driverEuro } from '../driverEuro';
import { barHeights, type EarningsDay } from './driverEarnings';

type Props = { series: readonly EarningsDay[]; isOpen: boolean; onPress(): void };

/** Earnings day by day, behind a line that opens and closes them. */
export function EarningsChart({ series, isOpen, onPress }: Props) {
  const heights = barHeights(series);
  return (
    <HeldFold
      isOpen={isOpen}
      message="Andamento ultimi 7 giorni"
      onPress={onPress}
      sign={<Text style={styles.sign}>{isOpen ? '▲' : '▼'}</Text>}
    >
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
    </HeldFold>
  );
}

const styles = StyleSheet.create({
  sign: { color: colours.muted, fontSize: font.small },
  columns: { flexDirection: 'row', gap: space.xs },
  column: { alignItems: 'center', flex: 1, gap: space.xs },
  track: { height: 110, justifyContent: 'flex-end', width: '70%' },
  bar: { backgroundColor: colours.accent, borderTopLeftRadius: 4, borderTopRightRadius: 4 },
  small: { color: colours.muted, fontSize: font.tiny, fontWeight: '600' },
});
