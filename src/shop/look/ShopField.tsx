import { StyleSheet, TextInput, type TextInputProps } from '#/ui/kit';
import { font, radius, space } from '#/ui/theme';
import { shopColors } from './shopColors';
import { shopCard } from './shopStyles';

/** A line to fill in, or room for a few of them; named by its placeholder unless told otherwise. */
export function ShopField({ accessibilityMessage, ...props }: Omit<TextInputProps, 'style'>) {
  return (
    <TextInput
      accessibilityMessage={accessibilityMessage ?? props.placeholderMessage}
      {...props}
      style={[styles.field, props.multiline && styles.lines, props.editable === false && styles.off]}
    />
  );
}

const styles = StyleSheet.create({
  field: {
    ...shopCard,
    borderRadius: radius.medium,
    color: shopColors.text,
    fontSize: font.body,
    minHeight: 48,
    paddingHorizontal: space.m,
  },
  lines: { minHeight: 88, paddingVertical: space.m, textAlignVertical: 'top' },
  off: { opacity: 0.6 },
});
