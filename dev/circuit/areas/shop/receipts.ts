import { localDay } from '#/core/formats/storeTime';
import type { OrderEarnings, PointsReceipt } from '#/shop/service/shopRecords';
import type { Circuit } from '../../machine/call';
import { type Member, membersOf } from '../../town/members';
import { allocate, recovered } from './points';

/** The members above somebody, nearest first. */
export function sponsorsOf({ parentId }: Member, circuit: Circuit): Member[] {
  const sponsors: Member[] = [];
  let next = parentId;
  while (next && sponsors.length < 5) {
    const sponsor = membersOf(circuit).find(({ id }) => id === next);
    if (!sponsor) break;
    sponsors.push(sponsor);
    next = sponsor.parentId;
  }
  return sponsors;
}

/** Who runs the circuit gets what finds nobody in the network. */
export function administratorOf(circuit: Circuit): string | null {
  return (
    circuit.people.find(({ roles }) => roles.some(({ kind }) => kind === 'administrator'))?.memberId ?? null
  );
}

type Collected = { collectionId: string; customer: Member; pointsSpent: number; at: number };

/** How the points of a collection are shared out. */
export function pointsReceipt(
  { collectionId, customer, pointsSpent, at }: Collected,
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
  const sponsors = sponsorsOf(customer, circuit).map(({ id, status }) => ({
    id,
    active: status === 'active',
  }));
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
