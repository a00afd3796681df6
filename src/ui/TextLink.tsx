import { Pressable, StyleSheet, Text, type TextProps } from './kit';
import { colours, font } from './theme';

type Props = {
  message: string;
  /** What stands in the places that the message keeps in braces. */
  values?: TextProps['values'];
  /** What a screen reader says instead. */
  accessibilityMessage?: string;
  disabled?: boolean;
  onPress(): void;
};

/** A way to somewhere else that needs no more than its words. */
export function TextLink({ message, values, accessibilityMessage, disabled = false, onPress }: Props) {
  return (
    <Pressable
      accessibilityMessage={accessibilityMessage}
      accessibilityRole="button"
      accessibilityState={{ disabled }}
      disabled={disabled}
      onPress={onPress}
      style={[styles.link, disabled && styles.off]}
    >
      <Text message={message} style={styles.text} values={values} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  link: { alignSelf: 'flex-start', justifyContent: 'center', minHeight: 44 },
  text: { color: colours.accentText, fontSize: font.body, fontWeight: '700' },
  off: { opacity: 0.5 },
});
