import { type PointsSettingsCommand, pointsCommand } from '#/merchant/editor/data/pointsSettings';
import type { Circuit } from '../../machine/call';
import { type Command, once } from '../../machine/commandArea';
import { need, needSound } from '../../machine/refusal';
import type { Person } from '../../town/people';
import { managedShop, type Shop } from '../shop/shops';
import { mayEdit } from './profile';

/** For how many points a store sells, and how many it takes back. */
export function pointsSettings({ person, body, circuit }: Command<{ storeId: string }>) {
  const shop = managedShop(person, body.storeId, circuit);
  return { ...view(person, shop, circuit), requestKey: crypto.randomUUID() };
}

export const savePointsSettings = once(({ person, body, circuit }: Command<PointsSettingsCommand>) => {
  const command = needSound(() => pointsCommand(body));
  const shop = managedShop(person, command.storeId, circuit);
  need(mayEdit(person, shop) && shop.merchantId === command.merchantId, 'SHOP_FORBIDDEN');
  const kept = versionOf(shop, circuit);
  need(kept.version === command.expectedVersion, 'POINTS_SETTINGS_CHANGED');
  kept.version += 1;
  shop.policy = {
    issuanceBps: command.issuanceRateBps,
    maximumSpendBps: command.maximumSpendBps,
    minimumSpendMinor: command.minimumSpendMinor,
  };
  return { ...view(person, shop, circuit), requestKey: command.requestKey };
}, 'REQUEST_CONFLICT');

function view(person: Person, shop: Shop, circuit: Circuit) {
  const { issuanceBps, maximumSpendBps, minimumSpendMinor } = shop.policy;
  return {
    actorId: person.userId,
    storeId: shop.id,
    merchantId: shop.merchantId,
    version: versionOf(shop, circuit).version,
    enabled: mayEdit(person, shop),
    values: { issuanceRateBps: issuanceBps, maximumSpendBps, minimumSpendMinor },
  };
}

function versionOf({ id }: Shop, circuit: Circuit) {
  return circuit.state(`points version ${id}`, () => ({ version: 1 }));
}
