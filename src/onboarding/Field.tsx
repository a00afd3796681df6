/*
 * Wraps the kit's text input in the app's look and lets the placeholder double as the
 * accessibility text.
 */
import { StyleSheet, TextInput, type TextInputProps } from '#/ui/kit';
import { colours, font, radius, space } from '#/ui/theme';

/** A line to fill in, named by its placeholder unless told otherwise. */
export function Field({ accessibilityMessage, ...props }: Omit<TextInputProps, 'style'>) {
  // Only an explicit false dims the field; with `editable` left out it keeps full opacity, like an
  // input that takes typing.
  return (
    <TextInput
      accessibilityMessage={accessibilityMessage ?? props.placeholderMessage}
      {...props}
      style={[styles.field, props.editable === false && styles.waiting]}
    />
  );
}

const styles = StyleSheet.create({
  field: {
    backgroundColor: colours.ground,
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderWidth: 1,
    color: colours.text,
    fontSize: font.strong,
    minHeight: 52,
    paddingHorizontal: space.l,
  },
  waiting: { opacity: 0.6 },
});
