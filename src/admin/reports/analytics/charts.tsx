import type { ReactNode } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { barWidths, type ChartBar, columnHeights, upToCents, whole } from './platformFigures';

type DrawnProps<T> = { data: readonly T[] | null; children(data: readonly T[]): ReactNode };

/** A chart, or why there is none. */
function Drawn<T>({ data, children }: DrawnProps<T>) {
  if (data === null) return <Text message="Dati non leggibili con i permessi attuali." style={prose} />;
  return data.length === 0 ? <Text message="Nessun dato." style={prose} /> : children(data);
}

type BarsProps = {
  data: readonly ChartBar[] | null;
  colour?: string;
  /** They are called after stores or places, which are the same in every language. */
  areNames?: boolean;
};

/** Values under each other, each as long as its share of the largest. */
export function Bars({ data, colour = colours.brand, areNames = false }: BarsProps) {
  const Label = areNames ? Written : Text;
  return (
    <Drawn data={data}>
      {(bars) => {
        const widths = barWidths(bars);
        return bars.map(({ label, value }, place) => (
          <View accessible key={label} style={styles.bar}>
            <View style={styles.line}>
              <Label style={styles.label}>{label}</Label>
              <Written style={styles.label}>{value === null ? 'n/d' : upToCents(value)}</Written>
            </View>
            <View style={styles.track}>
              <View style={[styles.fill, { backgroundColor: colour, width: `${widths[place] ?? 2}%` }]} />
            </View>
          </View>
        ));
      }}
    </Drawn>
  );
}

type Row = { date?: string };
type Series<T> = { key: keyof T; label: string; colour: string };
type ColumnsProps<T extends Row> = { data: readonly T[] | null; series: readonly Series<T>[] };

/** Values side by side over time, a strip for each series with a scale of its own. */
export function Columns<T extends Row>({ data, series }: ColumnsProps<T>) {
  return (
    <Drawn data={data}>
      {(rows) => series.map((one) => <Strip key={String(one.key)} rows={rows} series={one} />)}
    </Drawn>
  );
}

function Strip<T extends Row>({ rows, series }: { rows: readonly T[]; series: Series<T> }) {
  const { t } = useAppPreferences();
  const { key, label, colour } = series;
  const { most, heights } = columnHeights(rows.map((row) => Number(row[key]) || 0));
  return (
    <View accessible style={styles.strip}>
      <Text
        message="{label} · max {most}"
        style={smallPrint}
        values={{ label: t(label), most: whole(most) }}
      />
      <View style={styles.columns}>
        {heights.map((height, place) => (
          <View
            // biome-ignore lint/suspicious/noArrayIndexKey: a column is its place in time
            key={place}
            style={[styles.column, { backgroundColor: colour, height }]}
          />
        ))}
      </View>
      <View style={styles.line}>
        <Written style={styles.date}>{rows[0]?.date ?? ''}</Written>
        <Written style={styles.date}>{rows.at(-1)?.date ?? ''}</Written>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { gap: space.xs },
  line: { flexDirection: 'row', gap: space.s, justifyContent: 'space-between' },
  label: { color: colours.text, flexShrink: 1, fontSize: font.small, fontWeight: '600' },
  track: { backgroundColor: colours.groove, borderRadius: radius.round, height: 8, overflow: 'hidden' },
  fill: { borderRadius: radius.round, height: 8 },
  strip: { gap: space.xs },
  columns: { alignItems: 'flex-end', flexDirection: 'row', gap: 1, height: 60 },
  column: { borderTopLeftRadius: 2, borderTopRightRadius: 2, flex: 1 },
  date: { color: colours.muted, fontSize: font.tiny },
});
