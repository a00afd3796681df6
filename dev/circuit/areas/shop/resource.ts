import { type Command, commandArea } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { isAdministrator } from '../../town/people';
import { suggestAddress } from '../store/addressSearch';
import { pvNotificationSettings, savePvNotificationSettings } from '../store/alerts';
import { pvAnalytics } from '../store/analytics';
import { removeStoreImage, saveStoreImage, storeImages } from '../store/images';
import {
  campaignCreate,
  campaignDelete,
  campaignDuplicate,
  campaignStatus,
  campaigns,
} from '../store/marketing';
import { middle } from '../store/newStore';
import { pointsSettings, savePointsSettings } from '../store/pointsSettings';
import { profile, setPause, updateProfile } from '../store/profile';
import {
  closeTableSession,
  createReservation,
  openTableSession,
  reservationStatus,
  roomOverview,
} from '../store/room';
import { adComments, adInteraction, homeAds } from './ads';
import { catalog, catalogImage, manageCatalog, updateCatalog } from './catalogue';
import { findCustomers } from './customers';
import { daySummary } from './daySummary';
import { dispatch, quoteDelivery } from './deliveries';
import { preparationEstimate } from './estimate';
import { follow, followsOf } from './follows';
import { orderDays, slotsOn } from './hours';
import { cancelOnline, refreshOnline, startOnline } from './online';
import { isPaid, type Order, orderView } from './order';
import { bookedAt, orderFor, ordersOf, transition } from './orders';
import { placeOrder, quote } from './placing';
import { reviewAvailability, submitReview } from './reviews';
import { directoryEntry, managedShops, shopOf, shopsOf } from './shops';
import { capabilities, readStaffPermissions, saveStaffPermissions } from './staffPermissions';
import { myQuickTools, setStaffQuickTool, staffQuickTools } from './staffTools';
import {
  publishStory,
  reactToStory,
  storeStories,
  storyMedia,
  storyPeople,
  storyReactions,
  viewStory,
} from './stories';
import { confirmCollection, prepareCollection } from './till';

/** An action that answers with the order it was about. */
function onOrder(act: (command: Command) => Order) {
  return (command: Command) => ({ order: orderView(act(command), command.circuit) });
}

/** The circuit's shop: its stores and menus, the members' orders and the stores' desks. */
export const shop = commandArea(
  'shop',
  {
    context,
    catalog,
    updateCatalog,
    manageCatalog,
    catalogImage,
    follows: followsOf,
    setFollow: follow,

    quote,
    slots,
    deliveryQuote: quoteDelivery,
    preparationEstimate,
    create: onOrder(placeOrder),
    customers: findCustomers,
    phoneOrder: onOrder(placeOrder),

    orders,
    transition: onOrder(({ person, body, circuit }) =>
      transition(person, body.orderId, body.status, circuit),
    ),
    startOnline: ({ person, body, circuit }) => startOnline(person, body.orderId, circuit),
    refreshOnline: ({ person, body, circuit }) => refreshOnline(person, body.orderId, circuit),
    cancelOnline: ({ person, body, circuit }) => cancelOnline(person, body.orderId, circuit),
    prepareCash: (command) => prepareCollection(command, 'cash'),
    preparePos: (command) => prepareCollection(command, 'pos'),
    confirmCash: (command) => confirmCollection(command, 'cash'),
    confirmPos: (command) => confirmCollection(command, 'pos'),
    dispatchDelivery: onOrder(({ person, body, circuit }) => dispatch(person, body.orderId, circuit)),
    sendReceiptEmail,
    reviewAvailability,
    submitNativeReview: submitReview,

    storeStories,
    storyMedia,
    publishStory,
    storyPeople,
    storyReactions,
    reactToStory,
    viewStory,
    homeAds,
    adInteraction,
    adComments,

    campaigns,
    campaignCreate,
    campaignStatus,
    campaignDuplicate,
    campaignDelete,

    orderSummary: daySummary,
    profile,
    updateProfile,
    suggestAddress,
    setPause,
    pointsSettings,
    savePointsSettings,
    roomOverview,
    openTableSession,
    closeTableSession,
    createReservation,
    reservationStatus,
    pvAnalytics,
    pvNotificationSettings,
    savePvNotificationSettings,
    storeImages,
    adminStores,
    saveStoreImage,
    removeStoreImage,
    myQuickTools,
    staffQuickTools,
    setStaffQuickTool,
    readStaffPermissions,
    saveStaffPermissions,
  },
  { beforeContext: ['catalog'] },
);

/** Every store, for those who run the circuit. A new one has no place on the map until somebody gives it one. */
function adminStores({ person, circuit }: Command) {
  need(isAdministrator(person), 'SHOP_FORBIDDEN');
  return {
    stores: shopsOf(circuit).map(({ id, name, city, latitude, longitude }) => ({
      storeId: id,
      name,
      city,
      located: latitude !== middle.latitude || longitude !== middle.longitude,
    })),
  };
}

/** Who acts, and what the stores offer them. */
function context({ person, circuit }: Command) {
  const shops = shopsOf(circuit);
  const managed = managedShops(person, circuit);
  const managedStores = managed.map(({ id }) => id);
  return {
    actorId: person.userId,
    // One that a lost command took along must not come back with the next, which may be about another store.
    requestKey: crypto.randomUUID(),
    stores: shops.map(directoryEntry),
    enabledStores: shops.filter(({ enabled }) => enabled).map(({ id }) => id),
    onlineStores: shops.filter(({ online }) => online).map(({ id }) => id),
    managedStores,
    managedStoreLinks: managed.map(({ id, merchantId }) => ({ storeId: id, merchantId })),
    ...capabilities(person, shops, circuit),
    posCollectionEnabled: true,
    deliveryPosCollectionEnabled: true,
    orderPhoneEnabled: true,
  };
}

function slots({ body, circuit }: Command<{ storeId: string; day?: string }>) {
  const asked = shopOf(circuit, body.storeId);
  const days = orderDays(circuit.now());
  const chosen = body.day ?? (days[0] as string);
  const offered = slotsOn(asked, chosen, circuit.now(), bookedAt(asked, circuit));
  return { enabled: asked.slots !== null, days, day: chosen, slots: offered };
}

/** A store's queue for whoever runs it; without a store, the member's own orders. */
function orders({ person, body, circuit }: Command<{ storeId?: string }>) {
  const { storeId } = body;
  const runsStore = managedShops(person, circuit).some(({ id }) => id === storeId);
  need(storeId === undefined || runsStore, 'SHOP_FORBIDDEN');
  const asked = ordersOf(circuit).filter((order) =>
    storeId ? order.storeId === storeId : order.memberId === person.memberId,
  );
  return { orders: asked.map((order) => orderView(order, circuit)) };
}

/** The first request puts the receipt in line; asked again, it has been sent. */
function sendReceiptEmail({ person, body, circuit }: Command<{ orderId: string }>) {
  const { order } = orderFor(person, body.orderId, circuit);
  if (!isPaid(order)) return { state: 'unpaid' };
  order.receiptEmail = order.receiptEmail ? 'accepted' : 'queued';
  return { state: order.receiptEmail };
}
