import { allCategories } from '../panel/panel';
import { available, type CatalogItem } from '../service/pricing';

/** The categories of a menu, each once, as they come. */
export function menuCategories(items: CatalogItem[]): string[] {
  const onSale = items.filter((item) => item.is_available !== false);
  return [allCategories, ...new Set(onSale.map(({ category }) => category))];
}

/** The text that shows a category: "altro" by itself is somebody's role in a shift, written otherwise. */
export const categoryText = (category: string) => (category === 'altro' ? 'altro (prodotti)' : category);

/** What of a menu can be ordered today, as far as the category and the search let it through. */
export function menuItems(
  items: CatalogItem[],
  category: string,
  search: string,
  today: Date,
): CatalogItem[] {
  const wanted = search.toLowerCase();
  return items
    .filter((item) => category === allCategories || item.category === category)
    .filter(({ name, description }) => `${name} ${description ?? ''}`.toLowerCase().includes(wanted))
    .filter((item) => available(item, today))
    .sort((a, b) => (a.sort_order ?? 0) - (b.sort_order ?? 0));
}
