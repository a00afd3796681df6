import type { CartProgressRecord, OrderEarnings } from '#/shop/service/orderPoints';
import type { OrderLine } from '#/shop/service/pricing';
import type { Circuit } from '../../machine/call';
import { purchasesBy } from '../../town/ledger';
import type { Member } from '../../town/members';
import { storeBonus } from '../till/bonuses';
import { earningsFrom } from './earnings';
import { ordersOf } from './orders';
import { cashbackOn } from './points';
import { type Shop, shopOf } from './shops';

const welcomePoints = 25;

/** What somebody earns by a purchase, in the app or at the till: cashback on what money pays, and bonuses. */
export function earningsOf(
  customer: Member,
  shop: Shop,
  paidMinor: number,
  campaignPoints: number,
  circuit: Circuit,
  lines?: OrderLine[],
): OrderEarnings {
  const { merchantId, policy } = shop;
  const known = knownStores(customer, circuit);
  const cashback = cashbackOn(paidMinor, policy);
  return earningsFrom(cashback, policy, {
    firstPurchasePoints: known.size === 0 ? cashback : 0,
    firstStorePoints: known.has(merchantId) ? 0 : welcomePoints,
    campaignPoints: campaignPoints + storeBonus(cashback, merchantId, circuit, lines).points,
  });
}

/** Where somebody has bought something, or is about to: an order under way has been promised its bonus already. */
function knownStores(customer: Member, circuit: Circuit): Set<string> {
  const ordered = ordersOf(circuit).filter(
    ({ memberId, status }) => memberId === customer.id && status !== 'cancelled',
  );
  return new Set([
    ...purchasesBy(customer, circuit).map(({ merchantId }) => merchantId),
    ...ordered.map(({ storeId }) => shopOf(circuit, storeId).merchantId),
  ]);
}

/** How far a cart is from double cashback: from the campaign's mark, or from what is usually spent here. */
export function progressOf(
  customer: Member,
  { merchantId, campaign, policy }: Shop,
  goodsMinor: number,
  paidMinor: number,
  circuit: Circuit,
): CartProgressRecord {
  const spent = purchasesBy(customer, circuit)
    .filter((purchase) => purchase.merchantId === merchantId)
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
    bonusPoints: reached ? cashbackOn(paidMinor, policy) : 0,
    targetBonusPoints: campaign ? cashbackOn(targetMinor, policy) : 0,
    campaignName: campaign?.name ?? null,
  };
}
