/*
 * Joins the controls for pickup and delivery to the cart. Both read the panel's state and keep
 * none here; choices go back through `cart`, and whether the store requires a time goes to
 * `panel.change`, where `reviewObstacle` looks for it.
 */
import { useStore } from '#/core/screen/store';
import { storeOf } from '../panel/panel';
import { useShop } from '../panel/useShop';
import { emptyChoice } from '../service/delivery';
import { storePause } from '../service/storePause';
import { DeliveryCheckout } from './DeliveryCheckout';
import { PickupSelector } from './PickupSelector';

/** When the order is collected, or where it goes. */
export function WhenAndWhere() {
  const { panel, cart } = useShop();
  const { storeId, pickupAt, pickupDay, delivery, pending } = useStore(panel, (now) => now.cart);
  // Looked up by the cart's `storeId`, since the panel may be showing another store.
  const store = useStore(panel, (now) => storeOf(now, now.cart.storeId));
  const time = useStore(panel, (now) => now.time);
  if (!storeId) return null;
  // Common to both controls; `locked` holds for as long as the cart has a pending order.
  const service = { getToken: panel.getToken, locked: pending !== undefined, origin: panel.origin, storeId };
  return (
    <>
      <PickupSelector
        {...service}
        day={pickupDay}
        isDelivered={delivery?.fulfilment === 'delivery'}
        onAvailability={(about, required) =>
          panel.change({ pickup: required === null ? undefined : { storeId: about, required } })
        }
        onChange={(at) => (at ? cart.edit({ pickupAt: at }) : cart.dropPickupTime())}
        onDay={(day) => cart.edit({ pickupDay: day })}
        value={pickupAt}
      />
      <DeliveryCheckout
        {...service}
        identity={panel.mode === 'customer' ? panel.identity : undefined}
        key={storeId}
        onChange={(choice) => cart.chooseDelivery(storeId, choice)}
        paused={storePause(store, time).delivery !== null}
        value={delivery ?? emptyChoice}
      />
    </>
  );
}
