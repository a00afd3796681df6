import { useNow } from '#/core/screen/useNow';
import { StyleSheet, Text } from '#/ui/kit';
import { colours, font } from '#/ui/theme';
import { mmss, secondsSince } from '../meetupTimes';

/** The clock of a meet-up under way. */
export function Elapsed({ startedAt }: { startedAt: string | null }) {
  const now = useNow(1000);
  return <Text style={styles.clock}>{mmss(secondsSince(startedAt, now))}</Text>;
}

const styles = StyleSheet.create({
  clock: { color: colours.text, fontSize: font.strong, fontVariant: ['tabular-nums'], fontWeight: '800' },
});
