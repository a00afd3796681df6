import { Pressable, StyleSheet, Text, type TextProps } from './kit';
import { colours, font, space } from './theme';

type Props = {
  message: string;
  /** What stands in the places that the message keeps in braces. */
  values?: TextProps['values'];
  /** What a screen reader says instead. */
  accessibilityMessage?: string;
  disabled?: boolean;
  /** Stands among texts: its height is for the finger, and leaves no gap for the eye. */
  tight?: boolean;
  onPress(): void;
};

/** A way to somewhere else that needs no more than its words. */
export function TextLink(props: Props) {
  const { message, values, accessibilityMessage, disabled = false, tight = false, onPress } = props;
  return (
    <Pressable
      accessibilityMessage={accessibilityMessage}
      accessibilityRole="button"
      accessibilityState={{ disabled }}
      disabled={disabled}
      onPress={onPress}
      style={[styles.link, tight && styles.tight, disabled && styles.off]}
    >
      <Text message={message} style={styles.text} values={values} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  link: { alignSelf: 'flex-start', justifyContent: 'center', minHeight: 44 },
  tight: { marginVertical: -space.s },
  text: { color: colours.accentText, fontSize: font.body, fontWeight: '700' },
  off: { opacity: 0.5 },
});
