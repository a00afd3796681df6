import { Chip } from '#/ui/Chip';
import { ScrollView, StyleSheet } from '#/ui/kit';
import { space } from '#/ui/theme';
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
      style={styles.edges}
    >
      {stores.map(({ id, name }) => (
        <Chip key={id} name={name} onPress={() => onPick(id)} selected={id === chosen} />
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  edges: { marginHorizontal: -space.l },
  row: { gap: space.s, paddingHorizontal: space.l },
});
