import { shopCategories } from '#/shop/directory/search';

const icons: Record<(typeof shopCategories)[number][0], string> = {
  pizzeria: 'Pizza',
  ristorante: 'UtensilsCrossed',
  gelateria: 'IceCream',
  bar: 'Coffee',
  pasticceria: 'Cake',
};

/** What the stores can be narrowed down to from here. */
export const homeCategories = shopCategories.map(([key, label]) => ({ key, label, icon: icons[key] }));

/** Which card of a row stands at its beginning. */
export function slideIndex(offset: number, step: number, count: number): number {
  if (!(step > 0 && count > 0)) return 0;
  return Math.min(Math.max(Math.round(offset / step), 0), count - 1);
}

export const slideGap = 8;

/** The cards of a carousel so many points wide: a piece of the next one shows what more there is. */
export function slideSizes(frame: number) {
  const width = Math.round(frame * 0.78);
  const picture = Math.max(0, Math.round((width - 16) / 1.7));
  return { width, picture, step: width + slideGap, after: Math.max(0, Math.round(frame * 0.22) - slideGap) };
}
