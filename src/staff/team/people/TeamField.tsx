import { StyleSheet, Text, TextInput, type TextInputProps, View } from '#/ui/kit';
import { space } from '#/ui/theme';
import { teamStyles } from '../../teamStyles';

type Props = Omit<TextInputProps, 'style' | 'accessibilityMessage'> & { label: string };

/** Something to fill in about a person, under its name. */
export function TeamField({ label, ...input }: Props) {
  return (
    <View style={styles.field}>
      <Text message={label} style={teamStyles.label} />
      <TextInput
        {...input}
        accessibilityMessage={label}
        style={[
          teamStyles.input,
          input.multiline && styles.lines,
          input.editable === false && teamStyles.disabled,
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: space.xs },
  lines: { minHeight: 88, paddingVertical: space.m, textAlignVertical: 'top' },
});
