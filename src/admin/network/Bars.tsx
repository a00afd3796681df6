import { Bar } from '#/network/statistics/Bar';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { amount, barLengths } from './networkFigures';

type Props = {
  rows: {
    /** No other row has the same. */
    label: string;
    value: number;
    /** What stands after the value. */
    note?: string;
  }[];
  colour?: string;
};

/** Values under each other, each as long as its share of the largest. */
export function Bars({ rows, colour = colours.brand }: Props) {
  const lengths = barLengths(rows.map(({ value }) => value));
  return rows.map(({ label, value, note }, place) => (
    <View accessible key={label} style={styles.row}>
      <View style={styles.line}>
        <Text style={styles.text}>{label}</Text>
        <Written style={styles.text}>{note ? `${amount(value)} ${note}` : amount(value)}</Written>
      </View>
      <Bar percent={lengths[place] ?? 0} tone={colour} />
    </View>
  ));
}

const styles = StyleSheet.create({
  row: { gap: space.xs },
  line: { flexDirection: 'row', gap: space.s, justifyContent: 'space-between' },
  text: { color: colours.text, flexShrink: 1, fontSize: font.small, fontWeight: '600' },
});
