import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { nb } from './homeColours';

type Props = {
  /** In small capitals above the title. */
  label?: string;
  title: string;
  link?: string;
  onLink?: () => void;
};

/** The name of one of the home's blocks, and the way to all that it shows a part of. */
export function BlockHead({ label, title, link, onLink }: Props) {
  return (
    <View style={styles.head}>
      <View style={styles.names}>
        {label ? <Text message={label} style={styles.label} /> : null}
        <Text accessibilityRole="header" message={title} style={styles.title} />
      </View>
      {link ? (
        <Pressable accessibilityRole="button" hitSlop={8} onPress={onLink} style={styles.link}>
          <Text message={link} style={styles.linkText} />
        </Pressable>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { alignItems: 'center', flexDirection: 'row', gap: 12, minHeight: 44 },
  names: { flex: 1, gap: 2 },
  label: { color: nb.muted, fontSize: 11, fontWeight: '800', letterSpacing: 1, textTransform: 'uppercase' },
  title: { color: nb.fg, fontSize: 19, fontWeight: '800' },
  link: { flexShrink: 0, justifyContent: 'center', minHeight: 44 },
  linkText: { color: nb.primary, fontSize: 14, fontWeight: '700' },
});
