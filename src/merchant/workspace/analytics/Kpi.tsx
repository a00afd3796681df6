import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { delta, deltaText } from './analyticsFormat';

type Props = {
  label: string;
  value: string;
  current?: number | null;
  /** The same figure of the period before. */
  previous?: number | null;
  /** A rise is bad news. */
  inverted?: boolean;
};

/** A key figure, and how it has changed. */
export function Kpi({ label, value, current, previous, inverted = false }: Props) {
  const change = typeof current === 'number' ? delta(current, previous ?? 0) : null;
  return (
    <View style={styles.card}>
      <Text message={label} numberOfLines={1} style={smallPrint} />
      <Written adjustsFontSizeToFit minimumFontScale={0.7} numberOfLines={1} style={styles.value}>
        {value}
      </Written>
      {change === null ? null : (
        <Written numberOfLines={1} style={[styles.change, toneOf(inverted ? -change : change)]}>
          {deltaText(change)}
        </Written>
      )}
    </View>
  );
}

function toneOf(change: number) {
  if (change === 0) return styles.same;
  return change > 0 ? styles.better : styles.worse;
}

const styles = StyleSheet.create({
  card: {
    backgroundColor: colours.raised,
    borderRadius: radius.medium,
    flexBasis: '46%',
    flexGrow: 1,
    gap: 2,
    padding: space.m,
  },
  value: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  change: { fontSize: font.small, fontWeight: '700' },
  same: { color: colours.muted },
  better: { color: colours.good },
  worse: { color: colours.accentText },
});
