import type { PvApplicationForm } from '#/merchant/application/applicationForm';
import type { Circuit } from '../../machine/call';
import type { Person } from '../../town/people';
import { ordersOf } from '../shop/orders';
import { shopsOf } from '../shop/shops';
import { emptyStock } from '../shop/stock';
import { settingsOf } from './profile';
import { emptyRoom } from './room';

/** The middle of the town: the owner moves the store's pin to its door. */
export const middle = { latitude: 50.6412, longitude: 5.5718 };

/** A store that begins with nothing but what its owner applied with. Gives the merchant's id. */
export function openStore(form: PvApplicationForm, owner: Person, circuit: Circuit): string {
  const { store_name: name, category, city, phone, postal_code: postalCode, address: street } = form;
  const id = crypto.randomUUID();
  const shop = {
    id: id.replaceAll('-', '').slice(0, 24),
    merchantId: id,
    name,
    category,
    city,
    street,
    ...middle,
    hours: null,
    specialHours: [],
    slots: null,
    preorders: false,
    delivery: null,
    enabled: true,
    online: false,
    ordersPausedUntil: null,
    deliveryPausedUntil: null,
    policy: { issuanceBps: 2_000, minimumSpendMinor: 1_000, maximumSpendBps: 5_000 },
    campaign: null,
    menu: [],
    toppings: [],
    // Nobody has drawn its front.
    pictures: { cover: { revision: 0, base64: null } },
  };
  // The orders that the circuit begins with are thought up for every store that is there.
  ordersOf(circuit);
  emptyStock(shop, circuit);
  emptyRoom(shop, circuit);
  const settings = settingsOf(shop, circuit);
  settings.email = form.email;
  if (form.accepts_delivery) Object.assign(shop, { delivery: settings.delivery });

  // The stores that people run stand first among the shops.
  shopsOf(circuit).splice(circuit.stores.length, 0, shop);
  circuit.stores.push({
    id,
    name,
    kind: category === 'gelateria' ? 'gelateria' : 'pizzeria',
    description: '',
    phone,
    street,
    postalCode,
    city,
    ...middle,
    hours: Array(7).fill([]),
    delivers: form.accepts_delivery,
  });
  const owned = owner.roles.find((role) => role.kind === 'owner');
  if (owned) owned.stores.push(id);
  else owner.roles.push({ kind: 'owner', stores: [id] });
  return id;
}
