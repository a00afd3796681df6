import { Pressable, StyleSheet, Text } from '#/ui/kit';
import { colours, font, prose, radius, space } from '#/ui/theme';

type Props = { title: string; text: string; onPress(): void };

/** The way to a page, with a word on what stands there. */
export function PageCard({ title, text, onPress }: Props) {
  return (
    <Pressable accessibilityRole="button" onPress={onPress} style={styles.card}>
      <Text message={title} style={styles.title} />
      <Text message={text} style={prose} />
      <Text message="Apri →" style={styles.link} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.s, padding: space.l },
  title: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  link: { color: colours.accentText, fontSize: font.body, fontWeight: '700' },
});
