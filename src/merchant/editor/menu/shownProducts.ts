import { allCategories } from '#/shop/panel/panel';
import { available, type CatalogItem } from '#/shop/service/pricing';
import { catalogBulkPrice } from './catalogue';
import type { ManagedCatalog } from './managedCatalog';
import { minorOf } from './productFields';

/** Offers are made elsewhere. */
export const productsOf = (catalogue?: ManagedCatalog): CatalogItem[] =>
  (catalogue?.items ?? []).filter(({ promotion }) => !promotion);

export const categoriesOf = (products: CatalogItem[]): string[] => [
  allCategories,
  ...new Set(products.map(({ category }) => category)),
];

const plain = (text: string) => text.toLocaleLowerCase('it-IT');

/** The products of a category that speak of what is searched, as the menu orders them. */
export function shownProducts(products: CatalogItem[], category: string, search: string): CatalogItem[] {
  const wanted = plain(search);
  return products
    .filter((product) => category === allCategories || product.category === category)
    .filter(({ name, description, ingredients }) =>
      plain(`${name} ${description ?? ''} ${(ingredients ?? []).join(' ')}`).includes(wanted),
    )
    .sort((a, b) => (a.sort_order ?? 0) - (b.sort_order ?? 0) || a.name.localeCompare(b.name));
}

export function countAvailable(products: CatalogItem[], now: number): number {
  return products.filter((product) => available(product, new Date(now))).length;
}

/** How many were sold, or undefined where nobody counts. */
export function soldOf({ sales }: ManagedCatalog, { id }: CatalogItem): string | undefined {
  return sales?.state === 'ready' ? (sales.byItem[id] ?? '0') : undefined;
}

/** The first product of those sold most. */
export function bestSeller(catalogue: ManagedCatalog): string | undefined {
  let best: { id?: string; sold: bigint } = { sold: 0n };
  for (const product of productsOf(catalogue)) {
    const sold = BigInt(soldOf(catalogue, product) ?? 0);
    if (sold > best.sold) best = { id: product.id, sold };
  }
  return best.id;
}

export type PriceChange = { id: string; name: string; before: number; after: number };

/** What a change in per cent makes of each price. Throws when one of them can't be changed so. */
export function priceChanges(products: CatalogItem[], ids: string[], percentage: string): PriceChange[] {
  return ids.map((id) => {
    const product = products.find((each) => each.id === id);
    if (!product) throw new Error('CATALOG_ITEM_NOT_FOUND');
    const before = minorOf(product.base_price);
    return { id, name: product.name, before, after: catalogBulkPrice(before, percentage) };
  });
}

/** The ids with this one a place further up (-1) or down (1). */
export function moved(products: CatalogItem[], id: string, way: -1 | 1): string[] {
  const ids = products.map((product) => product.id);
  const from = ids.indexOf(id);
  const other = ids[from + way];
  if (from < 0 || other === undefined) return ids;
  ids[from + way] = id;
  ids[from] = other;
  return ids;
}
