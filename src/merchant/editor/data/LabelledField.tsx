/*
 * Puts a small label above the shared Field and hands it the same text as accessibilityMessage, so
 * the name on screen and the accessible one can't differ.
 */
import type { ComponentProps } from 'react';
import { Field } from '#/ui/Field';
import { StyleSheet, Text, View } from '#/ui/kit';
import { smallPrint, space } from '#/ui/theme';

/**
 * Callers can't pass accessibilityMessage, because label takes its place.
 */
type Props = Omit<ComponentProps<typeof Field>, 'accessibilityMessage'> & { label: string };

/** Something about the store to fill in, under its name. */
export function LabelledField({ label, ...field }: Props) {
  return (
    <View style={styles.field}>
      <Text message={label} style={smallPrint} />
      <Field {...field} accessibilityMessage={label} />
    </View>
  );
}

const styles = StyleSheet.create({ field: { flexGrow: 1, flexShrink: 1, gap: space.xs } });
