import { Gradient } from '#/platform/gradient';
import { StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { font, radius, space } from '#/ui/theme';

type Props = {
  colors: [from: string, to: string];
  border: string;
  icon: string;
  title: string;
  text: string;
  tint: string;
};

/** What a step is about, in its own colour. */
export function Hero({ colors: [from, to], border, icon, title, text, tint }: Props) {
  return (
    <View style={[styles.card, { backgroundColor: from, borderColor: border }]}>
      <Gradient across from={from} to={to} />
      <View>
        <ShellIcon color={tint} name={icon} size={28} />
      </View>
      <View style={styles.words}>
        <Text accessibilityRole="header" message={title} style={styles.title} />
        <Text message={text} style={[styles.text, { color: tint }]} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    alignItems: 'center',
    borderRadius: radius.medium,
    borderWidth: 1,
    flexDirection: 'row',
    gap: space.m,
    overflow: 'hidden',
    padding: space.l,
  },
  words: { flex: 1, gap: 2 },
  title: { color: '#ffffff', fontSize: font.strong, fontWeight: '800' },
  text: { fontSize: font.small, lineHeight: 19 },
});
