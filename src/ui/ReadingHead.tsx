import { Pressable, StyleSheet, Text, View } from './kit';
import { colours, font, space } from './theme';

type Props = {
  title: string;
  /** It is being read, and can't be asked for again. */
  busy: boolean;
  /** The last reading failed. */
  failed?: boolean;
  onRead(): void;
};

/** The name of something that a panel reads by itself, and the way to read it again. */
export function ReadingHead({ title, busy, failed = false, onRead }: Props) {
  return (
    <View style={styles.head}>
      <Text accessibilityRole="header" message={title} style={styles.title} />
      <Pressable
        accessibilityRole="button"
        accessibilityState={{ disabled: busy }}
        disabled={busy}
        onPress={onRead}
        style={[styles.link, busy && styles.off]}
      >
        <Text message={failed ? 'Riprova' : 'Aggiorna'} style={styles.linkText} />
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m, justifyContent: 'space-between' },
  title: { color: colours.text, flexShrink: 1, fontSize: font.title, fontWeight: '800' },
  link: { justifyContent: 'center', minHeight: 44 },
  linkText: { color: colours.accentText, fontSize: font.body, fontWeight: '700' },
  off: { opacity: 0.5 },
});
