import type { Command } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { managedShops } from '../shop/shops';

/** Where a store is, for whoever runs it; the app asks by either of its ids. */
export function profile({ person, body, circuit }: Command<{ storeId: string }>) {
  const shop = managedShops(person, circuit).find(({ id, merchantId }) =>
    [id, merchantId].includes(body.storeId),
  );
  need(shop, 'SHOP_FORBIDDEN');
  return { storeId: shop.id, latitude: shop.latitude, longitude: shop.longitude };
}
