import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, space } from '#/ui/theme';
import { Written } from '#/ui/Written';

type Props = {
  label: string;
  /** In the language in force, or as somebody wrote it. */
  value: string;
  color?: string;
};

/** What it is on the left, what it says on the right. */
export function Fact({ label, value, color = colours.text }: Props) {
  return (
    <View style={styles.fact}>
      <Text style={styles.label}>{label}</Text>
      <Written selectable style={[styles.value, { color }]}>
        {value}
      </Written>
    </View>
  );
}

const styles = StyleSheet.create({
  fact: { flexDirection: 'row', gap: space.m },
  label: { color: colours.muted, fontSize: font.body, lineHeight: 21, maxWidth: '70%' },
  value: { flex: 1, fontSize: font.body, fontWeight: '600', lineHeight: 21, textAlign: 'right' },
});
