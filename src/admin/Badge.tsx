import { StyleSheet, Text, type TextProps, View } from '#/ui/kit';
import { colours, font, radius, space } from '#/ui/theme';

type Props = Required<Pick<TextProps, 'message'>> &
  Pick<TextProps, 'values'> & { kind?: 'good' | 'warning' | 'bad' | 'plain' };

/** A word or a figure that tells how something stands. */
export function Badge({ message, values, kind = 'plain' }: Props) {
  return (
    <View style={[styles.badge, { borderColor: tones[kind] }]}>
      <Text message={message} style={[styles.text, { color: tones[kind] }]} values={values} />
    </View>
  );
}

const tones = { good: colours.good, warning: colours.gold, bad: colours.danger, plain: colours.muted };

const styles = StyleSheet.create({
  badge: { borderRadius: radius.round, borderWidth: 1, paddingHorizontal: space.s, paddingVertical: 3 },
  text: { fontSize: font.tiny, fontWeight: '800' },
});
