/*
 * Holds the choices a campaign offers, the draft that is edited and the rules applied to it before
 * it is sent. A draft starts from `defaultCampaignDraft`, is held against `stepError` step by step
 * and `submitBlocker` at the end, and leaves through `toCampaignInput`. The two estimates work out
 * figures from the draft's numbers. All functions are pure and keep no state; the limits on
 * amounts and lengths are checked in `parseCampaignWrite`.
 */
import type { WeekDay } from '../../weekDays';

/**
 * This list is the source of both the type and the check in `campaignWrite`. A value added here is
 * accepted there at once, and the label record won't compile until it has a label. The lists of
 * pricing models, bonus types and multipliers work the same way.
 */
export const CAMPAIGN_OBJECTIVES = ['awareness', 'engagement', 'conversions', 'traffic'] as const;
export type CampaignObjective = (typeof CAMPAIGN_OBJECTIVES)[number];

export const OBJECTIVE_LABELS: Record<CampaignObjective, string> = {
  awareness: '🎯 Consapevolezza del Brand',
  engagement: '💬 Coinvolgimento',
  conversions: '🛒 Conversioni/Vendite',
  traffic: '🚶 Traffico al Punto Vendita',
};

/** What a unit of cost buys: an impression, a click or an action. */
export const CAMPAIGN_PRICING = ['CPI', 'CPC', 'CPA'] as const;
export type CampaignPricing = (typeof CAMPAIGN_PRICING)[number];

export const PRICING_LABELS: Record<CampaignPricing, string> = {
  CPI: 'CPI - Costo per Impression',
  CPC: 'CPC - Costo per Click',
  CPA: 'CPA - Costo per Azione',
};

export const BONUS_TYPES = [
  'global',
  'items',
  'days',
  'first_time',
  'birthday',
  'social_share',
  'review',
] as const;
export type BonusType = (typeof BONUS_TYPES)[number];

export const BONUS_LABELS: Record<BonusType, string> = {
  global: '🌍 Tutti gli ordini',
  items: '🍕 Articoli specifici',
  days: '📅 Giorni specifici',
  first_time: '🎁 Primo Ordine',
  birthday: '🎂 Compleanno',
  social_share: '📱 Condivisione Social',
  review: '⭐ Recensione',
};

export const MULTIPLIERS = [2, 3, 4] as const;
export type Multiplier = (typeof MULTIPLIERS)[number];

export const MULTIPLIER_LABELS: Record<Multiplier, string> = {
  2: '⭐⭐ Punti Doppi (2x)',
  3: '⭐⭐⭐ Punti Tripli (3x)',
  4: '⭐⭐⭐⭐ Punti Quadrupli (4x)',
};

/**
 * In the order of the steps, which `stepError` counts from 1: step 4 is `Contenuto`, at index 3.
 */
export const STEP_LABELS = ['Obiettivo', 'NB Strategy', 'Target', 'Contenuto', 'Budget'];

/** The highest percentage of Nubix that the store accepts on some days. */
export type AcceptanceRule = { days: WeekDay[]; percentage: number };

/** A campaign as it is edited. Fields in `Nb` and the bonus amounts are whole coins, those of `upsell` euros. */
export type CampaignDraft = {
  /**
   * May be blank while it is edited, but not when the campaign is created.
   */
  name: string;
  objective: CampaignObjective;
  pricingModel: CampaignPricing;
  budgetTotalNb: number;
  /** 0 for none. */
  budgetDailyLimitNb: number;
  /**
   * `unitsEstimate` copes with 0, but a write needs at least 1.
   */
  costPerUnitNb: number;
  audience: { segmentIds: string[]; geoRadiusKm: number };
  /** How many images it has stays on the phone. */
  content: { title: string; description: string; ctaText: string; mediaCount: number };
  /**
   * Choosing a type clears none of the values that belong to other types; all of them are sent
   * along.
   */
  bonus: {
    enabled: boolean;
    type: BonusType;
    multiplier: Multiplier;
    itemIds: string[];
    days: WeekDay[];
    firstTime: number;
    birthday: number;
    socialShare: number;
    review: number;
  };
  upsell: { enabled: boolean; baseAmount: number; targetAmount: number; multiplier: Multiplier };
  /**
   * The write check takes at most 14 rules, each with a whole percentage from 0 to 100.
   */
  acceptance: { enabled: boolean; schedule: AcceptanceRule[] };
  aiOptimization: boolean;
};

/**
 * Serves both the new draft and a call left blank, so the two can't drift apart.
 */
const usualCall = 'Ordina Ora';

/**
 * Builds new objects and arrays on each call, so that no two drafts share a list. The amounts are
 * already within the limits of a write: 1000 coins at 10 each buy 100 impressions. The empty name,
 * title and description hold up creation until they are filled in.
 */
export function defaultCampaignDraft(): CampaignDraft {
  return {
    name: '',
    objective: 'conversions',
    pricingModel: 'CPI',
    budgetTotalNb: 1000,
    budgetDailyLimitNb: 0,
    costPerUnitNb: 10,
    audience: { segmentIds: [], geoRadiusKm: 10 },
    content: { title: '', description: '', ctaText: usualCall, mediaCount: 0 },
    bonus: {
      enabled: false,
      type: 'global',
      multiplier: 2,
      itemIds: [],
      days: [],
      firstTime: 0,
      birthday: 0,
      socialShare: 0,
      review: 0,
    },
    upsell: { enabled: false, baseAmount: 0, targetAmount: 0, multiplier: 2 },
    acceptance: { enabled: false, schedule: [] },
    aiOptimization: true,
  };
}

/** A campaign as it is sent. */
export type CampaignInput = Omit<CampaignDraft, 'content'> & {
  content: Omit<CampaignDraft['content'], 'mediaCount'>;
};

/** What is switched off is sent with its values. */
export function toCampaignInput(draft: CampaignDraft): CampaignInput {
  const { title, description, ctaText } = draft.content;
  // Fields are named one by one so that the image count, or anything else a draft comes to hold,
  // isn't sent unnoticed. A new field must be added here and in the write check. `bonus`, `upsell`
  // and `acceptance` are the draft's own objects, not copies.
  return {
    name: draft.name,
    objective: draft.objective,
    pricingModel: draft.pricingModel,
    budgetTotalNb: draft.budgetTotalNb,
    budgetDailyLimitNb: draft.budgetDailyLimitNb,
    costPerUnitNb: draft.costPerUnitNb,
    audience: { segmentIds: draft.audience.segmentIds, geoRadiusKm: draft.audience.geoRadiusKm },
    content: {
      title: title.trim(),
      description: description.trim(),
      ctaText: ctaText.trim() || usualCall,
    },
    bonus: draft.bonus,
    upsell: draft.upsell,
    acceptance: draft.acceptance,
    aiOptimization: draft.aiOptimization,
  };
}

const isBlank = (text: string) => text.trim() === '';

/** What keeps somebody on a step from 1 to 5. */
export function stepError({ name, content }: CampaignDraft, step: number): string | null {
  if (step === 1 && isBlank(name)) return 'Inserisci un nome per la campagna';
  if (step === 4 && [content.title, content.description].some(isBlank)) {
    return 'Completa titolo e descrizione';
  }
  return null;
}

/** Why the campaign can't be created yet. */
export function submitBlocker({ name, content }: CampaignDraft, requireMedia = true): string | null {
  if ([name, content.title, content.description].some(isBlank)) {
    return 'Completa nome, titolo e descrizione per creare la campagna.';
  }
  return requireMedia && content.mediaCount < 1 ? "Carica almeno un'immagine allo Step 4" : null;
}

/** How much the budget buys. */
export function unitsEstimate({ budgetTotalNb, costPerUnitNb, pricingModel }: CampaignDraft) {
  // Rounded down, as part of a unit can't be bought. A cost of 0, a negative one or NaN gives 0
  // instead of a division.
  const units = costPerUnitNb > 0 ? Math.floor(budgetTotalNb / costPerUnitNb) : 0;
  const label = pricingModel === 'CPI' ? 'impressioni' : pricingModel === 'CPC' ? 'click' : 'conversioni';
  // Catches a budget that is NaN or infinite, which would otherwise show up in the count.
  return { count: Number.isFinite(units) ? units : 0, label };
}

/**
 * With the rate below, one euro earns 4 coins before any multiplier.
 */
const coinsPerEuro = 100;
const usualRate = 0.04;

/** What a customer earns who spends halfway between the store's average and its goal. */
export function upsellExample({ baseAmount, targetAmount, multiplier }: CampaignDraft['upsell']) {
  // Written as a negation so that NaN fails too: every comparison with it is false. `enabled`
  // isn't looked at.
  if (!(baseAmount > 0 && targetAmount > baseAmount)) return null;
  const spend = (baseAmount + targetAmount) / 2;
  const normal = Math.round(baseAmount * coinsPerEuro * usualRate);
  // Only the part above the average is multiplied. From 20 to 30 euros at triple points, the spend
  // is 25: 20 euros earn 80 coins, the other 5 earn 20 times 3, so 60, and the total is 140.
  const bonus = Math.round((spend - baseAmount) * coinsPerEuro * usualRate * multiplier);
  return { spend, normal, bonus, total: normal + bonus };
}
