import { isSame } from '#/core/kept/kept';
import type { PersonalDetails } from '#/member/accountViews';
import type { PersonalProfileChanges, PersonalProfileField } from '#/onboarding/personalProfile';
import { validatePersonalProfileChanges } from '#/onboarding/personalProfile';

/** The personal details as the editor shows them, every text as typed. */
export type ProfileDraft = {
  fullName: string;
  phone: string;
  birthDate: string;
  gender: string;
  householdSize: string;
  dietary: string[];
  cuisines: string[];
  orderTime: string;
  address: string;
  city: string;
  postalCode: string;
  country: string;
  language: string;
  marketing: boolean;
  jackpot: boolean;
};

export type TextField =
  'fullName' | 'phone' | 'birthDate' | 'householdSize' | 'address' | 'city' | 'postalCode' | 'country';

export function draftFromDetails(details?: PersonalDetails | null): ProfileDraft {
  return {
    fullName: details?.fullName ?? '',
    phone: details?.phone ?? '',
    birthDate: details?.birthDate ?? '',
    gender: details?.gender ?? '',
    householdSize: details?.householdSize?.toString() ?? '',
    dietary: details?.dietaryPreferences ?? [],
    cuisines: details?.favoriteCuisines ?? [],
    orderTime: details?.preferredOrderTime ?? '',
    address: details?.address ?? '',
    city: details?.city ?? '',
    postalCode: details?.postalCode ?? '',
    country: details?.country ?? '',
    language: details?.preferredLanguage ?? '',
    marketing: details?.marketingConsent ?? true,
    jackpot: details?.jackpotPublic ?? false,
  };
}

/** What is other in a form than `before`. */
export function typedSince(before: ProfileDraft, now: ProfileDraft): Partial<ProfileDraft> {
  const fields = Object.entries(now).filter(
    ([field, value]) => !isSame(value, before[field as keyof ProfileDraft]),
  );
  return Object.fromEntries(fields);
}

/** What the service knows a choice by, and what the person reads. */
export type Option = readonly [value: string, label: string];

export const dietaryOptions: readonly Option[] = [
  ['vegetarian', 'Vegetariano'],
  ['vegan', 'Vegano'],
  ['gluten_free', 'Senza glutine'],
  ['lactose_free', 'Senza lattosio'],
  ['halal', 'Halal'],
  ['kosher', 'Kosher'],
];

export const cuisineOptions: readonly Option[] = [
  ['italian', 'Italiana'],
  ['chinese', 'Cinese'],
  ['japanese', 'Giapponese'],
  ['indian', 'Indiana'],
  ['mexican', 'Messicana'],
  ['mediterranean', 'Mediterranea'],
];

export const languageOptions: readonly Option[] = [
  ['it', 'Italiano'],
  ['fr', 'Français'],
  ['es', 'Español'],
  ['en', 'English'],
  ['nl', 'Nederlands'],
];

export const genderOptions: readonly Option[] = [
  ['male', 'Uomo'],
  ['female', 'Donna'],
  ['other', 'Altro (scelta)'],
  ['prefer_not_to_say', 'Preferisco non dirlo'],
];

export const orderTimeOptions: readonly Option[] = [
  ['morning', 'Mattina (7–11)'],
  ['lunch', 'Pranzo (12–14)'],
  ['afternoon', 'Pomeriggio (15–17)'],
  ['dinner', 'Cena (18–21)'],
  ['late_night', 'Tarda sera (22+)'],
];

const fieldRules: [TextField, PersonalProfileField, string][] = [
  ['fullName', 'full_name', 'Nome non valido o troppo lungo (massimo 100 caratteri).'],
  ['phone', 'phone', 'Telefono non valido o troppo lungo.'],
  ['address', 'address', 'Indirizzo non valido o troppo lungo.'],
  ['city', 'city', 'Città non valida o troppo lunga.'],
  ['postalCode', 'postal_code', 'CAP non valido o troppo lungo.'],
  ['country', 'country', 'Paese non valido o troppo lungo.'],
  ['birthDate', 'birth_date', 'Data non valida: usa AAAA-MM-GG e non nel futuro.'],
  ['householdSize', 'household_size', 'Inserisci un numero da 1 a 30.'],
];

export type FieldErrors = Partial<Record<TextField, string>>;

/** What keeps the draft from being saved, field by field. */
export function profileFieldErrors(draft: ProfileDraft): FieldErrors {
  const errors: FieldErrors = {};
  if (draft.fullName.trim() === '') errors.fullName = 'Inserisci nome e cognome: è obbligatorio.';
  for (const [field, change, text] of fieldRules) {
    const typed = draft[field].trim();
    if (typed && !passes({ [change]: change === 'household_size' ? householdSize(typed) : typed })) {
      errors[field] = text;
    }
  }
  return errors;
}

function passes(changes: Record<string, unknown>): boolean {
  try {
    validatePersonalProfileChanges(changes);
    return true;
  } catch {
    return false;
  }
}

/** The number that one or two digits write; anything else is none that the service takes. */
const householdSize = (typed: string) => (/^\d{1,2}$/.test(typed) ? Number(typed) : Number.NaN);

const plainTexts = [
  ['fullName', 'full_name'],
  ['phone', 'phone'],
  ['birthDate', 'birth_date'],
  ['gender', 'gender'],
  ['orderTime', 'preferred_order_time'],
  ['address', 'address'],
  ['city', 'city'],
  ['postalCode', 'postal_code'],
  ['country', 'country'],
  ['language', 'preferred_language'],
] as const;
const switches = [
  ['marketing', 'marketing_consent'],
  ['jackpot', 'allow_jackpot_public_display'],
] as const;
const tastes = [
  ['dietary', 'dietary_preferences'],
  ['cuisines', 'favorite_cuisines'],
] as const;

/** What turns the details into the draft; fails with "INVALID_PERSONAL_PROFILE" when the service can't take it. */
export function changesFromDraft(
  draft: ProfileDraft,
  details?: PersonalDetails | null,
): PersonalProfileChanges {
  const before = draftFromDetails(details);
  const changes: Record<string, unknown> = {};
  for (const [field, change] of plainTexts) {
    const typed = draft[field].trim();
    if (typed !== before[field]) changes[change] = typed || null;
  }
  for (const [field, change] of switches) {
    if (draft[field] !== before[field]) changes[change] = draft[field];
  }
  const household = draft.householdSize.trim();
  if (household !== before.householdSize)
    changes.household_size = household ? householdSize(household) : null;
  for (const [field, change] of tastes) {
    if (!sameTexts(draft[field], before[field])) changes[change] = draft[field];
  }
  return Object.keys(changes).length > 0 ? validatePersonalProfileChanges(changes) : {};
}

function sameTexts(one: string[], other: string[]): boolean {
  return one.length === other.length && one.every((text, place) => text === other[place]);
}
