import type { CartProgressRecord, OrderEarnings } from '#/shop/service/orderPoints';
import type { Circuit } from '../../machine/call';
import { purchasesBy } from '../../town/ledger';
import type { Member } from '../../town/members';
import { cashbackOn, type PointsPolicy } from './points';
import type { Shop } from './shops';

const welcomePoints = 25;

/** What an order will bring its customer: cashback on the goods that money pays, and bonuses. */
export function earningsOf(
  customer: Member,
  { name, policy }: Shop,
  paidGoodsMinor: number,
  campaignPoints: number,
  circuit: Circuit,
): OrderEarnings {
  const purchases = purchasesBy(customer, circuit);
  const cashback = cashbackOn(paidGoodsMinor, policy);
  return earningsFrom(cashback, policy, {
    firstPurchasePoints: purchases.length === 0 ? cashback : 0,
    firstStorePoints: purchases.some(({ merchantName }) => merchantName === name) ? 0 : welcomePoints,
    campaignPoints,
  });
}

export const noBonus = { firstPurchasePoints: 0, firstStorePoints: 0, campaignPoints: 0 };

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

/**
 * How far a cart is from more points: from the campaign's bonus, or from double cashback once it beats what
 * the customer usually spends here, or what others do.
 */
export function progressOf(
  customer: Member,
  { name, campaign, policy }: Shop,
  goodsMinor: number,
  circuit: Circuit,
): CartProgressRecord {
  const spent = purchasesBy(customer, circuit)
    .filter(({ merchantName }) => merchantName === name)
    .map(({ amountMinor }) => amountMinor);
  const usual = spent.reduce((total, amount) => total + amount, 0) / (spent.length || 1);
  const source = campaign ? 'campaign' : spent.length >= 3 ? 'personal' : 'store';
  const baseMinor = campaign?.baseMinor ?? (source === 'personal' ? Math.round(usual) : 2_000);
  const targetMinor = campaign?.targetMinor ?? Math.ceil((baseMinor * 1.2) / 100) * 100;
  const reached = goodsMinor >= targetMinor;
  return {
    source,
    baseMinor,
    targetMinor,
    goodsMinor,
    remainingMinor: Math.max(0, targetMinor - goodsMinor),
    progressBps: Math.min(10_000, Math.floor((goodsMinor * 10_000) / targetMinor)),
    reached,
    bonusPoints: reached ? (campaign?.points ?? cashbackOn(goodsMinor, policy)) : 0,
    targetBonusPoints: campaign?.points ?? 0,
    campaignName: campaign?.name ?? null,
  };
}
