/*
 * Draws a card for something that can't be done here: a title, the paragraphs that explain it and,
 * where another tool serves, a link that passes its id to onNavigate.
 */
import { StyleSheet, Text, View } from '#/ui/kit';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, radius, space } from '#/ui/theme';

/** Something that the console doesn't do, why, and the tool that serves instead. */
export type Absence = {
  title: string;
  /**
   * Each paragraph is its own React key, so no two may be equal.
   */
  texts: readonly string[];
  /**
   * Without it the card ends after the texts, and onNavigate is never called.
   */
  instead?: { message: string; id: string };
};

type Props = Absence & {
  /** Each word of the title begins with a capital. */
  hasCapitals?: boolean;
  onNavigate(id: string): void;
};

export function NotOffered({ title, texts, instead, hasCapitals = false, onNavigate }: Props) {
  return (
    <View style={styles.card}>
      <Text
        accessibilityRole="header"
        message={title}
        style={[styles.title, hasCapitals && styles.capitals]}
      />
      {texts.map((text) => (
        <Text key={text} message={text} style={prose} />
      ))}
      {instead ? <TextLink message={instead.message} onPress={() => onNavigate(instead.id)} /> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.m, padding: space.l },
  title: { color: colours.text, fontSize: font.title, fontWeight: '700' },
  capitals: { textTransform: 'capitalize' },
});
