import { dateFormatter } from '#/core/formats/formatter';
import { shopTimeZone } from '#/core/formats/storeTime';
import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Chip } from '#/ui/Chip';
import { StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { colours, font, radius, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { type DriverReport, type ReportChoice, trendHeights } from './driverReport';
import { greenChips } from './reportLook';

type Granularity = ReportChoice['granularity'];

type Props = {
  /** Empty until it was read. */
  trend: DriverReport['trend'];
  granularity: Granularity;
  onGranularity(granularity: Granularity): void;
};

/** Deliveries day by day, week by week or month by month, up to now. */
export function DeliveryTrend({ trend, granularity, onGranularity }: Props) {
  const { t } = useAppPreferences();
  const heights = trendHeights(trend);
  const dateOf = granularity === 'month' ? monthName : shortDate;
  // Where they would touch, every second one shows, and the last.
  const isShown = (place: number) => trend.length <= 8 || (trend.length - place) % 2 === 1;
  return (
    <View style={styles.box}>
      <View style={styles.head}>
        <Text accessibilityRole="header" message="Andamento consegne" style={styles.title} />
        <View style={styles.chips}>
          {granularities.map(({ is, message }) => (
            <Chip
              key={is}
              look={greenChips}
              message={message}
              onPress={() => onGranularity(is)}
              selected={is === granularity}
            />
          ))}
        </View>
      </View>
      {trend.length > 0 ? (
        <View style={styles.columns}>
          {trend.map(({ key, deliveries, start }, place) => {
            const date = dateOf(Date.parse(start));
            return (
              <View
                accessibilityLabel={`${date}: ${counted(t, '{count} consegne', Number(deliveries))}`}
                accessible
                key={key}
                style={styles.column}
              >
                <Written
                  adjustsFontSizeToFit
                  maxFontSizeMultiplier={1}
                  numberOfLines={1}
                  style={styles.count}
                >
                  {deliveries}
                </Written>
                <View style={styles.track}>
                  <View style={[styles.bar, { height: heights[place] }]} />
                </View>
                <Written adjustsFontSizeToFit maxFontSizeMultiplier={1} numberOfLines={1} style={styles.date}>
                  {isShown(place) ? date : ' '}
                </Written>
              </View>
            );
          })}
        </View>
      ) : null}
    </View>
  );
}

const granularities = [
  { is: 'day', message: 'Giorno' },
  { is: 'week', message: 'Settimana' },
  { is: 'month', message: 'Mese' },
] as const;

const monthName = dateFormatter({ timeZone: shopTimeZone, month: 'short' });
const shortDate = dateFormatter({ timeZone: shopTimeZone, day: '2-digit', month: '2-digit' });

const styles = StyleSheet.create({
  box: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.m, padding: space.m },
  head: { gap: space.s },
  title: { color: colours.text, fontSize: font.body, fontWeight: '800' },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  columns: { flexDirection: 'row' },
  column: { alignItems: 'center', flex: 1, gap: space.xs },
  count: { color: colours.text, fontSize: font.tiny, fontWeight: '700' },
  track: { height: 120, justifyContent: 'flex-end', width: '70%' },
  bar: { backgroundColor: '#15803d', borderTopLeftRadius: 3, borderTopRightRadius: 3 },
  date: {
    color: colours.muted,
    fontSize: 10,
    fontWeight: '600',
    marginHorizontal: -space.s,
    // A browser would cut it at the width of its column.
    maxWidth: '200%',
  },
});
