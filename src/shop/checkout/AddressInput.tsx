import { StyleSheet, TextInput, type TextInputProps } from '#/ui/kit';
import { colours, font, radius, space } from '#/ui/theme';
import { type AddressField, mostCharacters } from './addressBook';

const keyboards: Partial<Record<AddressField, TextInputProps>> = {
  name: { autoComplete: 'name' },
  street: { autoComplete: 'street-address' },
  postalCode: { autoComplete: 'postal-code', keyboardType: 'numbers-and-punctuation' },
  phone: { autoComplete: 'tel', keyboardType: 'phone-pad' },
  notes: { multiline: true },
};

/** The input of one field of an address, no longer than the field may be. */
export function AddressInput({ field, ...props }: TextInputProps & { field: AddressField }) {
  return (
    <TextInput
      {...keyboards[field]}
      {...props}
      maxLength={mostCharacters[field]}
      style={[styles.input, field === 'notes' && styles.notes, props.editable === false && styles.off]}
    />
  );
}

const styles = StyleSheet.create({
  input: {
    backgroundColor: colours.card,
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderWidth: 1,
    color: colours.text,
    fontSize: font.body,
    minHeight: 48,
    paddingHorizontal: space.m,
  },
  notes: { minHeight: 88, paddingVertical: space.m, textAlignVertical: 'top' },
  off: { opacity: 0.6 },
});
