import { Chip } from '#/ui/Chip';
import { SideRow } from '#/ui/SideRow';
import type { WorkStore } from './useWorkStore';

type Props = { work: WorkStore; onChoose(storeId: string): void };

/** The stores at which somebody works, in one line however many they are. */
export function StoreChoice({ work: { busy, context, store }, onChoose }: Props) {
  return (
    <SideRow>
      {context?.operationsMerchants.map(({ id, name }) => (
        <Chip disabled={busy} key={id} name={name} onPress={() => onChoose(id)} selected={id === store?.id} />
      ))}
    </SideRow>
  );
}
