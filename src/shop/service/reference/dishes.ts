import type { CatalogItem } from '../pricing';

/** Name, price in euros, description, and what sets this dish apart from its section. */
export type Dish = [name: string, price: number, description?: string, own?: Partial<CatalogItem>];

export type Section = Partial<CatalogItem> & { category: string; dishes: Dish[] };

/** A store's menu as the catalogue holds it, each dish at the place in which it is written. */
export function menu(storeId: string, sections: Section[]): CatalogItem[] {
  const dishes = sections.flatMap(({ dishes, ...shared }) => dishes.map((dish) => ({ dish, shared })));
  return dishes.map(({ dish: [name, price, description = '', own], shared }, place) => {
    const id = storeId.slice(0, 20) + place.toString(16).padStart(4, '0');
    const ingredients = own?.ingredients ?? [];
    return {
      id,
      punto_vendita_id: storeId,
      name,
      description,
      base_price: price,
      image_url: `https://immagini.zefo.test/menu/${id}.jpg`,
      ingredients,
      available_toppings: [],
      removable_ingredients: ingredients,
      topping_price: 1.5,
      is_available: true,
      sort_order: place,
      ...shared,
      ...own,
    };
  });
}
