import type { ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, TextInput, type TextInputProps, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, quietGround, radius, space } from '#/ui/theme';

type Props = Pick<TextInputProps, 'autoCapitalize' | 'autoCorrect'> & {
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
      <ShellIcon color={colours.muted} name="Search" size={18} />
      <TextInput
        {...field}
        accessibilityMessage={label}
        autoCapitalize="none"
        autoCorrect={false}
        onChangeText={onChange}
        placeholderMessage={placeholder}
        style={styles.field}
        value={text}
      />
      {busy ? <ActivityIndicator /> : null}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  search: {
    alignItems: 'center',
    ...quietGround,
    borderRadius: radius.medium,
    flexDirection: 'row',
    gap: space.s,
    paddingHorizontal: space.m,
  },
  field: { color: colours.text, flex: 1, fontSize: font.body, minHeight: 46 },
});
