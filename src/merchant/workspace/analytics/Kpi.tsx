import { Figure } from '#/ui/Figures';
import { StyleSheet } from '#/ui/kit';
import { colours, font } from '#/ui/theme';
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
  const tone = toneOf((change ?? 0) * (inverted ? -1 : 1));
  return (
    <Figure
      caption={label}
      note={
        // Where it can't be told, its line stays free: the value stands as high as the one beside it.
        previous === undefined ? null : (
          <Written numberOfLines={1} style={[styles.change, tone]}>
            {deltaText(change) || '\u00a0'}
          </Written>
        )
      }
      value={value}
    />
  );
}

function toneOf(change: number) {
  if (change === 0) return styles.same;
  return change > 0 ? styles.better : styles.worse;
}

const styles = StyleSheet.create({
  change: { fontSize: font.small, fontWeight: '700' },
  same: { color: colours.muted },
  better: { color: colours.good },
  worse: { color: colours.accentText },
});
