import type { StoreImageKind } from '#/merchant/workspace/settings/storeImages';
import type { Command } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { coverOf, logoOf, managedShop, ownsShop } from '../shop/shops';
import { needPhoto } from '../shop/stories';

/** The pictures by which customers know a store. */
export function storeImages({ person, body, circuit }: Command<{ storeId: string }>) {
  const shop = managedShop(person, body.storeId, circuit);
  return {
    storeId: shop.id,
    logoUrl: logoOf(shop),
    coverUrl: coverOf(shop),
    canEdit: ownsShop(person, shop),
    enabled: true,
  };
}

type Choice = { storeId: string; kind: StoreImageKind };

export function saveStoreImage({ person, body, circuit }: Command<Choice & { photo: { base64: string } }>) {
  const { shop, kind } = ownPicture({ person, body, circuit });
  needPhoto(body.photo?.base64, 'INVALID_STORE_IMAGE_PHOTO');
  const revision = (shop.pictures[kind]?.revision ?? 0) + 1;
  shop.pictures[kind] = { revision, base64: body.photo.base64 };
  return { storeId: shop.id, kind, url: kind === 'logo' ? logoOf(shop) : coverOf(shop) };
}

export function removeStoreImage(command: Command<Choice>) {
  const { shop, kind } = ownPicture(command);
  const revision = (shop.pictures[kind]?.revision ?? 0) + 1;
  shop.pictures[kind] = { revision, base64: null };
  return { storeId: shop.id, kind, removed: true };
}

function ownPicture({ person, body, circuit }: Command<Choice>) {
  const shop = managedShop(person, body.storeId, circuit);
  need(ownsShop(person, shop), 'SHOP_FORBIDDEN');
  need(body.kind === 'logo' || body.kind === 'cover', 'INVALID_STORE_IMAGE');
  return { shop, kind: body.kind };
}
