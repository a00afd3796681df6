import { Chip } from '#/ui/Chip';
import { Field } from '#/ui/Field';
import { StyleSheet, Text, type TextInputProps, View } from '#/ui/kit';
import { smallPrint, space } from '#/ui/theme';
import { ChipRow } from '../ChipRow';
import type { PromotionStore } from './promotions';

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

type GroupProps = { chosen: readonly string[]; onPress(key: string): void };
type ChoicesProps = GroupProps & {
  caption?: string;
  choices: readonly { key: string; label: string }[];
};

/** What can be chosen, side by side, under its name. */
export function Choices({ caption, choices, chosen, onPress }: ChoicesProps) {
  return (
    <View style={styles.part}>
      {caption ? <Text message={caption} style={smallPrint} /> : null}
      <ChipRow wrapped>
        {choices.map(({ key, label }) => (
          <Chip key={key} message={label} onPress={() => onPress(key)} selected={chosen.includes(key)} />
        ))}
      </ChipRow>
    </View>
  );
}

type StoresProps = GroupProps & { caption: string; stores: PromotionStore[] };

/** The same for stores, of which there are many. */
export function StoreChoices({ caption, stores, chosen, onPress }: StoresProps) {
  return (
    <View style={styles.part}>
      <Text message={caption} style={smallPrint} />
      <ChipRow wrapped>
        {stores.map(({ id, name }) => (
          <Chip key={id} name={name} onPress={() => onPress(id)} selected={chosen.includes(id)} />
        ))}
      </ChipRow>
    </View>
  );
}

const styles = StyleSheet.create({
  part: { gap: space.xs },
});
