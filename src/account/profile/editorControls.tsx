/*
 * Supplies the parts a profile form is built from: a titled card, text fields, groups of choices
 * and the position button. None of them keeps state: values, errors and what is chosen come in as
 * props, and typing or pressing goes out through callbacks. Tables keyed by field name and option
 * value hold the labels, input limits and symbols, so a form only has to name the field or pass
 * the options.
 */
import type { ReactNode } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { Chip } from '#/ui/Chip';
import { Field } from '#/ui/Field';
import { ActivityIndicator, Pressable, StyleSheet, Text, type TextInputProps, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';
import type { Option, TextField } from './profileDraft';

export function Section({ icon, title, children }: { icon: string; title: string; children: ReactNode }) {
  return (
    <Card>
      <View style={styles.sectionHead}>
        <View style={styles.tile}>
          <ShellIcon color={colours.accentText} name={icon} size={20} />
        </View>
        <Text accessibilityRole="header" message={title} style={styles.sectionTitle} />
      </View>
      {children}
    </Card>
  );
}

/**
 * `maxLength` is optional in the input's own props and required here, so a field without a limit
 * does not compile.
 */
type FieldLook = { label: string; input: TextInputProps & { maxLength: number } };

/**
 * The limits stop typing and do not check what was typed. A birth date gets 10 characters, just
 * enough for 'AAAA-MM-GG' (4 + 1 + 2 + 1 + 2), and a household size gets 2, so 99 is the largest
 * number that fits.
 */
const fields: Record<TextField, FieldLook> = {
  fullName: {
    label: 'NOME COMPLETO *',
    input: { autoCapitalize: 'words', autoComplete: 'name', maxLength: 100 },
  },
  phone: {
    label: 'TELEFONO',
    input: {
      autoComplete: 'tel',
      keyboardType: 'phone-pad',
      maxLength: 40,
      placeholder: '+32 XXX XX XX XX',
    },
  },
  birthDate: {
    label: 'DATA DI NASCITA',
    input: { keyboardType: 'numbers-and-punctuation', maxLength: 10, placeholderMessage: 'AAAA-MM-GG' },
  },
  householdSize: {
    label: 'PERSONE IN FAMIGLIA',
    input: { keyboardType: 'number-pad', maxLength: 2, placeholderMessage: 'Es. 4' },
  },
  address: {
    label: 'INDIRIZZO',
    input: {
      accessibilityMessage: 'Indirizzo',
      autoComplete: 'street-address',
      maxLength: 500,
      placeholderMessage: 'Via Roma, 123',
    },
  },
  city: { label: 'CITTÀ', input: { maxLength: 100 } },
  postalCode: { label: 'CAP', input: { autoComplete: 'postal-code', maxLength: 30 } },
  country: { label: 'PAESE', input: { autoComplete: 'country', maxLength: 100 } },
};

type ProfileFieldProps = {
  name: TextField;
  value: string;
  /**
   * Undefined means there is nothing wrong. An empty text would still mark the field as wrong,
   * since only undefined is tested for.
   */
  error?: string;
  disabled: boolean;
  /** Stands at the end of the label's line. */
  beside?: ReactNode;
  /**
   * Gets the text just as it was typed; checking and trimming are left to the owner.
   */
  onChange(typed: string): void;
};

/**
 * The order of the props around `{...input}` matters. The label stands before it, so the address
 * field's own 'Indirizzo' replaces 'INDIRIZZO' as the accessibility message. Value, handler and
 * `editable` stand after it, so no entry of the table can override them.
 */
export function ProfileField({ name, value, error, disabled, beside, onChange }: ProfileFieldProps) {
  const { label, input } = fields[name];
  return (
    <View style={styles.field}>
      <View style={styles.labelLine}>
        <Text message={label} style={styles.label} />
        {beside}
      </View>
      <Field
        accessibilityMessage={label}
        {...input}
        editable={!disabled}
        onChangeText={onChange}
        testID={`profile-edit-${name}`}
        value={value}
        wrong={error !== undefined}
      />
      {error === undefined ? null : <Text accessibilityRole="alert" message={error} style={styles.error} />}
    </View>
  );
}

const symbols: ReadonlyMap<string, string> = new Map([
  ['vegetarian', '🥗'],
  ['vegan', '🌱'],
  ['gluten_free', '🌾'],
  ['lactose_free', '🥛'],
  ['halal', '☪\ufe0f'],
  ['kosher', '✡\ufe0f'],
  ['italian', '🍕'],
  ['chinese', '🥡'],
  ['japanese', '🍣'],
  ['indian', '🍛'],
  ['mexican', '🌮'],
  ['mediterranean', '🫒'],
  ['morning', '🌅'],
  ['lunch', '🍽\ufe0f'],
  ['afternoon', '☕'],
  ['dinner', '🌙'],
  ['late_night', '🌃'],
]);

type ChoiceProps = {
  label: string;
  options: readonly Option[];
  /**
   * A list even where one answer is allowed; such a question passes one value or none.
   */
  chosen: string[];
  disabled: boolean;
  /**
   * Called for a chosen chip as well as for one that is not, so the owner decides whether a press
   * adds, removes or replaces.
   */
  onPress(value: string): void;
};

/**
 * The symbol is only for the eye: `spoken` gets the translated name without it.
 */
export function Choice({ label, options, chosen, disabled, onPress }: ChoiceProps) {
  const { t } = useAppPreferences();
  return (
    <View style={styles.field}>
      <Text message={label} style={styles.label} />
      <View style={styles.chips}>
        {options.map(([value, name]) => {
          const symbol = symbols.get(value);
          return (
            <Chip
              disabled={disabled}
              key={value}
              onPress={() => onPress(value)}
              selected={chosen.includes(value)}
              spoken={t(name)}
            >
              {symbol ? `${symbol} ` : null}
              {name}
            </Chip>
          );
        })}
      </View>
    </View>
  );
}

type PositionButtonProps = { locating: boolean; disabled: boolean; onPress(): void };

export function PositionButton({ locating, disabled, onPress }: PositionButtonProps) {
  // Locating turns the button off as well, so a second press can't start another search while one
  // is running. `busy` tells the two reasons apart for assistive technology.
  const off = disabled || locating;
  return (
    <Pressable
      accessibilityMessage="Usa la posizione GPS"
      accessibilityRole="button"
      accessibilityState={{ busy: locating, disabled: off }}
      disabled={off}
      onPress={onPress}
      style={[styles.position, off && styles.off]}
    >
      {locating ? (
        <ActivityIndicator accessibilityMessage="Rilevamento posizione" />
      ) : (
        <Text message="➤ Usa GPS" style={styles.positionText} />
      )}
    </Pressable>
  );
}

/**
 * The position button's least width keeps it from shrinking below 88 when the spinner takes the
 * place of its text.
 */
const styles = StyleSheet.create({
  sectionHead: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  tile: {
    alignItems: 'center',
    backgroundColor: colours.raised,
    borderRadius: radius.small,
    height: 36,
    justifyContent: 'center',
    width: 36,
  },
  sectionTitle: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  field: { gap: space.s },
  labelLine: { alignItems: 'center', flexDirection: 'row', justifyContent: 'space-between' },
  label: {
    color: colours.muted,
    fontSize: font.tiny,
    fontWeight: '700',
    letterSpacing: 0.6,
    // One of the labels stands elsewhere too, and is no capitals in some languages.
    textTransform: 'uppercase',
  },
  error: { color: colours.danger, fontSize: font.small, lineHeight: 19 },
  off: { opacity: 0.5 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  /** Its height is for the finger, and leaves no gap for the eye. */
  position: {
    alignItems: 'flex-end',
    justifyContent: 'center',
    marginVertical: -space.s,
    minHeight: 44,
    minWidth: 88,
  },
  positionText: { color: colours.accentText, fontSize: font.small, fontWeight: '700' },
});
