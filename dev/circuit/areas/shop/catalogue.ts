import { addDay, localDay } from '#/core/formats/storeTime';
import {
  type CatalogChange,
  type CatalogCommand,
  validateCatalogPending,
} from '#/merchant/editor/menu/catalogCommand';
import {
  type CatalogPhoto,
  type CatalogProduct,
  catalogBulkPrice,
  catalogToppings,
  syncCatalogToppings,
} from '#/merchant/editor/menu/catalogue';
import type { QuickPatch } from '#/merchant/editor/menu/managedCatalog';
import type { CatalogItem } from '#/shop/service/pricing';
import type { Circuit } from '../../machine/call';
import { type Command, once } from '../../machine/commandArea';
import { need, needSound } from '../../machine/refusal';
import { isAdministrator, type Person } from '../../town/people';
import { unitsSold } from '../store/analytics';
import { ordersOf } from './orders';
import { photoById } from './photos';
import { type Shop, shopOf } from './shops';
import { mayManage } from './staffPermissions';

const salesDays = 30;

/** A store's menu; who may change it sees more of it. */
export function catalog({ person, body, circuit }: Command<{ storeId: string }>) {
  const shop = shopOf(circuit, body.storeId);
  const mayEdit = mayEditMenu(person, shop, circuit);
  return mayEdit ? managedCatalog(shop, circuit) : { items: shop.menu };
}

function mayEditMenu(person: Person, { merchantId }: Shop, circuit: Circuit): boolean {
  return isAdministrator(person) || mayManage(person, 'canManageMenu', merchantId, circuit);
}

function managedCatalog(shop: Shop, circuit: Circuit) {
  const now = new Date(circuit.now());
  const from = addDay(localDay(now), 1 - salesDays);
  return {
    native: true,
    managed: true,
    revision: stateOf(shop, circuit).revision,
    managementEnabled: true,
    imagesEnabled: true,
    toppingsEnabled: true,
    globalToppings: topped(shop)[0]?.global_toppings ?? shop.toppings,
    sales: {
      state: 'ready',
      asOf: now.toISOString(),
      from: new Date(`${from}T00:00:00Z`).toISOString(),
      source: 'native_orders',
      byItem: unitsSold(shop, from, circuit),
    },
    items: shop.menu.map((item) => ({ ...item })),
  };
}

function stateOf({ id }: Shop, circuit: Circuit): { revision: number } {
  return circuit.state(`catalogue ${id}`, () => ({ revision: 1 }));
}

function editedShop({ person, body, circuit }: Command<{ storeId: string; expectedRevision: number }>): Shop {
  const shop = shopOf(circuit, body.storeId);
  need(mayEditMenu(person, shop, circuit), 'SHOP_FORBIDDEN');
  need(body.expectedRevision === stateOf(shop, circuit).revision, 'CATALOG_CHANGED');
  return shop;
}

type Update = { storeId: string; itemId: string; expectedRevision: number; patch: QuickPatch };

/** Changes one thing about a product at once. */
export function updateCatalog(command: Command<Update>) {
  const { body, circuit } = command;
  const shop = editedShop(command);
  const item = productOf(shop, body.itemId);
  const { patch } = body;
  if ('isAvailable' in patch) item.is_available = patch.isAvailable;
  else if ('basePriceMinor' in patch) item.base_price = patch.basePriceMinor / 100;
  else item.sold_out_date = patch.soldOutDate;
  stateOf(shop, circuit).revision += 1;
  return managedCatalog(shop, circuit);
}

/** Carries out a whole change of the menu. */
export const manageCatalog = once((command: Command<CatalogCommand>) => {
  const { body, circuit } = command;
  const shop = editedShop(command);
  const change = needSound(() => validateCatalogPending(body, shop.id), 'INVALID_CATALOG');
  const archived = changeMenu(shop, change, circuit);
  const { revision } = Object.assign(stateOf(shop, circuit), { revision: body.expectedRevision + 1 });
  return { ...managedCatalog(shop, circuit), command: { revision, ...(archived && { archived }) } };
}, 'REQUEST_CONFLICT');

/** True when a product was put aside that should go: past orders name it. */
function changeMenu(shop: Shop, change: CatalogChange, circuit: Circuit): boolean {
  switch (change.operation) {
    case 'create': {
      const id = crypto.randomUUID();
      const first: CatalogItem = { ...itemFrom(change.product), id, punto_vendita_id: shop.id };
      if (change.product.category === 'pizza') first.global_toppings = topped(shop)[0]?.global_toppings;
      first.image_id = change.photo ? keepPhoto(change.photo, circuit) : null;
      shop.menu.push(first);
      return false;
    }
    case 'update': {
      const item = productOf(shop, change.itemId);
      const { photo, product } = change;
      Object.assign(item, itemFrom(product));
      if (photo) item.image_id = keepPhoto(photo, circuit);
      else if (photo === null || product.imageUrl) item.image_id = null;
      return false;
    }
    case 'remove':
      return removeProduct(shop, productOf(shop, change.itemId), circuit);
    case 'reorder':
      reorder(shop, change.itemIds);
      return false;
    case 'prices': {
      const products = change.itemIds.map((id) => productOf(shop, id));
      const changed = (euros: number) => catalogBulkPrice(Math.round(euros * 100), change.percent) / 100;
      const prices = needSound(() => products.map(({ base_price }) => changed(base_price)));
      products.forEach((product, place) => {
        product.base_price = prices[place] as number;
        product.sizes = product.sizes?.map(({ label, price }) => ({ label, price: changed(price) }));
      });
      return false;
    }
    case 'toppings':
      setToppings(shop, catalogToppings(change.globalToppings));
      return false;
    case 'syncToppings':
      setToppings(shop, syncCatalogToppings(shop.menu));
      return false;
  }
}

function productOf({ menu }: Shop, id: string): CatalogItem {
  const item = menu.find((candidate) => candidate.id === id && !candidate.promotion);
  need(item, 'CATALOG_ITEM_NOT_FOUND');
  return item;
}

function itemFrom(product: CatalogProduct): Omit<CatalogItem, 'id' | 'punto_vendita_id'> {
  return {
    name: product.name,
    description: product.description,
    category: product.category,
    base_price: product.basePriceMinor / 100,
    image_url: product.imageUrl,
    ingredients: product.ingredients,
    available_toppings: product.availableToppings,
    removable_ingredients: product.removableIngredients,
    allergens: product.allergens,
    topping_price: product.toppingPriceMinor / 100,
    sizes: product.sizes.map(({ label, priceMinor }) => ({ label, price: priceMinor / 100 })),
    is_available: product.isAvailable,
    sold_out_date: product.soldOutDate,
    is_vegetarian: product.isVegetarian,
    is_vegan: product.isVegan,
    sort_order: product.sortOrder,
  };
}

function removeProduct(shop: Shop, item: CatalogItem, circuit: Circuit): boolean {
  const isInOrders = ordersOf(circuit).some(({ lines }) => lines.some(({ itemId }) => itemId === item.id));
  if (isInOrders) item.is_available = false;
  else shop.menu.splice(shop.menu.indexOf(item), 1);
  return isInOrders;
}

/** The products named take each other's places; all others keep theirs. */
function reorder(shop: Shop, ids: string[]): void {
  const named = ids.map((id) => productOf(shop, id));
  const waiting = [...named];
  const products = shop.menu
    .filter(({ promotion }) => !promotion)
    .sort((a, b) => (a.sort_order ?? 0) - (b.sort_order ?? 0) || a.name.localeCompare(b.name));
  products.forEach((product, place) => {
    const next = named.includes(product) ? waiting.shift() : product;
    if (next) next.sort_order = place;
  });
}

/** What takes the store's own toppings: its pizzas, or in a store without any all it sells. */
function topped({ menu }: Shop): CatalogItem[] {
  const products = menu.filter(({ promotion }) => !promotion);
  const pizzas = products.filter(({ category }) => category === 'pizza');
  return pizzas.length > 0 ? pizzas : products;
}

function setToppings(shop: Shop, toppings: string[]): void {
  for (const item of topped(shop)) item.global_toppings = toppings;
}

function ownPhotos(circuit: Circuit): Map<string, string> {
  return circuit.state('catalogue photos', () => new Map<string, string>());
}

function keepPhoto({ base64 }: CatalogPhoto, circuit: Circuit): string {
  const id = crypto.randomUUID();
  ownPhotos(circuit).set(id, base64);
  return id;
}

type Photo = { storeId: string; itemId: string; imageId: string; variant: string };

export function catalogImage({ body, circuit }: Command<Photo>) {
  const { storeId, itemId, imageId, variant } = body;
  const item = shopOf(circuit, storeId).menu.find(({ id }) => id === itemId);
  need(item?.image_id === imageId, 'IMAGE_NOT_FOUND');
  const drawn = photoById(imageId);
  const base64 = ownPhotos(circuit).get(imageId) ?? (drawn && Buffer.from(drawn).toString('base64'));
  need(base64, 'IMAGE_NOT_FOUND');
  return { storeId, itemId, imageId, variant, mimeType: 'image/jpeg', base64 };
}
