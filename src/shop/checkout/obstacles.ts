import { money } from '#/core/formats/money';
import { cartPrice } from '../cart/cartPrice';
import { checkoutChoice, isDelivery } from '../cart/quote';
import type { PanelState } from '../panel/panel';
import type { PricedCart } from '../service/pricing';
import { shopMessage } from '../service/shopMessage';

const refusalText = (code: string) => shopMessage(new Error(code));

/** What keeps a cart from being sent, in words; "" when nothing does. */
export function sendingObstacle(now: PanelState, priced: PricedCart | undefined): string {
  const { cart, context, menu, restored } = now;
  if (cart.lines.length === 0) return 'Il carrello è vuoto.';
  if (context && !context.enabledStores.includes(cart.storeId)) {
    return 'Invio ordini non ancora attivo per questo negozio in ZEFO.';
  }
  if (!priced && cartPrice(now)) return refusalText('INVALID_OPTIONS');
  if (!priced && menu.detail && menu.storeId === cart.storeId) {
    return 'Prezzi e disponibilità non aggiornati: premi “Riprova menu”.';
  }
  return priced && context && restored ? '' : 'Aggiornamento prezzi e disponibilità…';
}

/** The same for its review, before which the store also wants to know where to, and when. */
export function reviewObstacle(now: PanelState, priced: PricedCart | undefined): string {
  const obstacle = sendingObstacle(now, priced);
  if (obstacle || !priced) return obstacle;
  const { cart, pickup } = now;
  // Dishes may have gone since the points were chosen.
  if (checkoutChoice(cart).pointsSpent > priced.totalMinor) return refusalText('POINT_SPEND_LIMIT');
  const quote = cart.delivery?.quote;
  if (isDelivery(cart) && !quote) return 'Verifica indirizzo e costo della consegna.';
  if (isDelivery(cart) && quote && priced.totalMinor < quote.minimumMinor) {
    return `${refusalText('MINIMUM_DELIVERY_ORDER')} (${money(quote.minimumMinor)})`;
  }
  if (pickup?.storeId !== cart.storeId) return 'Gli orari di ritiro non sono ancora caricati.';
  return pickup.required && !cart.pickupAt ? refusalText('SLOT_REQUIRED') : '';
}
