import { localDay } from '#/core/formats/storeTime';
import type { OrderEarnings, PointsReceipt } from '#/shop/service/orderPoints';
import type { Circuit } from '../../machine/call';
import { allocate, type Sponsor } from '../../town/commissions';
import { administratorOf } from '../../town/ledger';
import type { Member } from '../../town/members';
import { recovered } from './points';

type Collected = {
  collectionId: string;
  customer: Member;
  /** Who stood above the customer then. */
  sponsors: Sponsor[];
  pointsSpent: number;
  at: number;
};

/** How the points of a collection are shared out. */
export function pointsReceipt(
  { collectionId, customer, sponsors, pointsSpent, at }: Collected,
  earnings: OrderEarnings,
  circuit: Circuit,
): PointsReceipt {
  const {
    cashbackPoints: cashback,
    bonusPoints,
    firstPurchasePoints,
    firstStorePoints,
    campaignPoints,
  } = earnings;
  const allocations = allocate(cashback, customer.id, sponsors);
  const adminPool = allocations
    .filter(({ destination }) => destination === 'admin_pool')
    .reduce((total, { points }) => total + points, 0);
  const merchantRecovered = recovered(pointsSpent);
  return {
    orderId: collectionId,
    rulesVersion: '2026-10',
    activityOn: localDay(new Date(at)),
    cashback,
    merchantIssued: cashback * 5,
    merchantRecovered,
    burned: pointsSpent - merchantRecovered,
    allocations,
    adminPool,
    ...(adminPool > 0 && {
      administrativeCredit: { points: adminPool, customer: customer.id === administratorOf(circuit) },
    }),
    ...(bonusPoints > 0 && {
      customerBonus: {
        firstPurchase: firstPurchasePoints,
        firstStore: firstStorePoints,
        campaign: campaignPoints,
        total: bonusPoints,
      },
    }),
  };
}
