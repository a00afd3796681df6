import { useState } from 'react';
import { StyleSheet, Text, TextInput } from '#/ui/kit';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { Field } from './Field';

type Props = {
  value: number;
  onChange(value: number): void;
  placeholder?: string;
  decimal?: boolean;
  /** What a screen reader calls it. */
  name?: string;
};

/** Takes a number from 0; what is typed stays as it is until the field is left. */
export function NumberInput({ value, onChange, placeholder, decimal = false, name }: Props) {
  const [typed, setTyped] = useState<string>();
  const stored = value === 0 ? '' : String(value);

  function type(text: string) {
    setTyped(text);
    onChange(decimal ? leadingDecimal(text) : leadingWhole(text));
  }

  return (
    <TextInput
      accessibilityMessage={name}
      keyboardType={decimal ? 'decimal-pad' : 'number-pad'}
      maxLength={12}
      onBlur={() => setTyped(undefined)}
      onChangeText={type}
      onFocus={() => setTyped(stored)}
      placeholderMessage={placeholder}
      style={[styles.input, typed !== undefined && styles.focused]}
      value={typed ?? stored}
    />
  );
}

const fromZero = (value: number) => (Number.isFinite(value) && value > 0 ? value : 0);

/** The whole number that a text begins with, or 0. */
export const leadingWhole = (text: string) => fromZero(Number.parseInt(text, 10));

const leadingDecimal = (text: string) => fromZero(Number.parseFloat(text.replace(',', '.')));

type FieldProps = Omit<Props, 'name'> & { label: string; note?: string };

/** A number under its name, with a word about what it does. */
export function NumberField({ label, note, ...input }: FieldProps) {
  return (
    <Field label={label}>
      <NumberInput {...input} name={label} />
      {note ? <Text message={note} style={smallPrint} /> : null}
    </Field>
  );
}

const styles = StyleSheet.create({
  input: {
    backgroundColor: colours.ground,
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderWidth: 1,
    color: colours.text,
    fontSize: font.strong,
    minHeight: 52,
    paddingHorizontal: space.l,
  },
  focused: { borderColor: colours.accentText },
});
