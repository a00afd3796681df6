import { folded } from '#/core/formats/folded';
import { exactMeters } from '#/social/distance';
import type { Place } from '#/ui/maps/projection';
import type { CatalogItem } from '../service/pricing';
import type { ShopStore } from '../service/shopContext';

export const shopCategories = [
  ['pizzeria', 'Pizzerie'],
  ['ristorante', 'Ristoranti'],
  ['gelateria', 'Gelaterie'],
  ['bar', 'Bar'],
  ['pasticceria', 'Pasticcerie'],
] as const;

type MenuItem = Pick<CatalogItem, 'name' | 'punto_vendita_id'> & { description?: string | null };
type FoundStore = Pick<ShopStore, 'id' | 'name' | 'city' | 'category' | 'address'>;

const searchForm = (text: string) => folded(text.trim());

const menuForms = new WeakMap<readonly MenuItem[], string[]>();

/** The built-in menus never change, and are searched at every letter typed. */
function formsOf(items: readonly MenuItem[]): string[] {
  const forms =
    menuForms.get(items) ?? items.map(({ name, description }) => searchForm(`${name} ${description ?? ''}`));
  menuForms.set(items, forms);
  return forms;
}

function storesServing(query: string, items: readonly MenuItem[]): Set<string> {
  if (query.length < 2) return new Set();
  const forms = formsOf(items);
  return new Set(items.filter((_, i) => forms[i]?.includes(query)).map((item) => item.punto_vendita_id));
}

/** The stores that a search and the filters leave; "all" stands for no filter. */
export function directoryResults<T extends FoundStore>(
  stores: readonly T[],
  items: readonly MenuItem[],
  query: string,
  category: string,
  city: string,
): T[] {
  const sought = searchForm(query);
  const serving = storesServing(sought, items);
  return stores.filter((store) => {
    if (category !== 'all' && store.category !== category) return false;
    if (city !== 'all' && searchForm(store.city) !== city) return false;
    const words = `${store.name} ${store.city} ${store.category} ${store.address ?? ''}`;
    return searchForm(words).includes(sought) || serving.has(store.id);
  });
}

type DirectoryCity = { id: string; label: string };

/** Each town once, as its first store writes it. */
export function directoryCities(stores: readonly Pick<ShopStore, 'city'>[]): DirectoryCity[] {
  const labels = new Map<string, string>();
  for (const { city } of stores) {
    const id = searchForm(city);
    if (id && !labels.has(id)) labels.set(id, city.trim());
  }
  return [...labels].map(([id, label]) => ({ id, label })).sort((a, b) => a.label.localeCompare(b.label));
}

/** As the crow flies; null for a store without a place on the map. */
export function distanceKm(
  from: Place,
  { latitude, longitude }: Pick<ShopStore, 'latitude' | 'longitude'>,
): number | null {
  if (latitude === null || latitude === undefined || longitude === null || longitude === undefined)
    return null;
  return exactMeters(from, { latitude, longitude }) / 1000;
}

export function distanceLabel(km: number | null | undefined): string {
  if (km === null || km === undefined) return '';
  return km < 1 ? `${Math.round(km * 1000)} m` : `${km.toFixed(1).replace('.', ',')} km`;
}

export function percentLabel(value: number): string {
  const digits = Number.isInteger(value) ? String(value) : value.toFixed(2).replace(/0$/, '');
  return `${digits.replace('.', ',')}%`;
}

/** What a store gives back in points, and how much of an order points may pay; null for neither. */
export function storeRewards({
  cashbackRateBps,
  maxPointsPercent,
}: Pick<ShopStore, 'cashbackRateBps' | 'maxPointsPercent'>) {
  const label = (percent: number) => (percent > 0 ? percentLabel(percent) : null);
  const receive = label((cashbackRateBps ?? 0) / 100);
  const usePercent = label(maxPointsPercent ?? 0);
  return receive || usePercent ? { receive, usePercent } : null;
}

const byName = new Intl.Collator('it');
const farthest = 1_000_000_000;

/** Followed stores first, then open ones, then the nearest, then by name. */
export function sortDirectory<T extends Pick<ShopStore, 'name'>>(
  stores: readonly T[],
  open: (store: T) => boolean,
  distance: (store: T) => number | null,
  favorite: (store: T) => boolean = () => false,
): T[] {
  return stores
    .map((store) => ({
      store,
      favorite: Number(favorite(store)),
      open: Number(open(store)),
      distance: distance(store) ?? farthest,
    }))
    .sort(
      (a, b) =>
        b.favorite - a.favorite ||
        b.open - a.open ||
        a.distance - b.distance ||
        byName.compare(a.store.name, b.store.name),
    )
    .map(({ store }) => store);
}
