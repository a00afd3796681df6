import { useAppPreferences } from './AppPreferences';
import { Pressable, StyleSheet, Text, View } from './kit';
import { ShellIcon } from './ShellIcon';
import { colours, font, radius, smallPrint, space } from './theme';

type Props = { title: string; detail: string; icon: string; onPress(): void };

/** A way into a part of the work, with what stands behind it. */
export function DoorCard({ title, detail, icon, onPress }: Props) {
  const { t } = useAppPreferences();
  return (
    <Pressable
      accessibilityMessage={title}
      accessibilityRole="button"
      accessibilityValue={{ text: t(detail) }}
      onPress={onPress}
      style={({ pressed }) => [styles.door, pressed && styles.pressed]}
    >
      <View style={styles.icon}>
        <ShellIcon color="#ffffff" name={icon} />
      </View>
      <View style={styles.text}>
        <Text message={title} style={styles.title} />
        <Text message={detail} style={smallPrint} />
      </View>
      <Text message="Apri →" style={styles.open} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  door: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderRadius: radius.large,
    flexDirection: 'row',
    gap: space.m,
    minHeight: 68,
    padding: space.m,
  },
  pressed: { opacity: 0.8 },
  icon: {
    alignItems: 'center',
    backgroundColor: colours.accent,
    borderRadius: radius.medium,
    height: 44,
    justifyContent: 'center',
    width: 44,
  },
  text: { flex: 1, gap: 2 },
  title: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  open: { color: colours.accentText, fontSize: font.small, fontWeight: '700' },
});
