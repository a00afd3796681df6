/*
 * Draws a small tile with a label above its value; the caller may change the ground and the
 * value's colour.
 */
import { StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { colours, font, radius, space } from '#/ui/theme';
import { Written } from '#/ui/Written';

type Props = { label: string; value: string; colour?: string; ground?: string; capitals?: boolean };

/** One thing that is known of a run: two of them stand side by side. */
export function RunFact({ label, value, capitals, colour = colours.text, ground = colours.raised }: Props) {
  // `accessible` joins both texts into one element, so a screen reader tells the label together
  // with its value.
  return (
    <View accessible style={[styles.fact, { backgroundColor: ground }]}>
      <Text message={label} style={[styles.label, capitals && styles.capitals]} />
      <Written maxFontSizeMultiplier={1} style={[styles.value, { color: colour }]}>
        {value}
      </Written>
    </View>
  );
}

/**
 * With a basis of 45% a third tile doesn't fit in the row, and a last one left alone grows over
 * its whole width.
 */
const styles = StyleSheet.create({
  fact: { borderRadius: radius.small, flexBasis: '45%', flexGrow: 1, gap: 2, padding: space.m },
  label: { color: colours.muted, fontSize: font.tiny, fontWeight: '700' },
  capitals: { textTransform: 'uppercase' },
  value: { fontSize: font.body, fontWeight: '700' },
});
