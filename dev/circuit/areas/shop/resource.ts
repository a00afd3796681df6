import { type Call, type Circuit, type Reply, type Resource, refuse } from '../../machine/call';
import { mistaken, nextKey } from '../../machine/commands';
import type { Person } from '../../town/people';
import { findCustomers } from './customers';
import { daySummary } from './daySummary';
import { dispatch, quoteDelivery, ride, serveUnmanned } from './deliveries';
import { preparationEstimate } from './estimate';
import { follow, followsOf } from './follows';
import { orderDays, slotsOn } from './hours';
import { cancelOnline, refreshOnline, startOnline } from './online';
import { isPaid, type Order, orderView } from './order';
import { bookedAt, orderFor, ordersOf, transition } from './orders';
import { photoById } from './photos';
import { placeOrder, quote } from './placing';
import { need, Refusal } from './refusal';
import { reviewAvailability, submitReview } from './reviews';
import { directoryEntry, managedShops, shopOf, shopsOf } from './shops';
import { myQuickTools, setStaffQuickTool, staffQuickTools } from './staffTools';
import { confirmCollection, prepareCollection } from './till';

// biome-ignore lint/suspicious/noExplicitAny: each action reads what its own client sends
type Action = (person: Person, body: any, circuit: Circuit) => unknown;

/** The circuit's shop: its stores and menus, the members' orders and the stores' desks. */
export const shop: Resource = {
  paths: ['/api/mobile/v1/shop'],
  answer(call: Call, circuit: Circuit): Reply | null {
    const { person, body } = call;
    const action = Object.hasOwn(actions, body.action) ? actions[body.action] : undefined;
    if (!person || !action) return null;
    const refusal = mistaken(call);
    if (refusal) return refusal;
    if (!call.headers['x-zefo-actor'] && !anonymous.includes(body.action))
      return refuse(403, 'SHOP_FORBIDDEN');
    serveUnmanned(circuit);
    ride(circuit);
    try {
      return { body: action(person, body, circuit) };
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      return refuse(error.message.endsWith('FORBIDDEN') ? 403 : 409, error.message);
    }
  },
};

/** What can be read before the app knows the actor. */
const anonymous = ['context', 'catalog'];

const replyWith = (order: Order, circuit: Circuit) => ({ order: orderView(order, circuit) });

const actions: Record<string, Action> = {
  context,
  catalog: (_person, { storeId }, circuit) => ({ items: shopOf(circuit, storeId).menu }),
  catalogImage,
  follows: (person, _body, circuit) => followsOf(person, circuit),
  setFollow: (person, { storeId, follow: wanted }, circuit) => follow(person, storeId, wanted, circuit),

  quote,
  slots,
  deliveryQuote: quoteDelivery,
  preparationEstimate,
  create: (person, body, circuit) => replyWith(placeOrder(person, body, circuit), circuit),
  customers: findCustomers,
  phoneOrder: (person, body, circuit) => replyWith(placeOrder(person, body, circuit), circuit),

  orders,
  transition: (person, { orderId, status }, circuit) =>
    replyWith(transition(person, orderId, status, circuit), circuit),
  startOnline: (person, { orderId }, circuit) => startOnline(person, orderId, circuit),
  refreshOnline: (person, { orderId }, circuit) => refreshOnline(person, orderId, circuit),
  cancelOnline: (person, { orderId }, circuit) => cancelOnline(person, orderId, circuit),
  prepareCash: (person, body, circuit) => prepareCollection(person, body, 'cash', circuit),
  preparePos: (person, body, circuit) => prepareCollection(person, body, 'pos', circuit),
  confirmCash: (person, body, circuit) => confirmCollection(person, body, 'cash', circuit),
  confirmPos: (person, body, circuit) => confirmCollection(person, body, 'pos', circuit),
  dispatchDelivery: (person, { orderId }, circuit) => replyWith(dispatch(person, orderId, circuit), circuit),
  sendReceiptEmail,
  reviewAvailability,
  submitNativeReview: submitReview,

  orderSummary: (person, { storeId }, circuit) => daySummary(person, storeId, circuit),
  pvNotificationSettings,
  myQuickTools: (person, _body, circuit) => myQuickTools(person, circuit),
  staffQuickTools: (person, { merchantId }, circuit) => staffQuickTools(person, merchantId, circuit),
  setStaffQuickTool,
};

/** Who acts, and what the stores offer them. */
function context(person: Person, _body: unknown, circuit: Circuit) {
  const shops = shopsOf(circuit);
  const managed = managedShops(person, circuit);
  const owned = person.roles.flatMap((role) => (role.kind === 'owner' ? role.stores : []));
  const managedStores = managed.map(({ id }) => id);
  return {
    actorId: person.userId,
    requestKey: nextKey(circuit, `shop ${person.userId}`),
    stores: shops.map(directoryEntry),
    enabledStores: shops.filter(({ enabled }) => enabled).map(({ id }) => id),
    onlineStores: shops.filter(({ online }) => online).map(({ id }) => id),
    managedStores,
    managedStoreLinks: managed.map(({ id, merchantId }) => ({ storeId: id, merchantId })),
    catalogStores: managedStores,
    staffPermissionStores: managed.filter(({ merchantId }) => owned.includes(merchantId)).map(({ id }) => id),
    capabilityStoreLinks: managed.map(({ id, merchantId, name }) => ({
      storeId: id,
      merchantId,
      name,
      canManageCatalog: true,
      canManageStaffPermissions: owned.includes(merchantId),
    })),
    posCollectionEnabled: true,
    deliveryPosCollectionEnabled: true,
    orderPhoneEnabled: true,
  };
}

type Photo = { storeId: string; itemId: string; imageId: string; variant: string };

function catalogImage(_person: Person, { storeId, itemId, imageId, variant }: Photo, circuit: Circuit) {
  const item = shopOf(circuit, storeId).menu.find(({ id }) => id === itemId);
  const photo = item?.image_id === imageId ? photoById(imageId) : null;
  need(photo, 'IMAGE_NOT_FOUND');
  const base64 = Buffer.from(photo).toString('base64');
  return { storeId, itemId, imageId, variant, mimeType: 'image/jpeg', base64 };
}

function slots(_person: Person, { storeId, day }: { storeId: string; day?: string }, circuit: Circuit) {
  const asked = shopOf(circuit, storeId);
  const days = orderDays(circuit.now());
  const chosen = day ?? (days[0] as string);
  const offered = slotsOn(asked, chosen, circuit.now(), bookedAt(asked, circuit));
  return { enabled: asked.slots !== null, days, day: chosen, slots: offered };
}

/** A store's queue for whoever runs it; without a store, the member's own orders. */
function orders(person: Person, { storeId }: { storeId?: string }, circuit: Circuit) {
  const runsStore = managedShops(person, circuit).some(({ id }) => id === storeId);
  need(storeId === undefined || runsStore, 'SHOP_FORBIDDEN');
  const asked = ordersOf(circuit).filter((order) =>
    storeId ? order.storeId === storeId : order.memberId === person.memberId,
  );
  return { orders: asked.map((order) => orderView(order, circuit)) };
}

/** The first request puts the receipt in line; asked again, it has been sent. */
function sendReceiptEmail(person: Person, { orderId }: { orderId: string }, circuit: Circuit) {
  const { order } = orderFor(person, orderId, circuit);
  if (!isPaid(order)) return { state: 'unpaid' };
  order.receiptEmail = order.receiptEmail ? 'accepted' : 'queued';
  return { state: order.receiptEmail };
}

function pvNotificationSettings(person: Person, { storeId }: { storeId: string }, circuit: Circuit) {
  const asked = managedShops(person, circuit).find(({ id }) => id === storeId);
  need(asked, 'SHOP_FORBIDDEN');
  const canEdit = person.roles.some(
    (role) => role.kind === 'owner' && role.stores.includes(asked.merchantId),
  );
  const settings = circuit.state(`store alerts ${storeId}`, () => ({
    version: 1,
    enabled: true,
    preferences: {
      soundEnabled: true,
      vibrationEnabled: true,
      quietHoursEnabled: false,
      quietHoursStart: '23:30',
      quietHoursEnd: '07:00',
      mutedTypes: [] as string[],
      timezone: 'Europe/Brussels',
    },
  }));
  return { ...settings, canEdit };
}
