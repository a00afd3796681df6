import { Pressable, StyleSheet, View } from '#/ui/kit';
import { colours, font, space } from '#/ui/theme';
import { ShopText } from './ShopText';

type Props = { title: string; hint: string; onClose?(): void };

/** What a side page of the shop begins with: the way back, its name, and what it is for. */
export function PageTitle({ title, hint, onClose }: Props) {
  return (
    <View>
      {onClose ? (
        <Pressable accessibilityRole="button" onPress={onClose} style={styles.back}>
          <ShopText message="‹ Ordina" style={styles.backText} />
        </Pressable>
      ) : null}
      <ShopText accessibilityRole="header" message={title} style={styles.title} />
      <ShopText message={hint} style={styles.hint} />
    </View>
  );
}

const styles = StyleSheet.create({
  back: { alignSelf: 'flex-start', justifyContent: 'center', minHeight: 44, paddingRight: space.l },
  backText: { color: colours.accentText, fontSize: font.body, fontWeight: '600' },
  title: { color: colours.text, fontSize: font.hero, fontWeight: '800' },
  hint: { color: colours.muted, fontSize: font.body, lineHeight: 21, paddingTop: space.xs },
});
