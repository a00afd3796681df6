import type { PointsPolicy } from './points';

export const noBonus = { firstPurchasePoints: 0, firstStorePoints: 0, campaignPoints: 0 };

/** What an order brings its customer, as the service sends it. */
export function earningsFrom(cashbackPoints: number, { issuanceBps }: PointsPolicy, bonuses = noBonus) {
  const { firstPurchasePoints, firstStorePoints, campaignPoints } = bonuses;
  const bonusPoints = firstPurchasePoints + firstStorePoints + campaignPoints;
  return {
    cashbackPoints,
    merchantIssued: cashbackPoints * 5,
    ...bonuses,
    bonusPoints,
    totalCustomerPoints: cashbackPoints + bonusPoints,
    issuanceRateBps: issuanceBps,
  };
}
