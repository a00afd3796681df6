import { timeCheck, uuid } from './phoneEngine';

/**
 * The check of a store's full queue against parsing its JSON, on the phone's engine.
 * Wanted: at most 2.5 times as long. Run with `npx tsx dev/bench/orderCheck.ts`.
 */

const line = {
  itemId: uuid(4, 1),
  quantity: 2,
  size: 'Grande',
  added: ['Mozzarella di bufala', 'Basilico'],
  removed: ['Cipolla'],
  notes: '',
  name: 'Pizza Margherita',
  unitMinor: 1000,
  totalMinor: 2000,
};

function pointsReceipt(orderId: string) {
  const points = [48, 40, 24, 16, 32];
  return {
    orderId,
    rulesVersion: '2026-10',
    activityOn: '2026-10-02',
    cashback: 40,
    merchantIssued: 200,
    merchantRecovered: 0,
    burned: 0,
    adminPool: 32,
    allocations: points.map((count, i) => {
      const isLast = i === 4;
      return {
        level: i + 1,
        points: count,
        destination: isLast ? 'admin_pool' : 'member',
        reason: isLast ? 'missing_parent' : 'active_parent',
      };
    }),
    administrativeCredit: { points: 32, customer: false },
    customerBonus: { firstPurchase: 40, firstStore: 0, campaign: 5, total: 45 },
  };
}

/** Collected orders: they carry every record that an order can. */
function order(number: number) {
  const cashOrderId = uuid(2, number);
  return {
    id: uuid(1, number),
    storeId: uuid(3, 0),
    storeName: 'Pizzeria Vesuvio',
    status: 'completed',
    createdAt: new Date(Date.UTC(2026, 9, 2, 17) + number * 60_000).toISOString(),
    lines: [line, { ...line, itemId: uuid(4, 2), name: 'Pizza Diavola' }],
    totalMinor: 4300,
    notes: 'Citofono al secondo piano',
    pickupAt: null,
    fulfilment: 'takeaway',
    customerName: `Persona Numero ${number}`,
    customerPhone: '+32470000000',
    paymentPreference: 'cash',
    collectionMethod: 'cash',
    onlineState: 'none',
    receiptEmailState: 'accepted',
    checkout: {
      goodsMinor: 4000,
      deliveryMinor: 0,
      grossMinor: 4300,
      amountMinor: 4300,
      pointsSpent: 0,
      tipMinor: 300,
    },
    earningsPreview: {
      cashbackPoints: 40,
      bonusPoints: 45,
      totalCustomerPoints: 85,
      merchantIssued: 200,
      firstPurchasePoints: 40,
      firstStorePoints: 0,
      campaignPoints: 5,
      issuanceRateBps: 1000,
    },
    cashOrderId,
    cashState: 'completed',
    cashQuote: { amountMinor: 4300, cashbackPoints: 40, pointsSpent: 0 },
    cashPaidAt: new Date(Date.UTC(2026, 9, 2, 18) + number * 60_000).toISOString(),
    cashAmountMinor: 4300,
    issuanceRateBps: 1000,
    pointsReceipt: pointsReceipt(cashOrderId),
  };
}

const orders = Array.from({ length: 200 }, (_, number) => order(number));
timeCheck('Queue of 200 orders', 'orderCheckOnPhone.ts', { orders });
