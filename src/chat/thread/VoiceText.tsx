/*
 * Writes a voice note's sign and length on one line: 75 seconds with "▶" gives "▶ Nota vocale ·
 * 1:15".
 */
import { StyleSheet, Text } from '#/ui/kit';
import { font } from '#/ui/theme';
import { recordingClock } from './recordingClock';

/**
 * Giving an accessibilityMessage also dims the text to 0.6.
 */
type Props = { sign: '▶' | 'Ⅱ'; seconds: number | null | undefined; accessibilityMessage?: string };

export function VoiceText({ sign, seconds, accessibilityMessage }: Props) {
  // The clock counts in milliseconds; an unknown length shows as "0:00".
  const length = recordingClock((seconds ?? 0) * 1000);
  return (
    <Text
      accessibilityMessage={accessibilityMessage}
      message="{sign} Nota vocale · {length}"
      style={[styles.text, accessibilityMessage !== undefined && styles.waiting]}
      values={{ length, sign }}
    />
  );
}

const styles = StyleSheet.create({
  text: { color: '#fff', fontSize: font.body, fontWeight: '600', lineHeight: 44, paddingHorizontal: 4 },
  waiting: { opacity: 0.6 },
});
