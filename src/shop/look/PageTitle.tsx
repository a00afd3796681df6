import { StyleSheet, Text, View } from '#/ui/kit';
import { useLeaving } from '#/ui/NativeBack';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, space } from '#/ui/theme';

type Props = { title: string; hint: string; onClose?(): void };

/** What a side page of the shop begins with: the way back, its name, and what it is for. */
export function PageTitle({ title, hint, onClose }: Props) {
  const leaving = useLeaving();
  return (
    <View>
      {onClose ? <TextLink message="‹ Ordina" onPress={() => leaving(onClose)} /> : null}
      <Text accessibilityRole="header" message={title} style={styles.title} />
      <Text message={hint} style={styles.hint} />
    </View>
  );
}

const styles = StyleSheet.create({
  title: { color: colours.text, fontSize: font.hero, fontWeight: '800' },
  hint: { ...prose, paddingTop: space.xs },
});
