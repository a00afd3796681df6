import { useEffect, useState } from 'react';
import {
  also,
  anyUuid,
  type Check,
  list,
  nullable,
  number,
  object,
  optional,
  text,
} from '#/core/checks/check';
import { codeOf } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { shopRequest } from '../service/shopRequest';
import type { CatalogItem } from './pricing';

const topping = also(text(100), (name) => name.trim() !== '');

// What else an item carries is for the pricing to judge.
const menuItem = object({
  id: text(),
  punto_vendita_id: text(),
  image_id: optional(nullable(anyUuid)),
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
  const isWhole = menu(reply) && reply.items.every((item) => item.punto_vendita_id === storeId);
  if (!isWhole) throw new Error('INVALID_CATALOG');
  return reply.items;
}

function detailOf(error: unknown): string {
  const code = codeOf(error);
  return /^[A-Z_]{3,40}$/.test(code) ? code : 'RETE';
}

type Outcome = { key: string; items: CatalogItem[]; detail?: string };

const noItems: CatalogItem[] = [];

/** The live menu of the store on screen. */
export function useShopCatalog(origin: string, getToken: GetToken, storeId?: string, actorId?: string) {
  const [outcome, setOutcome] = useState<Outcome | null>(null);
  const [attempt, setAttempt] = useState(0);
  const key = JSON.stringify([origin, actorId, storeId]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new attempt reads again
  useEffect(() => {
    setOutcome(null);
    if (!storeId) return;
    const reading = new AbortController();
    const finish = (result: Omit<Outcome, 'key'>) => {
      if (!reading.signal.aborted) setOutcome({ key, ...result });
    };
    readMenu(origin, getToken, storeId, actorId, reading.signal).then(
      (items) => finish({ items }),
      (error) => finish({ items: noItems, detail: detailOf(error) }),
    );
    return () => reading.abort();
  }, [origin, getToken, storeId, actorId, key, attempt]);

  const current = outcome?.key === key ? outcome : null;
  return {
    items: current?.items ?? noItems,
    ready: current !== null && !current.detail,
    busy: !!storeId && current === null,
    error: !!current?.detail,
    detail: current?.detail,
    retry: () => setAttempt((last) => last + 1),
  };
}
