import type { ReactNode } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from './kit';
import { colours, font, radius, space } from './theme';

/** A block of content on its own ground. */
export function Card({ children, title }: { children: ReactNode; title?: string }) {
  return (
    <View style={styles.card}>
      {title === undefined ? null : <Heading message={title} />}
      {children}
    </View>
  );
}

export function Heading({ message }: { message: string }) {
  return <Text accessibilityRole="header" message={message} style={styles.heading} />;
}

type ButtonProps = {
  message: string;
  onPress?: () => void;
  disabled?: boolean;
  /** The command runs: the button shows it and takes no press. */
  busy?: boolean;
  kind?: 'main' | 'quiet' | 'danger';
  accessibilityMessage?: string;
};

export function Button({
  message,
  onPress,
  disabled,
  busy,
  kind = 'main',
  accessibilityMessage,
}: ButtonProps) {
  const off = disabled || busy;
  return (
    <Pressable
      accessibilityMessage={accessibilityMessage ?? message}
      accessibilityRole="button"
      accessibilityState={{ disabled: !!off, busy: !!busy }}
      disabled={off}
      onPress={onPress}
      style={({ pressed }) => [styles.button, styles[kind], pressed && styles.pressed, off && styles.off]}
    >
      {busy ? (
        <ActivityIndicator color={kind === 'quiet' ? colours.text : '#fff'} />
      ) : (
        <Text message={message} style={[styles.buttonText, kind === 'quiet' && styles.quietText]} />
      )}
    </Pressable>
  );
}

/** Something the person must read: a failure unless told otherwise. */
export function Notice({ message, kind = 'error' }: { message: string; kind?: 'error' | 'good' | 'info' }) {
  if (!message) return null;
  return (
    <View accessibilityLiveRegion="polite" style={[styles.notice, styles[`${kind}Notice`]]}>
      <Text accessibilityRole="alert" message={message} style={styles.noticeText} />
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

export function Spinner({ accessibilityMessage }: { accessibilityMessage: string }) {
  return (
    <View style={styles.spinner}>
      <ActivityIndicator accessibilityMessage={accessibilityMessage} size="large" />
    </View>
  );
}

const styles = StyleSheet.create({
  card: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.m, padding: space.l },
  heading: { color: colours.text, fontSize: font.title, fontWeight: '700' },
  button: {
    alignItems: 'center',
    borderRadius: radius.medium,
    justifyContent: 'center',
    minHeight: 48,
    paddingHorizontal: space.l,
    paddingVertical: space.s,
  },
  main: { backgroundColor: colours.accent },
  quiet: { backgroundColor: colours.raised },
  danger: { backgroundColor: '#b91c1c' },
  pressed: { opacity: 0.8 },
  off: { opacity: 0.5 },
  buttonText: { color: '#fff', fontSize: font.body, fontWeight: '700', textAlign: 'center' },
  quietText: { color: colours.text },
  notice: { borderLeftWidth: 3, borderRadius: radius.small, padding: space.m },
  errorNotice: { backgroundColor: colours.accentGround, borderLeftColor: colours.accent },
  goodNotice: { backgroundColor: colours.goodGround, borderLeftColor: colours.good },
  infoNotice: { backgroundColor: colours.infoGround, borderLeftColor: colours.info },
  noticeText: { color: colours.text, fontSize: font.body, lineHeight: 21 },
  failure: { gap: space.s },
  spinner: { alignItems: 'center', justifyContent: 'center', padding: space.xl },
});
