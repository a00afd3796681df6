import { Pressable, StyleSheet, Text } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { font, radius, space } from '#/ui/theme';

type Props = { message: string; disabled?: boolean; onPress(): void };

/** Asks for a suggestion. */
export function AiButton({ message, disabled = false, onPress }: Props) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityState={{ disabled }}
      disabled={disabled}
      onPress={onPress}
      style={[styles.button, disabled && styles.off]}
    >
      <ShellIcon color="#ffffff" name="Sparkles" size={16} />
      <Text message={message} style={styles.text} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    alignItems: 'center',
    alignSelf: 'flex-start',
    backgroundColor: '#7c3aed',
    borderRadius: radius.round,
    flexDirection: 'row',
    gap: 6,
    minHeight: 44,
    paddingHorizontal: space.m,
  },
  off: { opacity: 0.5 },
  text: { color: '#ffffff', fontSize: font.small, fontWeight: '700' },
});
