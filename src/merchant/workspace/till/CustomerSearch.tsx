/*
 * Finds a customer by name or code and lists the matches to choose from. The text and the matches
 * live in the desk, so this component keeps no state and shows whatever the last change or search
 * left there.
 */
import { Button } from '#/ui/Button';
import { Field } from '#/ui/Field';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, quietGround, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import type { CashDesk } from './useCashDesk';

/** For the customer whose phone is in the other jacket. */
export function CustomerSearch({
  desk,
  busy,
  disabled,
}: {
  desk: CashDesk;
  /**
   * Busy locks the typing and the matches, while disabled stops only the searching, for instance
   * when no store is chosen.
   */
  busy: boolean;
  disabled: boolean;
}) {
  const { search, candidates } = desk;
  // Spaces around the text do not count: "gi" may be searched, " g " may not.
  const maySearch = !disabled && search.trim().length >= 2;
  // The keyboard's search key does not pass through the button, so the condition is checked here
  // too.
  const find = () => maySearch && desk.find(search);
  // Each change of the text also empties the matches, or a name found for the old text could be
  // chosen under the new one. The last eight characters of the code tell people of the same name
  // apart.
  return (
    <View style={styles.search}>
      <Field
        accessibilityMessage="Nome o codice cliente"
        autoCapitalize="none"
        autoCorrect={false}
        editable={!busy}
        onChangeText={(text) => desk.change({ search: text, candidates: [] })}
        onSubmitEditing={find}
        placeholderMessage="Oppure cerca per nome o codice"
        returnKeyType="search"
        value={search}
      />
      <Button disabled={!maySearch} kind="quiet" message="Cerca cliente" onPress={find} />
      {candidates.map((candidate) => (
        <Pressable
          accessibilityRole="button"
          disabled={busy}
          key={candidate.id}
          onPress={() => desk.choose(candidate)}
          style={({ pressed }) => [styles.candidate, pressed && styles.pressed]}
        >
          <Written numberOfLines={1} style={styles.name}>
            {candidate.displayName}
          </Written>
          <Text style={smallPrint}>{candidate.id.slice(-8)}</Text>
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  search: { gap: space.s },
  candidate: {
    alignItems: 'center',
    ...quietGround,
    borderRadius: radius.medium,
    flexDirection: 'row',
    gap: space.m,
    minHeight: 56,
    paddingHorizontal: space.l,
  },
  pressed: { opacity: 0.8 },
  name: { color: colours.text, flex: 1, fontSize: font.strong, fontWeight: '700' },
});
