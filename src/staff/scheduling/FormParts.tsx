/*
 * Gives the scheduling forms their labelled fields, radio chips and checkboxes. None of them keeps
 * a state: what is chosen comes in through the props, and a press is only reported, so the form
 * must pass the new value back for it to show.
 */
import type { ReactNode } from 'react';
import { Chip } from '#/ui/Chip';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, space } from '#/ui/theme';
import { shiftStyles } from './ShiftParts';

/** Something to fill in, under its name. */
export function Labelled({ message, children }: { message: string; children: ReactNode }) {
  return (
    <View style={styles.labelled}>
      <Text message={message} style={styles.label} />
      {children}
    </View>
  );
}

type ChipsProps<Id extends string> = {
  value?: Id;
  /** Each has a label in the app's words, or a name that is left as it is. */
  items: readonly { id: Id; label?: string; name?: string }[];
  disabled?: boolean;
  /**
   * NoInfer leaves value and items to settle Id; the handler is then checked against those ids and
   * cannot widen them.
   */
  onChange(id: NoInfer<Id>): void;
};

/** One of a few things; there is no way to choose none. */
export function Chips<Id extends string>({ value, items, disabled, onChange }: ChipsProps<Id>) {
  // With no value, or one that is not among the items, no chip is selected. Pressing the selected
  // chip reports its id again, so onChange must bear a repeated value.
  return (
    <View accessibilityRole="radiogroup" style={shiftStyles.wrapping}>
      {items.map(({ id, label, name }) => (
        <Chip
          disabled={disabled}
          key={id}
          message={label}
          name={name}
          onPress={() => onChange(id)}
          role="radio"
          selected={id === value}
        />
      ))}
    </View>
  );
}

type CheckProps = { on: boolean; label: string; required?: boolean; onPress(): void };

/**
 * The caller turns the value round on a press. Being required only adds the mark: it stops nothing
 * here, and it is not part of the spoken label, so the form itself must check it.
 */
export function Check({ on, label, required = false, onPress }: CheckProps) {
  return (
    <Pressable
      accessibilityMessage={label}
      accessibilityRole="checkbox"
      accessibilityState={{ checked: on }}
      onPress={onPress}
      style={styles.check}
    >
      <View style={[styles.box, on && styles.ticked]}>
        {on ? <ShellIcon color="#ffffff" name="CheckCircle" size={18} /> : null}
      </View>
      <Text style={styles.checkText}>
        {label}
        {required ? <Text message=" *Obbligatorio" style={styles.required} /> : null}
      </Text>
    </Pressable>
  );
}

/**
 * The whole row of a checkbox takes the press, at least 48 high, and not just the box of 28.
 */
const styles = StyleSheet.create({
  labelled: { gap: space.s },
  label: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  check: { alignItems: 'center', flexDirection: 'row', gap: space.m, minHeight: 48 },
  box: {
    alignItems: 'center',
    borderColor: colours.muted,
    borderRadius: 7,
    borderWidth: 2,
    height: 28,
    justifyContent: 'center',
    width: 28,
  },
  ticked: { backgroundColor: colours.accent, borderColor: colours.accent },
  checkText: { color: colours.text, flex: 1, fontSize: font.body, lineHeight: 21 },
  required: { color: colours.accentText, fontWeight: '700' },
});
