import type { Circuit } from '../../machine/call';
import type { Shop } from '../shop/shops';

/** Whether each blocked store took orders before, by the shop's id. */
function blockedIn(circuit: Circuit): Map<string, boolean> {
  return circuit.state('blocked stores', () => new Map());
}

export const isBlocked = ({ id }: Shop, circuit: Circuit) => blockedIn(circuit).has(id);

export function block(shop: Shop, circuit: Circuit): void {
  if (!isBlocked(shop, circuit)) blockedIn(circuit).set(shop.id, shop.enabled);
  shop.enabled = false;
}

export function unblock(shop: Shop, circuit: Circuit): void {
  shop.enabled = blockedIn(circuit).get(shop.id) ?? shop.enabled;
  blockedIn(circuit).delete(shop.id);
}
