import { localDay } from '#/core/formats/storeTime';
import type { CatalogItem, CatalogPromotion } from '#/shop/service/pricing';
import { catalogSnapshot } from '#/shop/service/referenceCatalogue';
import { circuitOrigin } from '../../machine/wire';
import { allergensIn } from './allergens';
import { photoName, photoOf } from './photos';

const pizzaExtras = (
  'doppia mozzarella, bufala, basilico, acciughe, capperi, olive nere, funghi, carciofi, cipolla rossa, ' +
  'salsiccia, prosciutto cotto, prosciutto crudo, rucola, scaglie di grana, olio piccante'
).split(', ');

/** A menu as it is served today: the reference one with photos, offers, and whatever ran out. */
export function liveMenu(storeId: string, now: number): CatalogItem[] {
  const menu = catalogSnapshot.items
    .filter((item) => item.punto_vendita_id === storeId)
    .map((item) => ({ ...item, ...photoFields(item), allergens: allergensIn(item) }));
  const named = (name: string) => menu.filter((item) => item.name === name);
  if (named('Margherita').length === 0) return menu;

  for (const pizza of menu.filter(({ category }) => category === 'pizza')) {
    pizza.available_toppings = pizzaExtras;
    pizza.global_toppings = pizzaExtras;
  }
  for (const item of named('Babà al rum')) item.sold_out_date = localDay(new Date(now));
  const offers: Offer[] = [
    ['daily_special', 'Margherita del giorno', 7.5, ['Margherita'], '12', []],
    ['fixed_menu', 'Menù completo', 16.5, ['Napoli', 'Cola', 'Tiramisù'], '40', []],
    ['combo', 'Due pizze, due birre', 29, ['Diavola', 'Birra chiara belga 33 cl'], '75', [0, 5, 6]],
  ];
  return [...offers.map((offer, place) => promotion(offer, place, menu)), ...menu];
}

/** Gelato comes with picture addresses, as older stores have them; all others with photos of the service. */
function photoFields({ name, category }: CatalogItem): Pick<CatalogItem, 'image_id' | 'image_url'> {
  const image_id = photoOf(name);
  if (!image_id || category !== 'gelato') return { image_id, image_url: null };
  return { image_id: null, image_url: `${circuitOrigin}/pictures/dishes/${photoName(name)}.jpg` };
}

type Offer = [type: string, name: string, price: number, parts: string[], bonus: string, days: number[]];

function promotion([type, name, price, parts, bonus, days]: Offer, place: number, menu: CatalogItem[]) {
  const items = menu.filter((item) => parts.includes(item.name));
  const [first] = items as [CatalogItem];
  const details: CatalogPromotion = { type, active: true, days, itemIds: items.map(({ id }) => id), bonus };
  return {
    ...first,
    id: first.id.slice(0, 20) + (0xff00 + place).toString(16),
    name,
    description: `${items.map((item) => item.name).join(' + ')} · con ${bonus} Nubix in regalo.`,
    category: 'promozione',
    base_price: price,
    global_toppings: undefined,
    sizes: undefined,
    sort_order: place - 10,
    promotion: details,
  };
}
