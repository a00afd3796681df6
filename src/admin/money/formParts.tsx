import { Chip } from '#/ui/Chip';
import { Field } from '#/ui/Field';
import { StyleSheet, Text, type TextInputProps, View } from '#/ui/kit';
import { smallPrint, space } from '#/ui/theme';

type TypedProps = Pick<TextInputProps, 'maxLength' | 'keyboardType' | 'multiline'> & {
  caption: string;
  text: string;
  onChange(text: string): void;
};

/** A line to fill in, under its name. */
export function Typed({ caption, text, onChange, ...field }: TypedProps) {
  return (
    <View style={styles.part}>
      <Text message={caption} style={smallPrint} />
      <Field
        accessibilityMessage={caption}
        autoCapitalize="none"
        autoCorrect={false}
        onChangeText={onChange}
        value={text}
        {...field}
      />
    </View>
  );
}

type Choice = { key: string; label: string /** The label is somebody's name. */; isName?: boolean };
type ChoicesProps = {
  caption?: string;
  choices: readonly Choice[];
  chosen: readonly string[];
  onPress(key: string): void;
};

/** What can be chosen, side by side, under its name. */
export function Choices({ caption, choices, chosen, onPress }: ChoicesProps) {
  return (
    <View style={styles.part}>
      {caption ? <Text message={caption} style={smallPrint} /> : null}
      <View style={styles.chips}>
        {choices.map(({ key, label, isName }) => (
          <Chip
            key={key}
            {...(isName ? { name: label } : { message: label })}
            onPress={() => onPress(key)}
            selected={chosen.includes(key)}
          />
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  part: { gap: space.xs },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
