import { Chip } from '#/ui/Chip';
import { ScrollView, StyleSheet } from '#/ui/kit';
import { space } from '#/ui/theme';
import type { WorkStore } from './useWorkStore';

type Props = { work: WorkStore; onChoose(storeId: string): void };

/** The stores at which somebody works, in one line however many they are. */
export function StoreChoice({ work: { busy, context, store }, onChoose }: Props) {
  return (
    <ScrollView contentContainerStyle={styles.stores} horizontal showsHorizontalScrollIndicator={false}>
      {context?.operationsMerchants.map(({ id, name }) => (
        <Chip disabled={busy} key={id} name={name} onPress={() => onChoose(id)} selected={id === store?.id} />
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({ stores: { gap: space.s } });
