import { StyleSheet, TextInput, type TextInputProps } from './kit';
import { colours, font, radius, space } from './theme';

type Props = Omit<TextInputProps, 'style'> & {
  /** What it holds can't be taken as it is. */
  wrong?: boolean;
};

/** A line to fill in, named by its placeholder unless told otherwise. */
export function Field({ wrong = false, accessibilityMessage, onChangeText, ...props }: Props) {
  const name = props.accessibilityLabel === undefined ? props.placeholderMessage : undefined;
  return (
    <TextInput
      accessibilityMessage={accessibilityMessage ?? name}
      // A phone shows a pasted text on one line, but keeps its line breaks: servers refuse them there.
      onChangeText={onChangeText && ((typed) => onChangeText(props.multiline ? typed : onOneLine(typed)))}
      {...props}
      style={[
        styles.field,
        props.multiline && styles.lines,
        wrong && styles.wrong,
        props.editable === false && styles.off,
      ]}
    />
  );
}

export const onOneLine = (text: string) => text.replace(/\s*[\r\n]+\s*/g, ' ');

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
  lines: { minHeight: 88, paddingVertical: space.m, textAlignVertical: 'top' },
  wrong: { borderColor: '#ef4444', borderWidth: 2 },
  off: { opacity: 0.6 },
});
