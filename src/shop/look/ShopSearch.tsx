import { Pressable, StyleSheet, TextInput, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';

type Props = { label: string; placeholder: string; value: string; onChange(text: string): void };

/** Words to look for, among the stores or in a menu. */
export function ShopSearch({ label, placeholder, value, onChange }: Props) {
  return (
    <View>
      <TextInput
        accessibilityMessage={label}
        onChangeText={onChange}
        placeholderMessage={placeholder}
        returnKeyType="search"
        style={[styles.field, value !== '' && styles.clearable]}
        value={value}
      />
      <View style={styles.lens}>
        <ShellIcon color={colours.muted} name="Search" />
      </View>
      {value ? (
        <Pressable
          accessibilityMessage="Cancella ricerca"
          accessibilityRole="button"
          onPress={() => onChange('')}
          style={({ pressed }) => [styles.clear, pressed && styles.pressed]}
        >
          <ShellIcon color={colours.muted} name="Close" />
        </Pressable>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  field: {
    backgroundColor: colours.card,
    borderColor: colours.line,
    borderRadius: radius.large,
    borderWidth: 1,
    color: colours.text,
    fontSize: font.body,
    minHeight: 52,
    paddingLeft: 50,
    paddingRight: space.l,
  },
  clearable: { paddingRight: 50 },
  lens: { left: space.l, pointerEvents: 'none', position: 'absolute', top: 15 },
  clear: {
    alignItems: 'center',
    height: 44,
    justifyContent: 'center',
    position: 'absolute',
    right: space.xs,
    top: space.xs,
    width: 44,
  },
  pressed: { opacity: 0.7 },
});
