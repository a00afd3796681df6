import { runOnPhoneEngine } from './phoneEngine';

/**
 * The check of a store's full queue against parsing its JSON, on the phone's engine.
 * Wanted: at most 2.5 times as long. Run with `npx tsx dev/bench/orderCheck.ts`.
 */

function uuid(kind: number, number: number): string {
  const digits = (kind * 1_000_003 + number * 7919).toString(16).padStart(12, '0');
  return `5e0f${digits.slice(-4)}-${digits.slice(-4)}-4a7c-9b1d-${digits}`;
}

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

/** Both times in milliseconds. */
export function measureOrderCheck() {
  const orders = Array.from({ length: 200 }, (_, number) => order(number));
  return runOnPhoneEngine('orderCheckOnPhone.ts', { orders }) as { parsing: number; check: number };
}

if (require.main === module) {
  const { parsing, check } = measureOrderCheck();
  const ratio = (check / parsing).toFixed(2);
  console.log(
    `Queue of 200 orders: check ${check} ms, parsing ${parsing} ms, ratio ${ratio} (wanted: 2.5 at most)`,
  );
}
