/*
 * Turns what was typed for a discount or a sponsorship into the fields to send, or into one
 * Italian message about what is wrong. Each of the two entry functions hands firstFault a callback
 * that builds the record; helpers such as `need`, `whole` and `amount` throw a Fault at the first
 * failed check, and firstFault makes it the `error`. So moving a property or a check up or down
 * also changes which message an administrator sees first.
 */
import { type DiscountForm, eurosToMinor, type SponsorshipForm } from './promotionForms';

/** What is sent for a form, or what is wrong with it first. */
export type PromotionFields =
  { fields: Record<string, unknown>; error?: undefined } | { fields?: undefined; error: string };

/**
 * An empty maxUses is left out of what is sent, while an empty maxUsesPerUser counts as 1. Only
 * the entirely empty text gets that default: spaces are read as 0 and refused, because the least
 * is 1.
 */
export function discountFields(form: DiscountForm): PromotionFields {
  const { description, discountType, categories, merchantIds, active } = form;
  return firstFault(() => ({
    code: codeIn(form),
    title: titleIn(form),
    description: description.trim(),
    discountType,
    categories,
    merchantIds,
    active,
    ...valueIn(form),
    minOrderMinor: amount(form.minOrder, 'Ordine minimo non valido.'),
    ...periodIn(form),
    maxUses: form.maxUses.trim()
      ? whole(form.maxUses, 1, 10_000_000, 'Utilizzi massimi non validi.')
      : undefined,
    maxUsesPerUser: whole(form.maxUsesPerUser || '1', 1, 1_000, 'Utilizzi per utente non validi.'),
  }));
}

export function sponsorFields(form: SponsorshipForm): PromotionFields {
  const { merchantId, tier, startDate, endDate, promoText, active } = form;
  return firstFault(() => {
    need(merchantId, 'Scegli il punto vendita.');
    // Nothing typed is read as 0, which the range allows, so this field may stay empty.
    const nbPurchased = whole(form.nbPurchased, 0, 10_000_000, 'NB acquistati non validi.');
    need(validDate(startDate) && validDate(endDate), 'Date non valide (AAAA-MM-GG).');
    // Comparing the texts is enough, since both have just passed validDate and so have the same
    // width with the year first. The same day for both is allowed.
    need(startDate <= endDate, 'La data fine precede la data inizio.');
    const priority = whole(form.priority || '0', 0, 1_000, 'Priorità tra 0 e 1000.');
    const bannerUrl = form.bannerUrl.trim();
    // An empty banner passes and is sent as '', since firstFault takes out only undefined.
    need(!bannerUrl || bannerUrl.startsWith('https://'), 'Il banner deve essere un indirizzo https.');
    // Measured before trimming, so spaces at either end count towards the 500.
    need(promoText.length <= 500, 'Testo promozionale troppo lungo.');
    return {
      merchantId,
      tier,
      nbPurchased,
      startDate,
      endDate,
      priority,
      promoText: promoText.trim(),
      bannerUrl,
      active,
    };
  });
}

/**
 * Its own class, so that firstFault can tell a wrong input from a real error, which it throws on.
 */
class Fault extends Error {}

function need(condition: unknown, error: string): asserts condition {
  if (!condition) throw new Fault(error);
}

/** The fields without those that are left open; they are read in the order in which faults are told. */
function firstFault(read: () => Record<string, unknown>): PromotionFields {
  try {
    // 0, false, '' and empty lists stay in; a test for truthiness would lose `active: false`.
    return { fields: Object.fromEntries(Object.entries(read()).filter(([, value]) => value !== undefined)) };
  } catch (fault) {
    if (fault instanceof Fault) return { error: fault.message };
    throw fault;
  }
}

function codeIn(form: DiscountForm): string {
  // Spaces inside go too: " estate 10" becomes "ESTATE10" before the pattern is tried.
  const code = form.code.replace(/\s/g, '').toUpperCase();
  need(/^[A-Z0-9_-]{3,40}$/.test(code), 'Codice da 3 a 40 caratteri: lettere, numeri, - o _.');
  return code;
}

function titleIn(form: DiscountForm): string {
  const title = form.title.trim();
  need(title, 'Il titolo è obbligatorio.');
  return title;
}

function valueIn({ discountType, value, maxDiscount }: DiscountForm) {
  if (discountType === 'fixed') {
    const fixedMinor = eurosToMinor(value);
    // Unreadable text gives null and a zero amount gives 0; both are falsy and refused here,
    // whereas `amount` lets 0 through.
    need(fixedMinor, 'Importo sconto non valido.');
    return { fixedMinor };
  }
  // "12,5" becomes 12.5. With a second comma the text is no number, and NaN fails the comparison
  // below, as does the 0 of an empty field.
  const percent = decimal(value.replace(',', '.'));
  need(percent > 0 && percent <= 100, 'La percentuale deve essere tra 0,01 e 100.');
  return { percent, maxDiscountMinor: amount(maxDiscount, 'Sconto massimo non valido.') };
}

function periodIn({ startDate, endDate }: DiscountForm) {
  need(!startDate || validDate(startDate), 'Data inizio non valida (AAAA-MM-GG).');
  need(!endDate || validDate(endDate), 'Data fine non valida (AAAA-MM-GG).');
  need(!startDate || !endDate || startDate <= endDate, 'La data fine precede la data inizio.');
  return { startDate: startDate || undefined, endDate: endDate || undefined };
}

/** A day that the calendar has, written "2027-01-31". */
export function validDate(text: string): boolean {
  if (!/^\d{4}-\d{2}-\d{2}$/.test(text)) return false;
  // For "2027-02-30" an engine may roll over to 2 March or give an invalid date. Writing the day
  // out again finds the first case. The NaN test has to come before it, because toISOString throws
  // on an invalid date.
  const midnight = new Date(`${text}T00:00:00Z`);
  return !Number.isNaN(midnight.getTime()) && midnight.toISOString().startsWith(text);
}

/** Typed euros as cents; undefined where nothing is typed. */
function amount(typed: string, error: string): number | undefined {
  if (!typed.trim()) return undefined;
  const minor = eurosToMinor(typed);
  need(minor !== null, error);
  return minor;
}

function whole(typed: string, least: number, most: number, error: string): number {
  const number = decimal(typed);
  // Number.isInteger is false for NaN, so unreadable text is refused here as well; "5.0" is read
  // as 5 and passes.
  need(Number.isInteger(number) && number >= least && number <= most, error);
  return number;
}

/** Nothing typed is 0, and what is no number is none. */
function decimal(typed: string): number {
  const digits = typed.trim();
  // The pattern keeps out what Number alone would accept, such as "-1", "1e3" or "0x10"; "5." and
  // ".5" are allowed.
  return /^(\d+\.?\d*|\.\d+)?$/.test(digits) ? Number(digits) : Number.NaN;
}
