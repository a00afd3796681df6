import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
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
    <View accessible style={styles.card}>
      <Text message={title} style={smallPrint} />
      <Written adjustsFontSizeToFit minimumFontScale={0.6} numberOfLines={1} style={styles.value}>
        {figure}
      </Written>
      {trend ? <Written style={Number(change) > 0 ? styles.up : styles.down}>{trend}</Written> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    backgroundColor: colours.card,
    borderRadius: radius.medium,
    flexBasis: '46%',
    flexGrow: 1,
    gap: 2,
    maxWidth: '49%',
    padding: space.m,
  },
  value: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  up: { color: '#7ee2a8', fontSize: font.small, fontWeight: '700' },
  down: { color: '#ef4444', fontSize: font.small, fontWeight: '700' },
});
