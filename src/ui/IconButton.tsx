import { Pressable, type StyleProp, StyleSheet, type ViewStyle } from './kit';
import { ShellIcon } from './ShellIcon';
import { colours } from './theme';

type Props = {
  icon: string;
  /** What it does: `message` in Italian, `spoken` for a text that is translated already. */
  message?: string;
  spoken?: string;
  colour?: string;
  size?: number;
  disabled?: boolean;
  /** Whether what it opens and closes is open. */
  expanded?: boolean;
  onPress(): void;
  /** Its ground and its place. */
  style?: StyleProp<ViewStyle>;
};

/** A button that shows an icon alone. */
export function IconButton({ icon, message, spoken, colour = colours.text, size = 20, ...button }: Props) {
  const { disabled = false, expanded, onPress, style } = button;
  return (
    <Pressable
      accessibilityLabel={spoken}
      accessibilityMessage={message}
      accessibilityRole="button"
      accessibilityState={{ disabled, expanded }}
      disabled={disabled}
      onPress={onPress}
      style={[styles.button, style, disabled && styles.off]}
    >
      <ShellIcon color={colour} name={icon} size={size} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: { alignItems: 'center', height: 44, justifyContent: 'center', width: 44 },
  off: { opacity: 0.4 },
});
