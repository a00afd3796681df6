import type { PvAdminItem, PvStockMovement } from '#/admin/stores/storeManagement';
import type { Circuit } from '../../machine/call';
import type { Command } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { type Shop, shopsOf } from '../shop/shops';
import { type StockMovement, stockMovements, stockOf } from '../shop/stock';
import { adminArea } from './adminArea';
import { block, isBlocked, unblock } from './blocked';
import { accessTo } from './reads/ownerAccess';
import { record } from './register';

const mostListed = 100;
const mostExported = 2_000;
const mostMovements = 20;

type OfStore = { merchantId: string };
type Decision = OfStore & { action: string; reason: string };

/** The stores as the administrators look after them. A blocked one takes no orders. */
export const adminStores = adminArea('admin-pv', 'PV_FORBIDDEN', {
  list,
  detail: ({ body, circuit }: Command<OfStore>) => {
    const shop = storeOf(body, circuit);
    const movements = stockMovements(shop, circuit).toReversed().flatMap(sidesOf);
    const sum = (direction: string) =>
      movements
        .filter((one) => one.direction === direction)
        .reduce((total, { points }) => total + Number(points), 0);
    return {
      item: itemOf(shop, circuit),
      totals: { credits: String(sum('credit')), debits: String(sum('debit')), entries: movements.length },
      movements: movements.slice(0, mostMovements),
    };
  },
  export: ({ circuit }: Command) => {
    const rows = shopsOf(circuit).map((shop) => ({
      ...itemOf(shop, circuit),
      createdOn: firstDay(shop, circuit),
    }));
    return { rows: rows.slice(0, mostExported), truncated: rows.length > mostExported };
  },
  block: (command: Command<Decision>) => decide(command, 'pv_blocked', block),
  unblock: (command: Command<Decision>) => decide(command, 'pv_unblocked', unblock),
  rename: (command: Command<Decision & { name: string }>) => {
    const name = command.body.name?.trim();
    need(name && name.length <= 160, 'INVALID_PV_NAME');
    return decide(command, 'pv_renamed', (shop, circuit) => {
      shop.name = name;
      const store = circuit.stores.find(({ id }) => id === shop.merchantId);
      if (store) store.name = name;
    });
  },
});

function decide(
  { person, body, circuit }: Command<Decision>,
  action: string,
  change: (shop: Shop, circuit: Circuit) => void,
) {
  const reason = String(body.reason ?? '').trim();
  need(reason.length >= 5 && reason.length <= 1_000, 'INVALID_PV_REASON');
  const shop = storeOf(body, circuit);
  change(shop, circuit);
  const done = {
    action,
    category: 'point_of_sale',
    entityType: 'merchant',
    entityId: shop.merchantId,
  } as const;
  record(person, { ...done, reason }, circuit);
  return {};
}

export function storeOf({ merchantId }: OfStore, circuit: Circuit, code = 'PV_NOT_FOUND'): Shop {
  const shop = shopsOf(circuit).find((one) => one.merchantId === merchantId);
  need(shop, code);
  return shop;
}

function list({ body, circuit }: Command<{ status: string; search: string }>) {
  const stores = shopsOf(circuit).map((shop) => itemOf(shop, circuit));
  const active = stores.filter((store) => store.active).length;
  const words = body.search.toLowerCase();
  const found = stores
    .filter((store) => body.status === 'all' || store.active === (body.status === 'active'))
    .filter(({ name, ownerName, ownerEmail }) =>
      [name, ownerName, ownerEmail].some((text) => text?.toLowerCase().includes(words)),
    );
  return {
    counts: { total: stores.length, active, blocked: stores.length - active },
    items: found.slice(0, mostListed),
    truncated: found.length > mostListed,
  };
}

function itemOf(shop: Shop, circuit: Circuit): PvAdminItem {
  const { ownerName, ownerEmail } = accessTo(shop, circuit);
  return {
    id: shop.merchantId,
    name: shop.name,
    legalName: `${shop.name} SRL`,
    countryCode: 'BE',
    active: !isBlocked(shop, circuit),
    ownerName,
    ownerEmail,
    stockPoints: String(stockOf(shop, circuit)),
  };
}

function firstDay(shop: Shop, circuit: Circuit): string {
  const [first] = stockMovements(shop, circuit);
  return new Date(first?.at ?? circuit.now()).toISOString().slice(0, 10);
}

/** What went into the stock and what left it, each by itself. */
function sidesOf({ at, issued, recovered, purchased }: StockMovement, place: number): PvStockMovement[] {
  const sides = [
    ['stock_purchase', 'credit', purchased],
    ['purchase', 'credit', recovered],
    ['cashback', 'debit', issued],
  ] as const;
  return sides
    .filter(([, , points]) => points > 0)
    .map(([kind, direction, points]) => ({
      id: `${at}-${place}-${kind}`,
      kind,
      direction,
      points: String(points),
      createdAt: new Date(at).toISOString(),
    }));
}
