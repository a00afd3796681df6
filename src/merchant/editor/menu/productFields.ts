import type { CatalogItem } from '#/shop/service/pricing';
import type { CatalogProduct } from './catalogue';

const usualToppingPrice = 1.5;

export const minorOf = (euros: number) => Math.round(euros * 100);

/** What the form begins with: a product of the menu, or a new one. */
export function productFields(item?: CatalogItem): CatalogProduct {
  return {
    name: item?.name ?? '',
    description: item?.description ?? '',
    category: item?.category ?? 'pizza',
    basePriceMinor: minorOf(item?.base_price ?? 0),
    // A stored photo goes before an address, which only older products have.
    imageUrl: item?.image_id ? null : (item?.image_url ?? null),
    ingredients: item?.ingredients ?? [],
    availableToppings: item?.available_toppings ?? [],
    removableIngredients: item?.removable_ingredients ?? [],
    allergens: item?.allergens ?? [],
    toppingPriceMinor: minorOf(item?.topping_price ?? usualToppingPrice),
    sizes: (item?.sizes ?? []).map(({ label, price }) => ({ label, priceMinor: minorOf(price) })),
    isAvailable: item?.is_available !== false,
    soldOutDate: item?.sold_out_date ?? null,
    isVegetarian: item?.is_vegetarian === true,
    isVegan: item?.is_vegan === true,
    sortOrder: item?.sort_order ?? 0,
  };
}
