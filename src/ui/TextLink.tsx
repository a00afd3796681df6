import { Pressable, StyleSheet, Text, type TextProps, View } from './kit';
import { colours, font, space } from './theme';

type Props = {
  message: string;
  /** What stands in the places that the message keeps in braces. */
  values?: TextProps['values'];
  /** What a screen reader says instead. */
  accessibilityMessage?: string;
  disabled?: boolean;
  /** Whether what it opens and closes is open. */
  expanded?: boolean;
  onPress(): void;
};

/** A way to somewhere else that needs no more than its words. */
export function TextLink(props: Props) {
  const { message, values, accessibilityMessage, disabled = false, expanded, onPress } = props;
  return (
    <View style={styles.place}>
      <Pressable
        accessibilityMessage={accessibilityMessage}
        accessibilityRole="button"
        accessibilityState={{ disabled, expanded }}
        disabled={disabled}
        onPress={onPress}
        style={[styles.link, disabled && styles.off]}
      >
        <Text message={message} style={styles.text} values={values} />
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  /** As wide as its words. Its height is for the finger, and leaves no gap for the eye. */
  place: { flexDirection: 'row', marginVertical: -space.s, pointerEvents: 'box-none' },
  link: { flexShrink: 1, justifyContent: 'center', minHeight: 44 },
  text: { color: colours.accentText, fontSize: font.body, fontWeight: '700' },
  off: { opacity: 0.5 },
});
