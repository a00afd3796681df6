import Svg, { Path } from 'react-native-svg';
import { named } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { sideways } from '#/ui/SideRow';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { unspoken } from '#/ui/unspoken';
import type { AttendanceReport, DayFigures } from './attendanceReport';
import { pieSlices } from './pieSlices';

const series = [
  { key: 'present', label: 'Presenti', colour: '#10b981' },
  { key: 'late', label: 'Ritardi', colour: '#f59e0b' },
  { key: 'absent', label: 'Assenti', colour: '#ef4444' },
] as const;

const chartHeight = 120;
/** What is there at all can be seen. */
const leastHeight = 4;

/** Who came, came late or stayed away, day by day. */
export function DailyBars({ days }: { days: DayFigures[] }) {
  const scale = Math.max(1, ...days.flatMap(({ present, late, absent }) => [present, late, absent]));
  return (
    <Card title="Presenze Giornaliere">
      <ScrollView contentContainerStyle={[sideways.content, styles.days]} horizontal style={sideways.edges}>
        {days.map((day) => (
          <Day key={day.day} figures={day} scale={scale} />
        ))}
      </ScrollView>
      <View style={styles.legend}>
        {series.map(({ key, label, colour }) => (
          <View key={key} style={styles.entry}>
            <View style={[styles.colour, { backgroundColor: colour }]} />
            <Text message={label} style={smallPrint} />
          </View>
        ))}
      </View>
    </Card>
  );
}

function Day({ figures, scale }: { figures: DayFigures; scale: number }) {
  const { t } = useAppPreferences();
  const spoken = series.map(({ key, label }) => named(t, label, figures[key])).join(', ');
  return (
    <View
      accessibilityLabel={`${figures.date}. ${spoken}`}
      accessibilityRole="image"
      accessible
      style={styles.day}
    >
      <View style={styles.bars}>
        {series.map(({ key, colour }) => {
          const value = figures[key];
          const height = value > 0 ? Math.max(leastHeight, (value / scale) * chartHeight) : 0;
          return <View key={key} style={[styles.bar, { backgroundColor: colour, height }]} />;
        })}
      </View>
      <Text numberOfLines={1} style={styles.date}>
        {figures.date}
      </Text>
    </View>
  );
}

const pieColours = ['#10b981', '#3b82f6', '#f59e0b'];

/** How many came on time, a little late, and late. */
export function PunctualityPie({ shares }: { shares: AttendanceReport['punctualityData'] }) {
  const { t } = useAppPreferences();
  const slices = pieSlices(shares.map(({ value }) => value)).filter(({ d }) => d);
  return (
    <Card title="Distribuzione Puntualità">
      {slices.length === 0 ? <Text message="Nessun dato nel periodo" style={prose} /> : null}
      {slices.length > 0 ? (
        <View style={styles.pie}>
          <Svg {...unspoken} height={160} viewBox="0 0 160 160" width={160}>
            {slices.map(({ i, d }) => (
              <Path d={d} fill={pieColours[i]} key={i} />
            ))}
          </Svg>
          <View style={styles.shares}>
            {slices.map(({ i, pct }) => (
              <View key={i} style={styles.entry}>
                <View style={[styles.colour, { backgroundColor: pieColours[i] }]} />
                <Text style={styles.share}>{named(t, shares[i]?.name ?? '', `${pct}%`)}</Text>
              </View>
            ))}
          </View>
        </View>
      ) : null}
    </Card>
  );
}

const styles = StyleSheet.create({
  days: { flexGrow: 1, gap: space.s, justifyContent: 'space-between', paddingBottom: space.xs },
  day: { alignItems: 'center', gap: space.xs, minWidth: 40 },
  bars: { alignItems: 'flex-end', flexDirection: 'row', gap: 2, height: chartHeight },
  bar: { borderTopLeftRadius: 3, borderTopRightRadius: 3, width: 9 },
  date: { color: colours.muted, fontSize: font.tiny },
  legend: { columnGap: space.l, flexDirection: 'row', flexWrap: 'wrap', rowGap: space.xs },
  entry: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  colour: { borderRadius: radius.round, height: 10, width: 10 },
  pie: { alignItems: 'center', gap: space.m },
  shares: { gap: space.xs },
  share: { color: colours.text, fontSize: font.body },
});
