import { Figure } from '#/ui/Figures';
import { StyleSheet } from '#/ui/kit';
import { font } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { upToCents } from './platformFigures';

type Props = {
  title: string;
  /** Null for what could not be read. */
  value: number | null | undefined;
  /** Since the period before, in percent. */
  change?: number | null;
  prefix?: string;
  suffix?: string;
};

/** One of the platform's figures. */
export function Card({ title, value, change, prefix = '', suffix = '' }: Props) {
  const figure = value === null ? 'n/d' : prefix + (value === undefined ? 'n/d' : upToCents(value)) + suffix;
  const trend = change ? `${change > 0 ? '▲' : '▼'} ${Math.abs(change).toFixed(1)}%` : '';
  return (
    <Figure
      caption={title}
      note={trend ? <Written style={Number(change) > 0 ? styles.up : styles.down}>{trend}</Written> : null}
      value={figure}
    />
  );
}

const styles = StyleSheet.create({
  up: { color: '#7ee2a8', fontSize: font.small, fontWeight: '700' },
  down: { color: '#ef4444', fontSize: font.small, fontWeight: '700' },
});
