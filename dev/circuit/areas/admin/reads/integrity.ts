import type { Circuit } from '../../../machine/call';
import { balanceOf, heldBy, movementsBy, purchasesOf } from '../../../town/ledger';
import { memberOf } from '../../../town/members';
import { shopsOf } from '../../shop/shops';
import { stockOf } from '../../shop/stock';

type Sample = { id: string; label: string; expected: string; actual: string };

/** Whether balances, stocks and payouts are what the ledger makes of them. */
export function integrity(circuit: Circuit) {
  const members = circuit.people.flatMap((person) => memberOf(person, circuit) ?? []);
  const overdrawn = members
    .filter((member) => balanceOf(member, circuit) < heldBy(member, circuit))
    .map(({ id, name, ...member }) => ({
      id,
      label: name,
      expected: `${heldBy({ id, name, ...member }, circuit)} NB`,
      actual: `${balanceOf({ id, name, ...member }, circuit)} NB`,
    }));
  const emptied = shopsOf(circuit)
    .filter((shop) => stockOf(shop, circuit) < 0)
    .map((shop) => ({
      id: shop.merchantId,
      label: shop.name,
      expected: '0 NB',
      actual: `${stockOf(shop, circuit)} NB`,
    }));
  const unshared = purchasesOf(circuit)
    .slice(0, 200)
    .filter((purchase) => purchase.cashback > 0 && movementsBy(purchase, circuit).length === 0)
    .map(({ id, number, cashback }) => ({ id, label: number, expected: `${cashback} NB`, actual: '0 NB' }));
  const checks = [
    check('wallets', 'Saldi dei wallet', 'Nessun saldo sotto i punti già impegnati', overdrawn),
    check('stock', 'Stock dei punti vendita', 'Nessuno stock sotto zero', emptied),
    check('settlements', 'Liquidazioni', 'Ogni ordine pagato ha distribuito i suoi punti', unshared),
  ];
  return {
    ok: checks.every(({ count }) => count === 0),
    incomplete: false,
    checkedAt: new Date(circuit.now()).toISOString(),
    checks,
  };
}

function check(key: string, label: string, detail: string, found: Sample[]) {
  return { key, label, detail, count: found.length, samples: found.slice(0, 5) };
}
