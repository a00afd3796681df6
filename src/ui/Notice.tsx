import { Button } from './Button';
import { StyleSheet, Text, View } from './kit';
import { colours, font, radius, space } from './theme';

/** Something the person must read: a failure unless told otherwise. */
export function Notice({ message, kind = 'error' }: { message: string; kind?: 'error' | 'good' | 'info' }) {
  if (!message) return null;
  return (
    <View style={[styles.notice, styles[kind]]}>
      <Text accessibilityRole="alert" message={message} style={styles.text} />
    </View>
  );
}

type FailureProps = { message: string; retryMessage?: string; onRetry(): void };

/** What went wrong, if anything did, and the way to try again. */
export function Failure({ message, retryMessage = 'Riprova', onRetry }: FailureProps) {
  if (!message) return null;
  return (
    <View style={styles.failure}>
      <Notice message={message} />
      <Button kind="quiet" message={retryMessage} onPress={onRetry} />
    </View>
  );
}

const styles = StyleSheet.create({
  notice: { borderLeftWidth: 3, borderRadius: radius.small, padding: space.m },
  error: { backgroundColor: colours.accentGround, borderLeftColor: colours.accent },
  good: { backgroundColor: colours.goodGround, borderLeftColor: colours.good },
  info: { backgroundColor: colours.infoGround, borderLeftColor: colours.info },
  text: { color: colours.text, fontSize: font.body, lineHeight: 21 },
  failure: { gap: space.s },
});
