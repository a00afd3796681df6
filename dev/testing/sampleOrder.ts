import type { PointsReceipt } from '#/shop/service/orderPoints';
import type { ShopOrder } from '#/shop/service/shopOrder';

/** Test support: an order as the shop sends it, to be changed where a test looks. */
export const sampleOrder: ShopOrder = {
  id: '3f2a9c1e-5b60-4d2f-8e13-7a4f90c6b101',
  storeId: 'vesuvio',
  storeName: 'Pizzeria Vesuvio',
  status: 'ready',
  createdAt: '2026-07-03T17:05:00Z',
  lines: [
    {
      itemId: 'margherita',
      name: 'Margherita',
      quantity: 3,
      size: null,
      added: ['burrata'],
      removed: [],
      notes: '',
      totalMinor: 1300,
    } as unknown as ShopOrder['lines'][number],
  ],
  totalMinor: 1300,
  checkout: {
    goodsMinor: 1200,
    deliveryMinor: 0,
    tipMinor: 100,
    grossMinor: 1300,
    pointsSpent: 200,
    amountMinor: 1100,
  },
  notes: '',
  pickupAt: null,
  fulfilment: 'takeaway',
  customerName: 'Giulia Ferrari',
  paymentPreference: 'cash',
  cashState: 'pending',
};

/** Of the order above, once it was collected. */
export const sampleReceipt: PointsReceipt = {
  orderId: 'collection',
  rulesVersion: '2026-10',
  activityOn: '2026-07-03',
  cashback: 100,
  merchantIssued: 500,
  merchantRecovered: 130,
  burned: 70,
  adminPool: 160,
  allocations: [
    { level: 1, points: 140, destination: 'member', reason: 'active_parent' },
    { level: 2, points: 100, destination: 'member', reason: 'active_parent' },
    { level: 3, points: 80, destination: 'admin_pool', reason: 'missing_parent' },
    { level: 4, points: 50, destination: 'admin_pool', reason: 'missing_parent' },
    { level: 5, points: 30, destination: 'admin_pool', reason: 'self_commission' },
  ],
  customerBonus: { firstPurchase: 0, firstStore: 30, campaign: 0, total: 30 },
};
