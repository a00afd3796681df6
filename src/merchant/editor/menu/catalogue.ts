import {
  also,
  type Check,
  type Checked,
  distinct,
  exactObject,
  flag,
  list,
  nullable,
  text,
  whole,
} from '#/core/checks/check';
import { date } from '#/core/checks/personalChecks';
import { typedHundredths } from '#/core/formats/money';
import { jpegBase64 } from '#/core/pictures/jpeg';
import { isHttpsUrl } from '#/core/requests/httpsUrl';
import type { CatalogItem } from '#/shop/service/pricing';

export const productCategories = ['pizza', 'bevanda', 'dolce', 'gelato', 'sorbetto', 'altro'];

/** In cents: 50,000 euros. */
const largestPrice = 5_000_000;

const invalid = () => new Error('INVALID_CATALOG');

/** Of so many characters, the white space around it not counted. */
const written = (most: number, least = 1): Check<string> =>
  also(text(), (value) => value.trim().length >= least && value.trim().length <= most);

/** A day that the calendar has, as "YYYY-MM-DD". */
export const catalogDate = date;

const price = whole(0, largestPrice);
const names = list(written(200), 100);
const address = also(written(5000, 0), (url) => url.trim() === '' || isHttpsUrl(url.trim()));
const sizes = also(list(exactObject({ label: written(80), priceMinor: price }), 30), (given) =>
  distinct(given.map(({ label }) => label.trim().toLocaleLowerCase('it'))),
);

const product = exactObject({
  name: written(120),
  description: written(3000, 0),
  category: also(text(), (category) => productCategories.includes(category.trim())),
  basePriceMinor: price,
  imageUrl: nullable(address),
  ingredients: names,
  availableToppings: names,
  removableIngredients: names,
  allergens: names,
  toppingPriceMinor: price,
  sizes,
  isAvailable: flag,
  soldOutDate: nullable(catalogDate),
  isVegetarian: flag,
  isVegan: flag,
  sortOrder: whole(0, 100_000),
});

/** A product as its owner writes it; prices are cents. */
export type CatalogProduct = Checked<typeof product>;

const trimmed = (values: string[]) => [...new Set(values.map((value) => value.trim()))];

/** The product as it is kept and sent. Throws "INVALID_CATALOG" for one that can't be. */
export function catalogProduct(value: unknown): CatalogProduct {
  if (!product(value)) throw invalid();
  return {
    name: value.name.trim(),
    description: value.description.trim(),
    category: value.category.trim(),
    basePriceMinor: value.basePriceMinor,
    imageUrl: value.imageUrl ? value.imageUrl.trim() : null,
    ingredients: trimmed(value.ingredients),
    availableToppings: trimmed(value.availableToppings),
    removableIngredients: trimmed(value.removableIngredients),
    allergens: trimmed(value.allergens),
    toppingPriceMinor: value.toppingPriceMinor,
    sizes: value.sizes.map(({ label, priceMinor }) => ({ label: label.trim(), priceMinor })),
    isAvailable: value.isAvailable,
    soldOutDate: value.soldOutDate,
    isVegetarian: value.isVegetarian,
    isVegan: value.isVegan,
    sortOrder: value.sortOrder,
  };
}

/** A price in euros as somebody types it, in cents. */
export function catalogMoney(typed: string): number {
  const minor = typedHundredths(typed, 5);
  if (!price(minor)) throw invalid();
  return minor;
}

/** A price after a change in per cent, rounded half up. Its digits are exact, however many were typed. */
export function catalogBulkPrice(minor: number, percentage: string): number {
  const [, sign, units, decimals = ''] = /^([+-]?)(\d{1,7})(?:[.,](\d{1,6}))?$/.exec(percentage.trim()) ?? [];
  if (!price(minor) || units === undefined) throw invalid();
  const hundred = 100n * 10n ** BigInt(decimals.length);
  const size = BigInt(units + decimals);
  const share = hundred + (sign === '-' ? -size : size);
  if (size === 0n || share < 0n) throw invalid();
  const changed = (BigInt(minor) * share + hundred / 2n) / hundred;
  if (changed > largestPrice) throw invalid();
  return Number(changed);
}

const typedToppings = list(text(4000), 10_000);

/** A store's own toppings, written alike and each once. A longer list is cut at 200. */
export function catalogToppings(values: unknown): string[] {
  if (!typedToppings(values)) throw invalid();
  const toppings = values.map((value) => value.trim().toLowerCase().slice(0, 100));
  return [...new Set(toppings.filter((topping) => topping !== ''))].slice(0, 200);
}

/** All that is on the pizzas of a menu, or can be, as toppings. */
export function syncCatalogToppings(items: CatalogItem[]): string[] {
  const found = items
    .filter(({ category }) => category === 'pizza')
    .flatMap((pizza) => [pizza.ingredients, pizza.available_toppings, pizza.removable_ingredients])
    .flatMap((entries) => entries ?? [])
    .filter((entry) => typeof entry === 'string')
    .map((entry) => entry.trim().toLowerCase());
  return catalogToppings([...new Set(found)].sort());
}

export const CATALOG_PHOTO_MAX_BYTES = 512_000;

const bytesIn = (base64: string) =>
  (base64.length / 4) * 3 - (base64.length - base64.replace(/=+$/, '').length);

/** A new photo as its command carries it: a JPEG small enough for the shop. */
export const validCatalogPhoto = exactObject({
  base64: also(
    jpegBase64(4 * Math.ceil(CATALOG_PHOTO_MAX_BYTES / 3)),
    (base64) => bytesIn(base64) <= CATALOG_PHOTO_MAX_BYTES,
  ),
});

export type CatalogPhoto = Checked<typeof validCatalogPhoto>;
