import { Pressable, StyleSheet } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';

/** What could not be read; a press tries again. */
export function RetryBox({ message, onRetry }: { message: string; onRetry(): unknown }) {
  return (
    <Pressable accessibilityRole="button" onPress={() => void onRetry()} style={styles.box}>
      <Text accessibilityRole="alert" message={message} style={styles.text} />
      <ShellIcon color={colours.accentText} name="Refresh" size={18} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  box: {
    alignItems: 'center',
    backgroundColor: colours.accentGround,
    borderRadius: radius.medium,
    flexDirection: 'row',
    gap: space.m,
    minHeight: 48,
    padding: space.m,
  },
  text: { color: colours.text, flex: 1, fontSize: font.body, lineHeight: 21 },
});
