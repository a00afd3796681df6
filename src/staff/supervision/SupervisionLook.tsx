/*
 * Holds the look that the supervision screens share, with the button and the text field built on
 * it. `supervisionStyle` is exported for use by other components, while `styles` holds the
 * variants that only the button and field here need. Both controls are driven from outside: they
 * show the value or state they are given and report presses and typing through callbacks.
 */
import { growingInput } from '#/platform/growingInput';
import { Pressable, StyleSheet, Text, TextInput, View } from '#/ui/kit';
import { colours, font, radius, space } from '#/ui/theme';

type ButtonProps = {
  label: string;
  onPress(): void;
  disabled?: boolean;
  selected?: boolean;
  /** The one step of its card that carries on. */
  main?: boolean;
  /** Shares a row with others, in equal parts. */
  narrow?: boolean;
};

/**
 * Styles are laid one over the other and the later wins. A button both selected and main thus gets
 * the main ground and white text, and a narrow one replaces the paddings of the base style. Keep
 * `main` after `selected` and `narrow` after the base when adding a variant.
 */
export function SupervisionButton(props: ButtonProps) {
  // Unset flags become false here, so that the accessibility state carries real booleans rather
  // than undefined.
  const { label, onPress, disabled = false, selected = false, main = false, narrow = false } = props;
  return (
    <Pressable
      accessibilityMessage={label}
      accessibilityRole="button"
      accessibilityState={{ disabled, selected }}
      disabled={disabled}
      onPress={onPress}
      style={[
        supervisionStyle.button,
        selected && supervisionStyle.selected,
        main && styles.main,
        disabled && supervisionStyle.disabled,
        narrow && styles.narrow,
      ]}
    >
      <Text
        message={label}
        style={[
          supervisionStyle.link,
          selected && styles.chosen,
          main && styles.onMain,
          narrow && styles.small,
        ]}
      />
    </Pressable>
  );
}

type InputProps = {
  label: string;
  value: string;
  onChange(text: string): void;
  disabled?: boolean;
  /**
   * Counted in characters; 2000 where the caller sets none.
   */
  maxLength?: number;
};

/**
 * The label is given twice, once as visible text and once to the input itself, because the text
 * above is not tied to the input for a screen reader. The field is always multiline, so typed text
 * may contain line breaks. Without a new `value` from the caller after `onChange`, the typed text
 * does not last.
 */
export function SupervisionInput(props: InputProps) {
  const { label, value, onChange, disabled = false, maxLength = 2000 } = props;
  return (
    <View style={styles.labelled}>
      <Text message={label} style={supervisionStyle.copy} />
      <TextInput
        accessibilityMessage={label}
        editable={!disabled}
        maxLength={maxLength}
        multiline
        onChangeText={onChange}
        style={[supervisionStyle.input, growingInput]}
        value={value}
      />
    </View>
  );
}

/** The look that everything about the clock and the missions of a shift shares. */
export const supervisionStyle = StyleSheet.create({
  root: { gap: space.m },
  title: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  heading: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  text: { color: colours.text, fontSize: font.body, lineHeight: 21 },
  copy: { color: colours.muted, fontSize: font.small, lineHeight: 19 },
  link: { color: colours.accentText, fontSize: font.body, fontWeight: '700', textAlign: 'center' },
  warning: { color: colours.gold, fontSize: font.body, lineHeight: 21 },
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  button: {
    alignItems: 'center',
    borderColor: colours.line,
    borderRadius: 22,
    borderWidth: 1,
    justifyContent: 'center',
    minHeight: 44,
    paddingHorizontal: space.l,
    paddingVertical: space.s,
  },
  selected: { backgroundColor: colours.accentGround, borderColor: colours.accent },
  disabled: { opacity: 0.45 },
  hidden: { display: 'none' },
  card: {
    backgroundColor: colours.card,
    borderColor: colours.line,
    borderRadius: radius.large,
    borderWidth: 1,
    gap: space.s,
    padding: space.l,
  },
  input: {
    backgroundColor: colours.ground,
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderWidth: 1,
    color: colours.text,
    fontSize: font.body,
    minHeight: 48,
    paddingHorizontal: space.m,
    paddingVertical: space.m,
    textAlignVertical: 'top',
  },
});

/**
 * Additions to the shared look, useful only on top of it: `main` sets just the colours and needs
 * `button` beneath it for shape and size. `flex: 1` in `narrow` is what gives buttons in one row
 * equal parts.
 */
const styles = StyleSheet.create({
  labelled: { gap: space.xs },
  chosen: { color: colours.text },
  main: { backgroundColor: colours.accent, borderColor: colours.accent },
  onMain: { color: '#ffffff' },
  narrow: { flex: 1, paddingHorizontal: space.s, paddingVertical: space.xs },
  small: { fontSize: font.small },
});
