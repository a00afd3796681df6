import { distinct } from '#/core/checks/check';
import { localDay, weekdayOf } from '#/core/formats/storeTime';
import { largestAmount } from './checkoutMoney';
import { referenceStores } from './reference/stores';
import { catalogSnapshot } from './referenceCatalogue';
import type { OrderStatus } from './shopOrder';

export type CatalogSize = { label: string; price: number };

export type CatalogPromotion = {
  /** "daily_special", "fixed_menu" or "combo": any other can't be ordered. */
  type: string;
  active: boolean;
  /** First and last day, both included; open where empty or absent. */
  start?: string;
  end?: string;
  /** Weekdays from Sunday, 0, to Saturday, 6; an empty list means every day. */
  days: number[];
  itemIds: string[];
  /** Points for each unit ordered, with up to four decimals. */
  bonus: string;
};

/** An item of a store's menu; its prices are euros. */
export type CatalogItem = {
  id: string;
  punto_vendita_id: string;
  name: string;
  description: string;
  category: string;
  base_price: number;
  image_url: string | null;
  /** A photo that the shop serves itself; it goes before `image_url`. */
  image_id?: string | null;
  ingredients: string[];
  available_toppings: string[];
  removable_ingredients?: string[] | null;
  /** The store's own list, as far as it fits this item. */
  global_toppings?: string[] | null;
  allergens?: string[];
  topping_price?: number | null;
  sizes?: CatalogSize[];
  is_available?: boolean;
  /** The business day on which it ran out. */
  sold_out_date?: string | null;
  is_vegetarian?: boolean;
  is_vegan?: boolean;
  sort_order?: number;
  promotion?: CatalogPromotion;
};

/** A line of the cart, as it is kept and sent. */
export type CartLine = {
  itemId: string;
  quantity: number;
  size: string | null;
  added: string[];
  removed: string[];
  notes: string;
};

export type OrderLine = CartLine & {
  name: string;
  unitMinor: number;
  totalMinor: number;
  /** For the whole line; only a promotion has them. */
  promotionBonusPoints?: number;
};

export type PricedCart = { lines: OrderLine[]; totalMinor: number; promotionBonusPoints: number };

type Items = readonly CatalogItem[];

export const { stores, items } = catalogSnapshot;

export const statusLabel: Record<OrderStatus, string> = {
  received: 'Da accettare',
  accepted: 'Accettato',
  preparing: 'In preparazione',
  ready: 'Pronto al ritiro',
  completed: 'Ritirato',
  cancelled: 'Annullato',
};

const defaultToppingPrice = 1.5;

/** A price in euros as whole cents, halves rounded up. */
export function cents(euros: number): number {
  const minor = Number.isFinite(euros) ? Math.round(euros * 100) : Number.NaN;
  if (minor >= 0 && minor <= largestAmount) return minor;
  throw new Error('INVALID_PRICE');
}

/** Whether an item can be ordered now. */
export function available(item: CatalogItem, now: Date = new Date()): boolean {
  const { is_available, sold_out_date, promotion } = item;
  if (is_available === false) return false;
  if (sold_out_date && sold_out_date === localDay(now)) return false;
  return !promotion || runs(promotion, localDay(now));
}

function runs({ active, start, end, days }: CatalogPromotion, day: string): boolean {
  if (active !== true || !Array.isArray(days)) return false;
  if ((start && start > day) || (end && end < day)) return false;
  return days.length === 0 || days.includes(weekdayOf(day));
}

// Nothing checks these lists of a live menu when it arrives: one bad item must not close it.
const listed = <T>(value: T[] | null | undefined): T[] => (Array.isArray(value) ? value : []);
const names = (value: string[] | null | undefined): string[] =>
  [...new Set(listed(value))].filter((name) => typeof name === 'string' && name.trim() !== '');

/** The extra toppings that an item offers. */
export function toppings(item: CatalogItem): string[] {
  if (item.promotion) return [];
  const storeWide = listed(item.global_toppings ?? referenceToppings(item.punto_vendita_id));
  return names(storeWide.length > 0 ? storeWide : item.available_toppings);
}

function referenceToppings(storeId: string): string[] | undefined {
  return referenceStores.find(({ id }) => id === storeId)?.settings.global_toppings;
}

/** The ingredients that a customer may ask to leave out. */
export function removableIngredients(item: CatalogItem): string[] {
  return names(item.removable_ingredients ?? item.ingredients);
}

/** What was chosen with an item that can still be ordered, though not with that any more. */
export function offMenu({ added, removed }: CartLine, item?: CatalogItem): string[] {
  if (!item || !available(item)) return [];
  return [
    ...added.filter((name) => !toppings(item).includes(name)),
    ...removed.filter((name) => !removableIngredients(item).includes(name)),
  ];
}

export function priceLineFrom(
  items: Items,
  storeId: string,
  line: CartLine,
  now: Date = new Date(),
): OrderLine {
  const item = items.find(({ id, punto_vendita_id }) => id === line.itemId && punto_vendita_id === storeId);
  if (!item || (!item.promotion && !available(item, now))) throw new Error('PRODUCT_UNAVAILABLE');
  const { quantity, notes } = line;
  const isCountable = Number.isInteger(quantity) && quantity >= 1 && quantity <= 50;
  if (!isCountable || typeof notes !== 'string' || notes.length > 500) throw new Error('INVALID_CART');

  if (item.promotion) {
    const bonus = promotionBonus(item.promotion, items, storeId, line, now);
    const unitMinor = cents(item.base_price);
    if (unitMinor === 0) throw new Error('PROMOTION_UNAVAILABLE');
    return { ...priced(line, item, unitMinor), promotionBonusPoints: bonus };
  }
  return priced(line, item, unitPrice(item, line));
}

function priced(line: CartLine, { name }: CatalogItem, unitMinor: number): OrderLine {
  return { ...line, name, unitMinor, totalMinor: unitMinor * line.quantity };
}

function unitPrice(item: CatalogItem, { added, removed, size }: CartLine): number {
  checkChoice(added, toppings(item));
  checkChoice(removed, removableIngredients(item));
  const sizes = listed(item.sizes);
  const chosen = sizes.find(({ label }) => label === size);
  if (sizes.length > 0 ? !chosen : size !== null) throw new Error('INVALID_OPTIONS');
  const unitMinor = cents(chosen ? chosen.price : item.base_price);
  const toppingMinor = cents(item.topping_price ?? defaultToppingPrice);
  return unitMinor + added.length * toppingMinor;
}

function checkChoice(chosen: string[], offered: string[]): void {
  const isOffered =
    Array.isArray(chosen) &&
    chosen.length <= 200 &&
    distinct(chosen) &&
    chosen.every((name) => offered.includes(name));
  if (!isOffered) throw new Error('INVALID_OPTIONS');
}

const promotionTypes = ['daily_special', 'fixed_menu', 'combo'];

/** The points of a whole promotion line, once the promotion and everything in it proves to be on offer. */
function promotionBonus(
  promotion: CatalogPromotion,
  items: Items,
  storeId: string,
  { quantity, size, added, removed }: CartLine,
  now: Date,
): number {
  const isOnOffer = (itemId: string) =>
    items.some(
      (item) =>
        item.id === itemId && !item.promotion && item.punto_vendita_id === storeId && available(item, now),
    );
  const { type, days, itemIds, bonus } = promotion;
  const isOrderable =
    promotionTypes.includes(type) &&
    runs(promotion, localDay(now)) &&
    days.every((day) => Number.isInteger(day) && day >= 0 && day <= 6) &&
    listed(itemIds).length > 0 &&
    itemIds.every(isOnOffer);
  if (!isOrderable) throw new Error('PROMOTION_UNAVAILABLE');

  if (size !== null || !isEmptyList(added) || !isEmptyList(removed)) throw new Error('INVALID_OPTIONS');

  const points = bonusPoints(bonus, quantity);
  if (points === null || points > largestAmount) throw new Error('PROMOTION_UNAVAILABLE');
  return points;
}

const isEmptyList = (value: unknown) => Array.isArray(value) && value.length === 0;

/** Counted in ten-thousandths, so that a half is a half. */
function bonusPoints(bonus: string, quantity: number): number | null {
  const [, units, decimals = ''] = /^(\d+)(?:\.(\d{1,4}))?$/.exec(bonus) ?? [];
  if (typeof bonus !== 'string' || units === undefined) return null;
  const each = Number(units) * 10_000 + Number(decimals.padEnd(4, '0'));
  return Math.floor((each * quantity + 5_000) / 10_000);
}

export function priceCartFrom(
  items: Items,
  storeId: string,
  lines: CartLine[],
  now: Date = new Date(),
): PricedCart {
  const isStore = Boolean(storeId) && items.some((item) => item.punto_vendita_id === storeId);
  if (!isStore || !Array.isArray(lines) || lines.length < 1 || lines.length > 50) {
    throw new Error('INVALID_CART');
  }
  const pricedLines = lines.map((line) => {
    if (typeof line !== 'object' || line === null) throw new Error('INVALID_CART');
    return priceLineFrom(items, storeId, line, now);
  });
  const totalMinor = pricedLines.reduce((total, line) => total + line.totalMinor, 0);
  const promotionBonusPoints = pricedLines.reduce(
    (total, line) => total + (line.promotionBonusPoints ?? 0),
    0,
  );
  if (totalMinor < 1 || totalMinor > largestAmount || promotionBonusPoints > largestAmount) {
    throw new Error('INVALID_CART');
  }
  return { lines: pricedLines, totalMinor, promotionBonusPoints };
}

/** A cart at the prices of the built-in catalogue. */
export function priceCart(storeId: string, lines: CartLine[], now: Date = new Date()): PricedCart {
  return priceCartFrom(items, storeId, lines, now);
}
