import { Pressable, ScrollView, StyleSheet, Text } from '#/ui/kit';
import { colours, font, radius, space } from '#/ui/theme';
import type { ManagedMerchant } from './managementAccess';

type Props = { stores: ManagedMerchant[]; chosen: string; onPick(id: string): void };

/** The stores that the person runs, side by side. */
export function StoreChips({ stores, chosen, onPick }: Props) {
  return (
    <ScrollView
      accessibilityMessage="Elenco punti vendita"
      contentContainerStyle={styles.row}
      horizontal
      showsHorizontalScrollIndicator={false}
    >
      {stores.map(({ id, name }) => (
        <Pressable
          accessibilityRole="button"
          accessibilityState={{ selected: id === chosen }}
          key={id}
          onPress={() => onPick(id)}
          style={[styles.chip, id === chosen && styles.chosen]}
        >
          <Text numberOfLines={1} style={[styles.name, id === chosen && styles.chosenName]}>
            {[name]}
          </Text>
        </Pressable>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  row: { gap: space.s },
  chip: {
    borderColor: colours.line,
    borderRadius: radius.round,
    borderWidth: 1,
    justifyContent: 'center',
    maxWidth: 260,
    minHeight: 44,
    paddingHorizontal: space.l,
  },
  chosen: { backgroundColor: colours.accent, borderColor: colours.accent },
  name: { color: colours.muted, fontSize: font.body, fontWeight: '700' },
  chosenName: { color: '#fff' },
});
