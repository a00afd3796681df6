import { useState } from 'react';
import { Field } from '#/ui/Field';
import { StyleSheet, Text, type TextInputProps, View } from '#/ui/kit';
import { colours, font, space } from '#/ui/theme';

type Props = Pick<
  TextInputProps,
  'value' | 'onChangeText' | 'editable' | 'maxLength' | 'keyboardType' | 'placeholder' | 'multiline'
> & {
  title: string;
  placeholderMessage?: string;
  /** What a screen reader says, where the title says more than the name. */
  name?: string;
  autoCapitalize?: 'none';
  /** How much of the line it takes, where another stands beside it. */
  share?: number;
};

/** One of a ticket's values, under its title. */
export function TicketInput({ title, name = title, multiline, share, ...input }: Props) {
  const [isFocused, setFocused] = useState(false);
  // A long name or address would show its end as soon as it is filled in.
  const start = multiline || isFocused ? undefined : { start: 0, end: 0 };
  return (
    <View style={[styles.input, share !== undefined && { flex: share, minWidth: 0 }]}>
      <Text message={title} numberOfLines={1} style={styles.title} />
      <Field
        {...input}
        accessibilityMessage={name}
        multiline={multiline}
        onBlur={() => setFocused(false)}
        onFocus={() => setFocused(true)}
        selection={start}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  input: { gap: space.xs },
  title: { color: colours.muted, fontSize: font.small, fontWeight: '700' },
});
