import type { ReactNode } from 'react';
import { money } from '#/core/formats/money';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { InkIcon } from '../look/ShopIcon';
import { shopStyles } from '../look/shopStyles';
import type { Checkout } from '../service/checkoutMoney';
import { orderCode } from './stages';

type ToggleProps = {
  id: string;
  /** What a screen reader says before the order's code. */
  spoken: string;
  /** What it says after that, of what stands in it. */
  value?: string;
  open: boolean;
  onToggle(): void;
  children: ReactNode;
};

/** The part of a card that opens and closes its details. */
export function DetailsToggle({ id, spoken, value, open, onToggle, children }: ToggleProps) {
  const { t } = useAppPreferences();
  return (
    <Pressable
      accessibilityLabel={`${t(spoken)} ${orderCode(id)}`}
      accessibilityRole="button"
      accessibilityState={{ expanded: open }}
      accessibilityValue={{ text: value }}
      onPress={onToggle}
      style={({ pressed }) => [styles.toggle, pressed && styles.pressed]}
    >
      {children}
      <View style={open && styles.turned}>
        <InkIcon name="chevron" size={20} />
      </View>
    </Pressable>
  );
}

/** What was taken off and added to an order's price; one point counts as one cent. */
export function DiscountAndTip({ checkout }: { checkout?: Checkout | null }) {
  if (!checkout) return null;
  return (
    <Text
      message="Sconto NB: −{discount} · Mancia: {tip}"
      style={shopStyles.muted}
      values={{ discount: money(checkout.pointsSpent), tip: money(checkout.tipMinor) }}
    />
  );
}

const styles = StyleSheet.create({
  toggle: {
    alignItems: 'center',
    flexDirection: 'row',
    gap: 10,
    justifyContent: 'space-between',
    minHeight: 48,
  },
  pressed: { opacity: 0.6 },
  turned: { transform: [{ rotate: '180deg' }] },
});
