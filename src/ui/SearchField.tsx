import type { ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, TextInput, type TextInputProps, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, quietGround, radius, space } from '#/ui/theme';

type Props = Pick<TextInputProps, 'autoCapitalize' | 'autoCorrect' | 'onSubmitEditing'> & {
  text: string;
  onChange(text: string): void;
  /** What it is for. */
  label: string;
  placeholder?: string;
  maxLength: number;
  autoFocus?: boolean;
  busy?: boolean;
  /** What else stands at the end of the line. */
  children?: ReactNode;
};

/** A line in which words to look for are typed. */
export function SearchField({ text, onChange, label, placeholder = label, busy, children, ...field }: Props) {
  return (
    <View style={styles.search}>
      <View style={styles.sign}>
        <ShellIcon color={colours.muted} name="Search" size={signSize} />
      </View>
      <TextInput
        {...field}
        accessibilityMessage={label}
        autoCapitalize="none"
        autoCorrect={false}
        onChangeText={onChange}
        placeholderMessage={placeholder}
        returnKeyType="search"
        style={styles.field}
        value={text}
      />
      {busy ? <ActivityIndicator style={styles.busy} /> : null}
      {children}
    </View>
  );
}

const signSize = 18;

const styles = StyleSheet.create({
  search: { alignItems: 'center', ...quietGround, borderRadius: radius.medium, flexDirection: 'row' },
  /** Lies on the field, so that a finger on it types too, and a browser's ring goes round both. */
  sign: { left: space.m, pointerEvents: 'none', position: 'absolute', zIndex: 1 },
  field: {
    borderRadius: radius.medium,
    color: colours.text,
    flex: 1,
    fontSize: font.body,
    minHeight: 46,
    paddingLeft: space.m + signSize + space.s,
    paddingRight: space.m,
  },
  busy: { marginRight: space.m },
});
