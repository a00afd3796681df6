import { useState } from 'react';
import Svg, { Path } from 'react-native-svg';
import { dateFormatter } from '#/core/formats/formatter';
import { shopTimeZone } from '#/core/formats/storeTime';
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { PointsNotice } from '#/ui/PointsNotice';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { unspoken } from '#/ui/unspoken';
import { type MonthEarnings, networkEarningsChart, networkPoints } from '../networkPoints';
import { earningTones } from './earningTones';

const nameOfMonth = dateFormatter({ month: 'short', timeZone: shopTimeZone });

function monthName(month: string): string {
  const [year, number] = month.split('-').map(Number) as [number, number];
  return nameOfMonth(Date.UTC(year, number - 1, 1, 12));
}

/** What the last months have brought, and one of them in figures: the last unless another is chosen. */
export function MonthlyTrend({ months }: { months: readonly MonthEarnings[] }) {
  const { t } = useAppPreferences();
  const [selected, select] = useState<string>();
  const shown = months.find(({ month }) => month === selected) ?? months.at(-1);
  return (
    <Card>
      <PointsNotice />
      <Text message="RICARICA DEGLI ULTIMI SEI MESI" style={styles.caption} />
      <Text message="Intero mese · seleziona un mese per i dettagli" style={smallPrint} />
      <Lines months={months} />
      <View style={styles.months}>
        {months.map(({ month }) => (
          <Pressable
            accessibilityLabel={filled(t('Ricarica {month}'), { month })}
            accessibilityRole="button"
            accessibilityState={{ selected: month === shown?.month }}
            key={month}
            onPress={() => select(month)}
            style={[styles.month, month === shown?.month && styles.selected]}
          >
            <Text numberOfLines={1} style={styles.monthName}>
              {monthName(month)}
            </Text>
          </Pressable>
        ))}
      </View>
      {shown ? <Details {...shown} /> : null}
    </Card>
  );
}

const base = 118;

/** The lines over the months, the area below the total between them. */
function Lines({ months }: { months: readonly MonthEarnings[] }) {
  const { items } = networkEarningsChart(months);
  const line = (ratios: number[]) =>
    ratios
      .map((ratio, i) => `${20 + (i * 260) / Math.max(1, items.length - 1)},${base - ratio * 98}`)
      .join(' ');
  const total = line(items.map(({ totalRatio }) => totalRatio));
  return (
    <Svg {...unspoken} height={140} preserveAspectRatio="none" viewBox="0 0 300 140" width="100%">
      <Path d={`M20,${base} 280,${base}`} stroke="#30343e" />
      <Path d={`M${total} 280,${base} 20,${base}Z`} fill={`${earningTones.commission}20`} />
      <Path d={`M${total}`} fill="none" stroke={earningTones.commission} strokeWidth={2} />
      <Path
        d={`M${line(items.map(({ cashbackRatio }) => cashbackRatio))}`}
        fill="none"
        stroke={earningTones.cashback}
        strokeWidth={2}
      />
    </Svg>
  );
}

function Details({ month, cashback, commission }: MonthEarnings) {
  return (
    <View accessibilityLiveRegion="polite" style={styles.details}>
      <Text style={styles.name}>{`${monthName(month)} ${month.slice(0, 4)}`}</Text>
      <Text
        message="Cashback: {points} NB"
        style={[styles.amount, { color: earningTones.cashback }]}
        values={{ points: networkPoints(cashback) }}
      />
      <Text
        message="Commissioni: {points} NB"
        style={[styles.amount, { color: earningTones.commission }]}
        values={{ points: networkPoints(commission) }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  caption: { color: colours.muted, fontSize: font.tiny, fontWeight: '700', letterSpacing: 0.4 },
  months: { flexDirection: 'row', gap: space.xs },
  month: {
    alignItems: 'center',
    borderColor: 'transparent',
    borderRadius: radius.small,
    borderWidth: 1,
    flex: 1,
    justifyContent: 'center',
    minHeight: 44,
  },
  selected: { borderColor: colours.info },
  monthName: { color: colours.text, fontSize: font.small, fontWeight: '600' },
  details: { backgroundColor: colours.raised, borderRadius: radius.medium, gap: space.xs, padding: space.m },
  name: { color: colours.text, fontSize: font.strong, fontWeight: '800' },
  amount: { fontSize: font.body, fontWeight: '700' },
});
