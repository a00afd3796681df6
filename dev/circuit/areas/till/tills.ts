import type { Circuit } from '../../machine/call';
import { need } from '../../machine/refusal';
import type { Person } from '../../town/people';
import { managedStores, workplaces } from '../../town/staff';
import { type Shop, shopsOf } from '../shop/shops';

/** The stores at whose till somebody may stand: those that they run, and those where they work. */
export function tillsOf(person: Person, circuit: Circuit): Shop[] {
  const open = [...managedStores(person, circuit), ...workplaces(person, circuit)].map(({ id }) => id);
  return shopsOf(circuit).filter(({ merchantId }) => open.includes(merchantId));
}

export function tillOf(person: Person, merchantId: string, circuit: Circuit): Shop {
  const till = tillsOf(person, circuit).find((shop) => shop.merchantId === merchantId);
  need(till, 'FORBIDDEN');
  return till;
}
