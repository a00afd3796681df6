import { type ComponentRef, useRef } from 'react';
import type { ManagedMerchant } from '#/member/managementAccess';
import { Chip, type ChipLook } from '#/ui/Chip';
import { type ScrollView, View } from '#/ui/kit';
import { SideRow } from '#/ui/SideRow';
import { space } from '#/ui/theme';

type Props = {
  stores: ManagedMerchant[];
  chosen?: string;
  disabled?: boolean;
  /** One of them is an answer in a form, in place of the way to another store. */
  isField?: boolean;
  look?: ChipLook;
  gap?: number;
  onPick(id: string): void;
};

/** The stores that the person runs, in one line, however many they are: it opens where the chosen one stands. */
export function StoreChips({ stores, chosen, disabled, isField = false, onPick, look, gap }: Props) {
  const row = useRef<ComponentRef<typeof ScrollView>>(null);
  const show = (left: number) => row.current?.scrollTo({ animated: false, x: left - space.l });
  return (
    <SideRow
      accessibilityMessage={isField ? 'Punto vendita' : 'Elenco punti vendita'}
      accessibilityRole={isField ? 'radiogroup' : undefined}
      gap={gap}
      ref={row}
    >
      {stores.map(({ id, name }) => (
        <View key={id} onLayout={id === chosen ? ({ nativeEvent }) => show(nativeEvent.layout.x) : undefined}>
          <Chip
            disabled={disabled}
            look={look}
            name={name}
            onPress={() => onPick(id)}
            role={isField ? 'radio' : 'button'}
            selected={id === chosen}
          />
        </View>
      ))}
    </SideRow>
  );
}
