/*
 * Checks the reply that lists the promotions and words what went wrong in reading or changing
 * them. usePromotions gives promotionsIn to its reading, which makes a PromotionList of an unknown
 * reply by putting each list through soundRows with the check for its rows. The same hook words
 * failed commands with promotionActionMessage.
 */
import { type Checked, flag, list, nullable, number, object, oneOf, text } from '#/core/checks/check';
import { soundRows } from '#/core/checks/soundRows';
import { errorText, readingText } from '#/core/requests/errorText';
import type { Discount, Sponsorship } from './promotionForms';

/**
 * Readings and commands both go to this path; a command says `action: 'command'` in what it sends.
 */
export const promotionsPath = '/api/mobile/v1/admin-promotions';

export type PromotionKind = 'discount' | 'sponsorship';

/**
 * The check is also the source of the type PromotionStore, so the two can't drift apart.
 */
const merchant = object({ id: text(), name: text() });
export type PromotionStore = Checked<typeof merchant>;

const maybeText = nullable(text());
const maybeNumber = nullable(number());

/**
 * Has to be kept in step with the type Discount, which is written separately in promotionForms.
 * The fields that may be null there are nullable here too.
 */
const discount = object({
  id: text(),
  code: text(),
  title: text(),
  description: text(),
  discountType: oneOf('percentage', 'fixed'),
  percent: maybeNumber,
  fixedMinor: maybeNumber,
  minOrderMinor: maybeNumber,
  maxDiscountMinor: maybeNumber,
  startDate: maybeText,
  endDate: maybeText,
  categories: list(text()),
  merchantIds: list(text()),
  maxUses: maybeNumber,
  maxUsesPerUser: number(),
  usesCount: number(),
  active: flag,
});

/**
 * Unlike a discount, a sponsorship must have both dates: null isn't among what this check admits.
 */
const sponsorship = object({
  id: text(),
  merchantId: text(),
  merchantName: text(),
  tier: text(),
  nbPurchased: number(),
  startDate: text(),
  endDate: text(),
  priority: number(),
  promoText: text(),
  bannerUrl: text(),
  active: flag,
  views: number(),
  clicks: number(),
});

export type PromotionList = {
  /** The stores to choose from. */
  merchants: PromotionStore[];
  discounts: Discount[];
  sponsorships: Sponsorship[];
  truncated: boolean;
};

export function promotionsIn(reply: unknown): PromotionList {
  // A reply of null or undefined is treated as an empty object, so destructuring doesn't throw.
  // The cast checks nothing: a list may still be undefined or of another type here, which is why
  // soundRows gets it first. `truncated` counts only if it is exactly true.
  const { merchants, discounts, sponsorships, truncated } = (reply ?? {}) as Partial<PromotionList>;
  return {
    merchants: soundRows(merchants, merchant),
    discounts: soundRows(discounts, discount),
    sponsorships: soundRows(sponsorships, sponsorship),
    truncated: truncated === true,
  };
}

/**
 * Shared by both functions below, which differ in the text for a failure that isn't named here.
 */
const texts = {
  PROMOTIONS_INTERFACE_DISABLED: 'Promozioni non ancora disponibili.',
  PROMOTION_FORBIDDEN: 'Questo account non ha i permessi necessari.',
  PROMOTION_NOT_FOUND: 'Elemento non trovato. Aggiorna l’elenco.',
  PROMOTION_DUPLICATE: 'Esiste già un codice sconto uguale.',
  INVALID_PROMOTION:
    'Dati non validi. Controlla i campi e, per l’archiviazione, il motivo (almeno 5 caratteri).',
  IDEMPOTENCY_CONFLICT: 'Richiesta già usata con dati diversi. Riapri e riprova.',
  RESULT_UNKNOWN: 'Esito non ricevuto. Aggiorna l’elenco prima di riprovare.',
};

export const promotionsMessage = (failure: unknown) =>
  readingText(failure, texts, 'Promozioni non disponibili. Controlla la connessione e riprova.');

export const promotionActionMessage = (failure: unknown) =>
  errorText(failure, texts, 'Operazione non eseguita. Riprova. (console)');
