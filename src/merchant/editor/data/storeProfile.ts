import { also, type Check, either, maybe, number, object, optional, text } from '#/core/checks/check';
import { isSame } from '#/core/kept/kept';
import { codeOf, errorText } from '#/core/requests/errorText';
import { mayBeDone } from '#/core/requests/mayBeDone';
import type { OpeningWeek, SpecialDay } from '#/shop/service/shopTime';
import { changeFailure, type StoreAccess, storeRequest } from '../../storeRequest';
import { structuredDay, weekOf } from './openingHours';
import { typedNumber } from './typedNumber';

type Text = string | null | undefined;
type Amount = number | null | undefined;

/** A store as its owner sees it. */
export type StoreProfile = {
  /** False as long as the store's data are only a checked copy: they can be read, and not changed. */
  native: boolean;
  /** Names the state that a change is built on; it goes back as it came. */
  revision?: string | number | null;
  business_name: string;
  address?: Text;
  postal_code?: Text;
  city?: Text;
  phone?: Text;
  email?: Text;
  accepts_delivery?: boolean;
  delivery_radius_km?: Amount;
  /** In euros, as the fee. */
  min_order_amount?: Amount;
  delivery_fee?: Amount;
  latitude?: Amount;
  longitude?: Amount;
  orders_paused_until?: Text;
  delivery_paused_until?: Text;
  schedule: {
    slot_enabled?: boolean;
    accepts_preorders?: boolean;
    slot_duration_minutes?: Amount;
    slot_capacity?: Amount;
    opening_hours_structured?: OpeningWeek | null;
    special_hours?: SpecialDay[] | null;
  };
};

type FieldRule =
  | [stored: (profile: StoreProfile) => Text]
  | [stored: (profile: StoreProfile) => Amount, sent: (typed: number) => number];

const cents = (euros: number) => Math.round(euros * 100);

/** What people write in, named as it is sent: what the store has there, and how a number is sent. */
const profileFields = {
  address: [({ address }) => address],
  city: [({ city }) => city],
  postalCode: [({ postal_code }) => postal_code],
  phone: [({ phone }) => phone],
  email: [({ email }) => email],
  deliveryRadiusKm: [({ delivery_radius_km }) => delivery_radius_km, Number],
  minOrderMinor: [({ min_order_amount }) => min_order_amount, cents],
  deliveryFeeMinor: [({ delivery_fee }) => delivery_fee, cents],
  slotDurationMinutes: [({ schedule }) => schedule.slot_duration_minutes, Math.round],
  slotCapacity: [({ schedule }) => schedule.slot_capacity, Math.round],
} satisfies Record<string, FieldRule>;

export type ProfileField = keyof typeof profileFields;
type DataPatch = { [Field in ProfileField]: (typeof profileFields)[Field] extends [unknown] ? Text : number };

export type SwitchPatch =
  { acceptsDelivery: boolean } | { slotEnabled: boolean } | { acceptsPreorders: boolean };

export type StoreProfilePatch =
  | DataPatch
  | SwitchPatch
  | { openingHours: OpeningWeek | null; specialHours: SpecialDay[] }
  | { latitude: number; longitude: number };

const shown = maybe(either(text(), number()));
const coordinate = maybe(number());

/** What can't be shown in any other form; the rest is taken as it comes. */
const fields = also(
  object({ latitude: coordinate, longitude: coordinate, schedule: optional(object({})) }),
  (told) =>
    Object.values(profileFields).every(([stored]) =>
      shown(stored({ schedule: {}, ...told } as StoreProfile)),
    ),
) as Check<unknown> as Check<Partial<StoreProfile>>;

/** What a reply tells of a store: all of it, or only what was changed. */
export function receivedFields(reply: unknown): Partial<StoreProfile> {
  if (!fields(reply)) throw new Error('SERVICE_UNAVAILABLE');
  return reply;
}

function received(reply: unknown): StoreProfile {
  const profile = receivedFields(reply);
  if (!profile.schedule) throw new Error('SERVICE_UNAVAILABLE');
  return profile as StoreProfile;
}

export async function readProfile(store: StoreAccess, signal?: AbortSignal): Promise<StoreProfile> {
  return received(await storeRequest(store, 'profile', {}, signal));
}

/**
 * The store after a change whose answer never came, or that a colleague's change kept out: it tells whether the
 * change was made, and lets the next one count. Undefined after another refusal, or when the store can't be read.
 */
export async function profileAfter(failure: unknown, store: StoreAccess): Promise<StoreProfile | undefined> {
  if (!mayBeDone(failure) && !needsReload(codeOf(failure))) return undefined;
  return readProfile(store).catch(() => undefined);
}

export async function updateProfile(
  store: StoreAccess,
  expectedRevision: StoreProfile['revision'],
  patch: StoreProfilePatch,
): Promise<StoreProfile> {
  return received(await storeRequest(store, 'updateProfile', { expectedRevision, patch }));
}

/** What was typed; a field that nobody touched shows what the store has. */
export type TypedFields = Partial<Record<ProfileField, string>>;

export function fieldText(
  field: ProfileField,
  typed: TypedFields,
  profile: StoreProfile | undefined,
): string {
  return typed[field] ?? String((profile && profileFields[field][0](profile)) ?? '');
}

/** Whether the fields of both show the same. */
export function hasSameFields(one: StoreProfile, other: StoreProfile): boolean {
  return Object.values(profileFields).every(([stored]) => stored(one) === stored(other));
}

/** When a store is open: null for one that tells no hours, and its single days. */
export type StoreHours = { week: OpeningWeek | null; special: SpecialDay[] };

export function hoursOf({ schedule }: StoreProfile): StoreHours {
  const { opening_hours_structured: week, special_hours: special } = schedule;
  return {
    week: week ? weekOf((key) => structuredDay(week[key])) : null,
    special: (special ?? []).map(({ date, ...day }) => ({ date, ...structuredDay(day) })),
  };
}

/** All fields as they are sent. The service refuses what is no number, which goes as null. */
export function dataPatch(profile: StoreProfile, typed: TypedFields): DataPatch {
  const fields = Object.entries(profileFields).map(([field, [stored, sent]]) => {
    const value = typed[field as ProfileField] ?? stored(profile);
    return [field, sent ? sent(typedNumber(String(value ?? ''))) : value];
  });
  return Object.fromEntries(fields);
}

/** Whether the store is as the change wanted it. */
export function showsPatch(profile: StoreProfile, patch: StoreProfilePatch): boolean {
  const { schedule } = profile;
  const { week, special } = hoursOf(profile);
  const shown: Record<string, unknown> = {
    ...dataPatch(profile, {}),
    acceptsDelivery: profile.accepts_delivery === true,
    slotEnabled: schedule.slot_enabled === true,
    acceptsPreorders: schedule.accepts_preorders !== false,
    openingHours: week,
    specialHours: special,
  };
  return Object.entries(patch).every(([field, wanted]) => isSame(shown[field] ?? '', wanted ?? ''));
}

const unreachable = 'Servizio non raggiungibile. Controlla la connessione e riprova.';

const texts: Record<string, string> = {
  SHOP_FORBIDDEN: 'Solo il titolare o un amministratore può modificare questi dati.',
  PROFILE_CHANGED: 'Il profilo è stato modificato altrove: ho ricaricato i dati, riprova.',
  INVALID_PROFILE: 'Dati non validi: controlla indirizzo, CAP, città e i valori numerici.',
  PROFILE_NOT_MIGRATED: 'Questo punto vendita non è ancora attivo in ZEFO.',
  SERVICE_UNAVAILABLE: unreachable,
  INVALID_HOURS: 'Controlla gli orari: formato HH:MM, almeno una fascia per i giorni aperti.',
};

/** What was typed gave way to what a colleague has changed. */
export const overtaken = texts.PROFILE_CHANGED as string;

/** Whatever kept the data from being read, nothing was being saved. */
export function readingMessage(failure: unknown): string {
  return errorText(failure, texts, unreachable);
}

export function profileMessage(failure: unknown, wasLookedUp: boolean): string {
  return changeFailure(failure, texts, { wasLookedUp });
}

export function needsReload(code: string): boolean {
  return code === 'PROFILE_CHANGED';
}
