import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import type { AnalyticsSplitRow } from './analytics';
import { euro } from './analyticsFormat';

/** How the orders are spread over something, such as the hours of a day. */
export function Split({ title, rows }: { title: string; rows: AnalyticsSplitRow[] }) {
  const all = rows.reduce((total, { orders }) => total + orders, 0);
  return (
    <Card title={title}>
      {rows.map((row) => (
        <Part all={all} key={row.label} row={row} />
      ))}
    </Card>
  );
}

function Part({ row, all }: { row: AnalyticsSplitRow; all: number }) {
  const { t } = useAppPreferences();
  const { label, orders, revenueMinor } = row;
  const detail = `${counted(t, '{count} ordini', orders)} · ${euro(revenueMinor)}`;
  return (
    <View style={styles.part}>
      <View style={styles.line}>
        <Text message={label} numberOfLines={1} style={styles.name} />
        <Written style={smallPrint}>{detail}</Written>
      </View>
      <View style={styles.track}>
        <View style={[styles.share, { width: `${all > 0 ? Math.round((orders / all) * 100) : 0}%` }]} />
      </View>
    </View>
  );
}

type RankRow = { name: string; detail: string; value: string };

/** The first of something, in their order. */
export function Rank({ title, rows, empty }: { title: string; rows: RankRow[]; empty: string }) {
  return (
    <Card title={title}>
      {rows.length === 0 ? <Text message={empty} style={prose} /> : null}
      {rows.map(({ name, detail, value }, place) => (
        <View key={`${name} ${String(place)}`} style={styles.line}>
          <Text style={styles.place}>{String(place + 1)}</Text>
          <View style={styles.about}>
            <Written numberOfLines={1} style={styles.name}>
              {name}
            </Written>
            <Written style={smallPrint}>{detail}</Written>
          </View>
          <Written style={styles.value}>{value}</Written>
        </View>
      ))}
    </Card>
  );
}

const styles = StyleSheet.create({
  part: { gap: space.xs },
  line: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  name: { color: colours.text, flexGrow: 1, flexShrink: 1, fontSize: font.body, fontWeight: '600' },
  track: { backgroundColor: colours.groove, borderRadius: radius.round, height: 6, overflow: 'hidden' },
  share: { backgroundColor: colours.info, height: 6 },
  place: { color: colours.muted, fontSize: font.strong, fontWeight: '800', minWidth: 20 },
  about: { flex: 1 },
  value: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
