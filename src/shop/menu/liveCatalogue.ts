/*
 * Reads a store's menu from the server and hands it to a screen with its loading and failure
 * state. `useShopCatalog` gives `readMenu` to `useReading`, which runs it; the reply must pass the
 * `menu` check before its items get out. A thrown error comes back as `failure`, and `detailOf`
 * makes a short code of it.
 */
import { also, anyUuid, type Check, list, maybe, number, object, optional, text } from '#/core/checks/check';
import { codeOf } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { shopRequest } from '#/core/requests/shopRequest';
import { useReading } from '#/core/screen/useReading';
import type { CatalogItem } from '../service/pricing';

const topping = also(text(100), (name) => name.trim() !== '');

// What else an item carries is for the pricing to judge.
const menuItem = object({
  id: text(),
  punto_vendita_id: text(),
  image_id: maybe(anyUuid),
  name: text(),
  category: text(),
  base_price: number(),
  global_toppings: optional(list(topping, 200)),
}) as Check<CatalogItem>;

const menu = object({ items: list(menuItem) });

async function readMenu(
  origin: string,
  getToken: GetToken,
  storeId: string,
  actorId: string | undefined,
  signal: AbortSignal,
): Promise<CatalogItem[]> {
  const reply = await shopRequest(origin, getToken, { action: 'catalog', storeId }, actorId, signal);
  // The shape is checked first, since `every` needs a list. An empty list passes: a store without
  // items has a valid menu.
  const isWhole = menu(reply) && reply.items.every((item) => item.punto_vendita_id === storeId);
  if (!isWhole) throw new Error('INVALID_CATALOG');
  return reply.items;
}

function detailOf(error: unknown): string {
  // 'INVALID_CATALOG' has 15 characters, all capitals or underscores, and stays; a code with
  // digits, blanks or small letters becomes RETE.
  const code = codeOf(error);
  return /^[A-Z_]{3,40}$/.test(code) ? code : 'RETE';
}

/**
 * One array for all renders, so code that compares by identity sees no change while there is no
 * menu.
 */
const noItems: CatalogItem[] = [];

/** The live menu of the store on screen. */
export function useShopCatalog(origin: string, getToken: GetToken, storeId?: string, actorId?: string) {
  const { value, loading, failure, read, refresh } = useReading({
    about: [origin, getToken, storeId, actorId],
    read: storeId ? (signal) => readMenu(origin, getToken, storeId, actorId, signal) : undefined,
    afterFailure: 'drop',
  });
  const hasFailed = failure !== undefined;
  return {
    items: value ?? noItems,
    ready: value !== undefined && !loading,
    busy: loading,
    error: hasFailed,
    detail: hasFailed ? detailOf(failure) : undefined,
    retry: read,
    /** Reads the menu again behind the one on screen. */
    refresh,
  };
}
