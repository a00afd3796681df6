import { useStore } from '#/core/screen/store';
import type { Panel, PanelState } from '../panel/panel';
import {
  type CartLine,
  type CatalogItem,
  type PricedCart,
  priceCartFrom,
  priceLineFrom,
} from '../service/pricing';

type CartPrice = {
  /** Absent when a line can't be ordered any more, or the cart as a whole. */
  whole?: PricedCart;
  /** The places of the lines that can't be ordered any more. */
  failing: number[];
  /** What the lines that can be ordered come to. */
  totalMinor: number;
};

function attempt<T>(price: () => T): T | undefined {
  try {
    return price();
  } catch {
    return undefined;
  }
}

/** What a line comes to, or undefined when it can't be ordered as it is. */
export function linePrice(
  items: CatalogItem[],
  storeId: string,
  line: CartLine,
  today: Date,
): number | undefined {
  return attempt(() => priceLineFrom(items, storeId, line, today).totalMinor);
}

/** The cart at the prices of its store's live menu, or as confirmed; null while that menu isn't the one on screen. */
export function cartPrice({
  cart: { storeId, lines, pending },
  store,
  menu,
  today,
}: Pick<PanelState, 'cart' | 'store' | 'menu' | 'today'>): CartPrice | null {
  if (lines.length === 0 || storeId !== store || menu.storeId !== store || !menu.ready) return null;
  if (pending?.price) return { whole: pending.price, failing: [], totalMinor: pending.price.totalMinor };
  const whole = attempt(() => priceCartFrom(menu.items, storeId, lines, today));
  const prices = lines.map((line) => linePrice(menu.items, storeId, line, today));
  return {
    whole,
    failing: prices.flatMap((price, place) => (price === undefined ? [place] : [])),
    totalMinor: whole?.totalMinor ?? prices.reduce<number>((total, price = 0) => total + price, 0),
  };
}

/** Articles, not lines. */
export function articleCount(lines: CartLine[]): number {
  return lines.reduce((count, { quantity }) => count + quantity, 0);
}

/** The same, worked out again when the cart, the menu or the day changes. */
export function useCartPrice(panel: Panel): CartPrice | null {
  const cart = useStore(panel, (now) => now.cart);
  const store = useStore(panel, (now) => now.store);
  const menu = useStore(panel, (now) => now.menu);
  const today = useStore(panel, (now) => now.today);
  return cartPrice({ cart, store, menu, today });
}
