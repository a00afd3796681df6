import type { PanelState } from '../panel/panel';
import { orderOpen, shopMessage } from '../service/shopMessage';
import type { CartDraft } from './cartDraft';

type Known = Pick<PanelState, 'cart' | 'isCartUnreadable'>;

/** What is to be known about the cart before anything is ordered: said for as long as it is so, after a restart too. */
export function cartNotice({ cart, isCartUnreadable }: Known): string {
  if (isCartUnreadable) {
    return 'Carrello salvato non leggibile. Non inviare un nuovo ordine finché non hai verificato lo storico.';
  }
  if (cart.pending) return cart.pending.refusal ? shopMessage(new Error(cart.pending.refusal)) : orderOpen;
  if (cart.confirmed) return 'Il tuo ordine non è stato inviato. Controlla il carrello e conferma di nuovo.';
  return '';
}

/** How an order stands that was confirmed and not created: the shop refused it, never got it, or nobody knows. */
export const unsentTitle = ({ pending }: CartDraft) =>
  pending && !pending.refusal ? 'Ordine da verificare' : 'Ordine non inviato';
