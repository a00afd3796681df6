/*
 * Holds the shapes of discounts and sponsorships twice, as records with numbers and nulls and as
 * forms in which amounts, counts and dates are text, and turns records into forms. A new promotion
 * starts from one of the empty forms, an existing one from formOfDiscount or formOfSponsorship.
 * The way back, with its checks, is taken by discountFields and sponsorFields, which read money
 * through eurosToMinor.
 */
import { decimalEuros, typedHundredths } from '#/core/formats/money';

export const discountCategories = [
  { key: 'pizza', label: 'Pizza' },
  { key: 'bevanda', label: 'Bevande' },
  { key: 'dolce', label: 'Dolci' },
  { key: 'altro', label: 'Altro (scelta)' },
] as const;

export const sponsorTiers = [
  { key: 'base', label: 'Base' },
  { key: 'silver', label: 'Silver' },
  { key: 'gold', label: 'Gold' },
  { key: 'premium', label: 'Premium' },
] as const;

type DiscountType = 'percentage' | 'fixed';

/** A discount code. Amounts are cents; 0 and null mean that there is no such limit. */
export type Discount = {
  id: string;
  code: string;
  title: string;
  description: string;
  discountType: DiscountType;
  /**
   * Which of percent and fixedMinor is put into the form depends on discountType; the other one is
   * ignored there.
   */
  percent: number | null;
  fixedMinor: number | null;
  minOrderMinor: number | null;
  maxDiscountMinor: number | null;
  startDate: string | null;
  endDate: string | null;
  /** Of products, and of stores; an empty list means all. */
  categories: string[];
  merchantIds: string[];
  maxUses: number | null;
  maxUsesPerUser: number;
  usesCount: number;
  active: boolean;
};

/** A store that pays with points for being shown first. */
export type Sponsorship = {
  id: string;
  merchantId: string;
  merchantName: string;
  /**
   * Plain text and not one of the keys of sponsorTiers, so the compiler doesn't notice a tier that
   * isn't in that list.
   */
  tier: string;
  nbPurchased: number;
  startDate: string;
  endDate: string;
  priority: number;
  promoText: string;
  bannerUrl: string;
  active: boolean;
  views: number;
  clicks: number;
};

/** A discount as it is typed; `value` is a percentage or euros. */
export type DiscountForm = {
  code: string;
  title: string;
  description: string;
  discountType: DiscountType;
  /**
   * Its meaning hangs on discountType: "10" is 10 percent for 'percentage' and 1000 cents for
   * 'fixed'.
   */
  value: string;
  minOrder: string;
  maxDiscount: string;
  startDate: string;
  endDate: string;
  categories: string[];
  merchantIds: string[];
  maxUses: string;
  maxUsesPerUser: string;
  active: boolean;
};

/**
 * One shared object from which each new discount form starts. Whoever edits a form must make a
 * copy, lists included, or the next new form would begin with the old input.
 */
export const emptyDiscount: DiscountForm = {
  code: '',
  title: '',
  description: '',
  discountType: 'percentage',
  value: '',
  minOrder: '',
  maxDiscount: '',
  startDate: '',
  endDate: '',
  categories: [],
  merchantIds: [],
  maxUses: '',
  maxUsesPerUser: '1',
  active: true,
};

export type SponsorshipForm = {
  merchantId: string;
  tier: string;
  nbPurchased: string;
  startDate: string;
  endDate: string;
  priority: string;
  promoText: string;
  bannerUrl: string;
  active: boolean;
};

export const emptySponsor: SponsorshipForm = {
  merchantId: '',
  tier: 'base',
  nbPurchased: '',
  startDate: '',
  endDate: '',
  priority: '0',
  promoText: '',
  bannerUrl: '',
  active: true,
};

/** Cents as they are typed: "1,50", and "2" for a whole amount. */
export function minorToEuros(minor: number | null): string {
  // No amount gives an empty field, not "0".
  if (minor === null) return '';
  return decimalEuros(minor, ',').replace(/,00$/, '');
}

/**
 * Null stands for text that can't be read as an amount. `amount` compares with null exactly, so an
 * undefined passed on from here would slip through its check.
 */
export const eurosToMinor = (text: string): number | null => typedHundredths(text, 7) ?? null;

/**
 * A fixed discount of 250 cents gets the value "2,50"; a percentage of 12.5 gets "12.5", with a
 * point, which valueIn reads as well as a comma. A maxUses of 0 or null becomes an empty field:
 * "0" would be refused on saving, where the least is 1.
 */
export function formOfDiscount(discount: Discount): DiscountForm {
  // The fields taken out here need converting. `same` still holds id and usesCount, so it isn't
  // spread into the form, which would otherwise carry them along.
  const { percent, fixedMinor, minOrderMinor, maxDiscountMinor, maxUses, ...same } = discount;
  const { code, title, description, discountType, categories, merchantIds, active } = same;
  return {
    code,
    title,
    description,
    discountType,
    value: discountType === 'percentage' ? String(percent ?? '') : minorToEuros(fixedMinor),
    minOrder: minorToEuros(minOrderMinor || null),
    maxDiscount: minorToEuros(maxDiscountMinor),
    startDate: same.startDate ?? '',
    endDate: same.endDate ?? '',
    categories,
    merchantIds,
    maxUses: String(maxUses || ''),
    maxUsesPerUser: String(same.maxUsesPerUser),
    active,
  };
}

/**
 * Leaves out the id, the store's name, the views and the clicks, which aren't typed. Whoever opens
 * the form has to keep the id beside it, since without one, saving creates a new sponsorship.
 * Numbers are written out even when 0, so a priority of 0 shows as "0".
 */
export function formOfSponsorship(sponsorship: Sponsorship): SponsorshipForm {
  const { merchantId, tier, startDate, endDate, promoText, bannerUrl, active } = sponsorship;
  const { nbPurchased, priority } = sponsorship;
  return {
    merchantId,
    tier,
    nbPurchased: String(nbPurchased),
    startDate,
    endDate,
    priority: String(priority),
    promoText,
    bannerUrl,
    active,
  };
}
