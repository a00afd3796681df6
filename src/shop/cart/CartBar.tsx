import { useEffect } from 'react';
import { useStore } from '#/core/screen/store';
import { StyleSheet, View } from '#/ui/kit';
import { space } from '#/ui/theme';
import { ShopButton } from '../look/ShopButton';
import { useShop } from '../panel/useShop';
import { CartDock } from './CartDock';
import { articleCount, useCartPrice } from './cartPrice';
import { lastPreview } from './quote';

/** The way back to the cart: the host draws its bar, or else the panel itself. */
export function CartBar() {
  const { panel, cart } = useShop();
  const count = useStore(panel, (now) => articleCount(now.cart.lines));
  const progress = useStore(panel, (now) => lastPreview(now)?.progress ?? undefined);
  const active = useStore(panel, (now) => now.active);
  const price = useCartPrice(panel);
  const total = price?.whole || price?.failing.length ? price.totalMinor : undefined;
  const isHosted = useStore(panel, (now) => now.isDockHosted);

  useEffect(() => {
    if (!isHosted) return;
    const dock = active && total !== undefined ? { count, total, progress, onPress: cart.open } : null;
    panel.host.onDockChange?.(dock);
  }, [panel, cart, isHosted, active, count, total, progress]);
  useEffect(() => () => panel.host.onDockChange?.(null), [panel]);

  if (count === 0 || panel.mode === 'queue') return null;
  if (total === undefined) {
    return (
      <View style={styles.bar}>
        <ShopButton label="Riprendi carrello" onPress={cart.open} tone="red" />
      </View>
    );
  }
  if (isHosted) return null;
  return <CartDock count={count} onPress={cart.open} progress={progress} total={total} />;
}

const styles = StyleSheet.create({ bar: { padding: space.m } });
