import { Fragment, type ReactNode } from 'react';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font } from '#/ui/theme';

type Props = {
  /** Monday first. */
  weekdays: string[];
  /** In weeks; null leaves a place empty. */
  rows: (string | null)[][];
  /** Of a week, unless its days hold more. */
  rowHeight: number;
  cell(day: string): ReactNode;
  /** What opens under a week. */
  under?(week: (string | null)[]): ReactNode;
};

/**
 * The days of a month or a week under their weekdays. Each place keeps its views when another month shows: that is
 * much quicker than making them anew.
 */
export function DaysGrid({ weekdays, rows, rowHeight, cell, under }: Props) {
  return (
    <View style={styles.grid}>
      <View style={styles.week}>
        {weekdays.map((weekday) => (
          <Text key={weekday} style={styles.weekday}>
            {weekday}
          </Text>
        ))}
      </View>
      {rows.map((week, row) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the places stay, whatever days they show
        <Fragment key={row}>
          <View style={[styles.week, { minHeight: rowHeight }]}>
            {week.map((day, column) => (
              <Fragment key={weekdays[column]}>
                {day === null ? <View style={styles.noDay} /> : cell(day)}
              </Fragment>
            ))}
          </View>
          {under?.(week)}
        </Fragment>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  grid: { gap: 4 },
  week: { flexDirection: 'row', gap: 4 },
  weekday: { color: colours.muted, flex: 1, fontSize: font.tiny, fontWeight: '700', textAlign: 'center' },
  noDay: { flex: 1 },
});
