import type { ComponentProps } from 'react';
import { Field } from '#/ui/Field';
import { StyleSheet, Text, View } from '#/ui/kit';
import { smallPrint, space } from '#/ui/theme';

type Props = Omit<ComponentProps<typeof Field>, 'accessibilityMessage'> & {
  label: string;
  /** Shares its line with another one. */
  beside?: boolean;
};

/** Something to fill in, under its name. */
export function LabelledField({ label, beside = false, ...field }: Props) {
  return (
    <View style={[styles.field, beside && styles.beside]}>
      <Text message={label} style={smallPrint} />
      <Field {...field} accessibilityMessage={label} />
    </View>
  );
}

const styles = StyleSheet.create({ field: { gap: space.xs }, beside: { flex: 1 } });
