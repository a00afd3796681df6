/*
 * Finds which limit holds back the points of a quote, and puts it in words. `checkoutLimitReason`
 * compares `maximumPoints` with the wallet, the store's share and the gross sum, in that order;
 * `checkoutLimitText` fills the share into the text.
 */
import { filled } from '#/i18n/filled';
import type { CheckoutQuote } from '../service/checkoutMoney';

type CheckoutLimitReason = 'minimum' | 'none' | 'wallet' | 'store' | 'total';

/** What keeps the customer from spending more points. */
export function checkoutLimitReason(quote: CheckoutQuote): CheckoutLimitReason {
  const { goodsMinor, minimumSpendMinor, maximumSpendBps, availablePoints, maximumPoints, grossMinor } =
    quote;
  if (goodsMinor < minimumSpendMinor) return 'minimum';
  const storeCap = Math.floor((goodsMinor * maximumSpendBps) / 10_000);
  const wallet = Number(availablePoints);
  if (maximumPoints === 0) return 'none';
  if (maximumPoints === wallet && wallet < storeCap) return 'wallet';
  if (maximumPoints === storeCap && storeCap <= wallet) return 'store';
  // With `grossMinor` 800, a maximum of 799 gives "total".
  return maximumPoints === grossMinor - 1 ? 'total' : 'none';
}

export const limitTexts: Partial<Record<CheckoutLimitReason, string>> = {
  wallet:
    'Limite: i tuoi NB disponibili. Gli NB in ordini aperti o incontri attivi non contano finché non si chiudono.',
  store: 'Limite: questo punto vendita accetta al massimo il {percent}% dei prodotti in NB.',
  total: 'Limite: deve restare almeno 1 centesimo da pagare.',
};

/**
 * Reasons without a text give an empty string. A `maximumSpendBps` of 3000 reads as 30 percent.
 */
export function checkoutLimitText(reason: CheckoutLimitReason, maximumSpendBps: number): string {
  return filled(limitTexts[reason] ?? '', { percent: maximumSpendBps / 100 });
}
