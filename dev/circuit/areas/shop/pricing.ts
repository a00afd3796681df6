import { localDay, weekdayOf } from '#/core/formats/storeTime';
import type { CartLine, CatalogItem, OrderLine } from '#/shop/service/pricing';
import { need } from '../../machine/refusal';

// The app prices carts too, and compares. This is the service's own reckoning, on purpose.

export type Menu = { menu: CatalogItem[]; toppings: string[] };
export type PricedGoods = { lines: OrderLine[]; totalMinor: number; promotionPoints: number };

const most = 5_000_000;

export function priceGoods(menu: Menu, lines: unknown, now: number): PricedGoods {
  need(Array.isArray(lines) && lines.length > 0 && lines.length <= 50, 'INVALID_CART');
  const day = localDay(new Date(now));
  const priced = lines.map((line) => priceLine(menu, line, day));
  const totalMinor = priced.reduce((total, line) => total + line.totalMinor, 0);
  const promotionPoints = priced.reduce((total, line) => total + (line.promotionBonusPoints ?? 0), 0);
  need(totalMinor > 0 && totalMinor <= most && promotionPoints <= most, 'INVALID_CART');
  return { lines: priced, totalMinor, promotionPoints };
}

function priceLine({ menu, toppings }: Menu, line: CartLine, day: string): OrderLine {
  const item = menu.find(({ id }) => id === line?.itemId);
  need(item && (item.promotion || isOnSale(item, day)), 'PRODUCT_UNAVAILABLE');
  const { quantity, notes, added, removed, size } = line;
  need(Number.isInteger(quantity) && quantity >= 1 && quantity <= 50, 'INVALID_CART');
  need(typeof notes === 'string' && notes.length <= 500, 'INVALID_CART');

  if (item.promotion) {
    need(runsOn(item.promotion, menu, day), 'PROMOTION_UNAVAILABLE');
    need(size === null && added.length === 0 && removed.length === 0, 'INVALID_OPTIONS');
    const unitMinor = cents(item.base_price);
    const promotionBonusPoints = bonusFor(item.promotion.bonus, quantity);
    return { ...line, name: item.name, unitMinor, totalMinor: unitMinor * quantity, promotionBonusPoints };
  }
  const storeWide = item.global_toppings ?? toppings;
  const offered = storeWide.length > 0 ? storeWide : item.available_toppings;
  need(isChoiceOf(added, offered), 'INVALID_OPTIONS');
  need(isChoiceOf(removed, item.removable_ingredients ?? item.ingredients), 'INVALID_OPTIONS');
  const chosen = item.sizes?.find(({ label }) => label === size);
  need(item.sizes?.length ? chosen : size === null, 'INVALID_OPTIONS');
  const unitMinor = cents(chosen?.price ?? item.base_price) + added.length * cents(item.topping_price ?? 1.5);
  return { ...line, name: item.name, unitMinor, totalMinor: unitMinor * quantity };
}

function cents(euros: number): number {
  return Math.round(euros * 100);
}

function isChoiceOf(chosen: unknown, offered: string[]): boolean {
  return (
    Array.isArray(chosen) &&
    new Set(chosen).size === chosen.length &&
    chosen.every((name) => offered.includes(name))
  );
}

function isOnSale({ is_available, sold_out_date, promotion }: CatalogItem, day: string): boolean {
  return !promotion && is_available !== false && sold_out_date !== day;
}

function runsOn(
  { active, start, end, days, itemIds }: NonNullable<CatalogItem['promotion']>,
  menu: CatalogItem[],
  day: string,
): boolean {
  const isDue = active && (!start || start <= day) && (!end || end >= day);
  const parts = menu.filter(({ id }) => itemIds.includes(id));
  const isWhole = parts.length === itemIds.length && parts.every((item) => isOnSale(item, day));
  return isDue && isWhole && (days.length === 0 || days.includes(weekdayOf(day)));
}

/** The points are a decimal text: counted in ten-thousandths, halves round up. */
function bonusFor(bonus: string, quantity: number): number {
  const [units = '', decimals = ''] = bonus.split('.');
  const each = BigInt(units + decimals.padEnd(4, '0'));
  return Number((each * BigInt(quantity) + 5_000n) / 10_000n);
}
