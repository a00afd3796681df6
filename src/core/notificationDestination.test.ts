import { notificationDestination } from './notificationDestination';

const merchantId = '3F6C1D52-8a0e-4b7f-9c35-51d2e8a4f701';
const id = 'd5a0c9e4-7b21-4f36-8c1d-90e2b7f4a611';
const app = (target: string) => ({ kind: 'app', target });

test.each([
  [
    'a delivery, its ids as they came',
    { type: 'delivery_paid', data: { merchantId, deliveryId: id } },
    { kind: 'delivery', merchant: merchantId, delivery: id },
  ],
  ['a delivery without its id', { type: 'delivery_paid', data: { merchantId } }, null],
  [
    'a delivery without its id but with a link',
    { type: 'delivery_paid', link: 'Home', data: { merchantId } },
    app('home'),
  ],
  ['an order of an unnamed store', { type: 'new_order' }, { kind: 'pvOrders' }],
  ['an order of a broken store', { type: 'new_order', data: { merchantId: 'x' } }, { kind: 'pvOrders' }],
  [
    'an approved application',
    { type: 'pv_application', data: { status: 'approved', merchantId } },
    { kind: 'pvWorkspace', merchant: merchantId },
  ],
  [
    'an approval that names no store',
    { type: 'pv_application', data: { status: 'approved', merchantId: 'x' } },
    app('account'),
  ],
  [
    'a message',
    { type: 'network_chat_message', data: { conversationId: 'a_-9' } },
    { kind: 'networkChat', conversationId: 'a_-9' },
  ],
  [
    'a message of no possible conversation',
    { type: 'network_chat_message', data: { conversationId: 'a'.repeat(129) } },
    app('network'),
  ],
  [
    'a store’s message to its driver',
    { type: 'driver_pv_message', data: { merchantId, sender: 'pv' } },
    { kind: 'driverChat', merchant: merchantId, side: 'driver' },
  ],
  [
    'a driver’s message to the store',
    { type: 'driver_pv_message', data: { merchantId, sender: 'driver', driverUserId: id } },
    { kind: 'driverChat', merchant: merchantId, side: 'pv', driverUserId: id },
  ],
  [
    'a message of an unknown driver',
    { type: 'driver_pv_message', link: 'Wallet', data: { merchantId, sender: 'driver' } },
    app('wallet'),
  ],
  ['an order, whatever its link', { type: 'order_status', link: 'Home' }, app('orders')],
  ['a friend', { type: 'friend_request_received' }, app('chat')],
  ['a link with blanks, slashes and a query', { link: ' //account/wallet?from=push' }, app('wallet')],
  ['the link among the data', { type: 7, data: { link: 'account/profile' } }, app('profile')],
  ['an empty link, which hides the one among the data', { link: '', data: { link: 'Home' } }, null],
  ['a link in other letters', { link: 'ORDERS' }, null],
  ['a deeper link', { link: 'orders/12' }, null],
  ['a link named like a built-in', { link: 'constructor' }, null],
  ['data that is null', { type: 'system', data: null }, null],
])('%s', (_name, notice, destination) => expect(notificationDestination(notice)).toEqual(destination));
