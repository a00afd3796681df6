import { dateFormatter } from '#/core/formats/formatter';
import type { CampaignSummary } from './campaignService';

export type CampaignTotals = {
  active: number;
  spentNb: number;
  impressions: number;
  clicks: number;
  conversions: number;
  /** Clicks for each hundred impressions, with 2 decimals. */
  ctr: number;
};

export function campaignStats(items: readonly CampaignSummary[]): CampaignTotals {
  const sum = (field: 'impressions' | 'clicks' | 'conversions') =>
    items.reduce((total, item) => total + item[field], 0);
  const impressions = sum('impressions');
  const clicks = sum('clicks');
  // Rounded over the sum: the hundredths of several campaigns make whole coins together.
  const spent = items.reduce((total, { budgetSpentMinor }) => total + minorUnits(budgetSpentMinor), 0n);
  return {
    active: items.filter(({ status }) => status === 'active').length,
    spentNb: Number(spent / 100n),
    impressions,
    clicks,
    conversions: sum('conversions'),
    ctr: impressions > 0 ? Math.round((clicks / impressions) * 10_000) / 100 : 0,
  };
}

/** The whole coins of an amount in hundredths. */
export function nbFromMinor(value: unknown): number {
  return Number(minorUnits(value) / 100n);
}

function minorUnits(value: unknown): bigint {
  const digits = String(value);
  return /^\d+$/.test(digits) ? BigInt(digits) : 0n;
}

export type StatusTone = 'green' | 'amber' | 'blue' | 'grey';

const tones = new Map<string, StatusTone>([
  ['active', 'green'],
  ['paused', 'amber'],
  ['completed', 'blue'],
]);

export function statusTone(status: string): StatusTone {
  return tones.get(status) ?? 'grey';
}

/** What a campaign has spent of its budget, in whole coins, and as a percentage of 100 at most. */
export function budgetOf({ budgetSpentMinor, budgetTotalMinor }: CampaignSummary) {
  const spent = nbFromMinor(budgetSpentMinor);
  const total = nbFromMinor(budgetTotalMinor);
  return { spent, total, share: total > 0 ? Math.min(100, (spent / total) * 100) : 0 };
}

/** How many of a hundred went on, with 2 decimals. */
export function rate(part: number, whole: number, none: string): string {
  return whole > 0 ? ((part / whole) * 100).toFixed(2) : none;
}

/** What one click or sale cost, in whole coins. */
export function costOf(count: number, spentNb: number): number {
  return count > 0 ? Math.round(spentNb / count) : 0;
}

const day = dateFormatter({ day: '2-digit', month: 'short', year: 'numeric' });

export function creationDay(createdAt: string): string {
  const instant = Date.parse(createdAt);
  return Number.isNaN(instant) ? '' : day(instant);
}

/** What the owner could do better; `{clicks}` stands for the number of all clicks. */
export function campaignAdvice(items: readonly CampaignSummary[]): string[] {
  if (items.length === 0) {
    return ['Crea la tua prima campagna per iniziare a ricevere suggerimenti personalizzati.'];
  }
  const advice: string[] = [];
  const isRunningOut = (item: CampaignSummary) => {
    const { spent, total } = budgetOf(item);
    return item.status === 'active' && spent >= 0.9 * total;
  };
  if (items.some(isRunningOut)) {
    advice.push('🚨 Budget in Esaurimento — alcune campagne stanno esaurendo il budget.');
  }
  if (items.some(({ impressions, clicks }) => impressions > 50 && clicks / impressions < 0.01)) {
    advice.push('⚠️ Campagne a Basso Rendimento — CTR < 1%. Prova a modificare le immagini o il messaggio.');
  }
  const { clicks, conversions } = campaignStats(items);
  if (clicks > 20 && conversions === 0) {
    advice.push("🎯 Hai {clicks} click ma zero conversioni. Controlla che l'offerta sia chiara e attraente.");
  }
  return advice;
}
