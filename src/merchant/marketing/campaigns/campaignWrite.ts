/*
 * Decides whether an unknown value is a campaign that may be stored, and turns it into its stored
 * form. Small checks for texts, days and amounts are combined into one for the whole input, which
 * `parseCampaignWrite` runs before it reads a single field. Every fault gives the same error,
 * without saying which field failed.
 */
import {
  also,
  type Check,
  distinct,
  exactObject,
  flag,
  list,
  number,
  oneOf,
  text,
  whole,
} from '#/core/checks/check';
import { cashUuid } from '#/core/requests/commands';
import { WEEK_DAYS } from '../../weekDays';
import {
  BONUS_TYPES,
  CAMPAIGN_OBJECTIVES,
  CAMPAIGN_PRICING,
  type CampaignInput,
  MULTIPLIERS,
} from './campaign';

/**
 * The length is measured without outer blanks, matching the trimmed text that is stored.
 */
const words = (most: number) => also(text(), (value) => value.trim() !== '' && value.trim().length <= most);
/**
 * An empty list passes; a day named twice doesn't.
 */
const days = also(list(oneOf(...WEEK_DAYS), 7), distinct);
const coins = whole(0, 1_000_000);
/**
 * Unlike coins, euros may have decimals.
 */
const euros = number(0, 1_000_000);
const multiplier = oneOf(...MULTIPLIERS);

/**
 * Parts that are switched off are checked as strictly as the rest. The last condition compares two
 * fields, so it stands outside the object: a daily limit may equal the total, and 0 always passes.
 */
const campaignInput: Check<CampaignInput> = also(
  exactObject({
    name: words(240),
    objective: oneOf(...CAMPAIGN_OBJECTIVES),
    pricingModel: oneOf(...CAMPAIGN_PRICING),
    budgetTotalNb: whole(1, 100_000_000),
    budgetDailyLimitNb: whole(0, 100_000_000),
    costPerUnitNb: whole(1, 1_000_000),
    audience: exactObject({ segmentIds: list(cashUuid, 50), geoRadiusKm: whole(1, 500) }),
    content: exactObject({ title: words(240), description: words(4000), ctaText: words(60) }),
    bonus: exactObject({
      enabled: flag,
      type: oneOf(...BONUS_TYPES),
      multiplier,
      itemIds: list(text(80, 1), 200),
      days,
      firstTime: coins,
      birthday: coins,
      socialShare: coins,
      review: coins,
    }),
    upsell: exactObject({ enabled: flag, baseAmount: euros, targetAmount: euros, multiplier }),
    acceptance: exactObject({
      enabled: flag,
      schedule: list(exactObject({ days, percentage: whole(0, 100) }), 14),
    }),
    aiOptimization: flag,
  }),
  ({ budgetDailyLimitNb, budgetTotalNb }) => budgetDailyLimitNb <= budgetTotalNb,
);

export type CampaignWrite = ReturnType<typeof parseCampaignWrite>;

/** A campaign within its limits, in the form in which it is stored: amounts in hundredths of a coin. */
export function parseCampaignWrite(value: unknown) {
  // The check also narrows the type, so the lines below need no casts.
  if (!campaignInput(value)) throw new Error('INVALID_CAMPAIGN');
  const { audience, content, bonus, upsell, acceptance, budgetDailyLimitNb } = value;
  return {
    name: value.name.trim(),
    objective: value.objective,
    pricingModel: value.pricingModel,
    budgetTotalMinor: minor(value.budgetTotalNb),
    budgetDailyLimitMinor: budgetDailyLimitNb > 0 ? minor(budgetDailyLimitNb) : null,
    costPerUnitMinor: minor(value.costPerUnitNb),
    targetAudience: { segmentIds: audience.segmentIds, geoRadiusKm: audience.geoRadiusKm },
    content: {
      title: content.title.trim(),
      description: content.description.trim(),
      ctaText: content.ctaText.trim(),
    },
    legacyBonusConfig: { bonus, upsell, acceptance },
    aiOptimization: value.aiOptimization,
  };
}

/**
 * Needs whole coins. Even the largest budget, 100,000,000, gives 10,000,000,000, which a number
 * holds exactly and prints as plain digits.
 */
const minor = (coins: number) => String(coins * 100);
