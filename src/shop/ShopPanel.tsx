import { useStore } from '#/core/screen/store';
import { StyleSheet, View } from '#/ui/kit';
import { CurrentPage } from './CurrentPage';
import { CartBar } from './cart/CartBar';
import { Checkout, CreatedOrder } from './checkout/Checkout';
import { CatalogImageProvider } from './look/photos';
import { EditedItem } from './menu/ItemEditor';
import type { ShopPanelProps } from './panel/panel';
import { ShopProvider } from './panel/useShop';
import { RatingPage } from './ratings/RatingPage';
import { ShopToast } from './ShopToast';
import { useShopPanel } from './useShopPanel';

/** Where members order, a store serves its queue, and a store orders for a customer on the phone. */
export function ShopPanel(props: ShopPanelProps) {
  const { origin, identity, managedStore, phoneCustomer } = props;
  // A cart, an order under way and what is known of them belong to one person, one store and one customer.
  const scope = JSON.stringify([origin, identity, managedStore, phoneCustomer?.memberId]);
  return <ScopedPanel {...props} key={scope} scope={scope} />;
}

function ScopedPanel({ scope, ...props }: ShopPanelProps & { scope: string }) {
  const shop = useShopPanel(props, scope);
  const { panel } = shop;
  const actorId = useStore(panel, ({ context }) => context?.actorId);
  return (
    <ShopProvider value={shop}>
      <CatalogImageProvider actorId={actorId} getToken={panel.getToken} origin={panel.origin}>
        <View style={styles.panel}>
          <CurrentPage />
          <ShopToast />
        </View>
        <CartBar />
        <EditedItem />
        <Checkout />
        <CreatedOrder />
        <RatingPage />
      </CatalogImageProvider>
    </ShopProvider>
  );
}

const styles = StyleSheet.create({ panel: { flex: 1 } });
