/*
 * Fetches a member's profile, privacy view and data export, and hands on only replies whose form
 * and inner consistency have been checked. Each reader names its view and passes a validator to
 * readAccountView; a reply that breaks a rule ends as an ApiError with 502. The field tables serve
 * twice, as the check and as the list of what is copied into the result, so fields outside them
 * are dropped. personalDetails stands apart: it builds the same details from a record and turns
 * bad values into null instead of throwing.
 */
import {
  also,
  type Check,
  type Checked,
  distinct,
  flag,
  list,
  matching,
  maybe,
  nullable,
  object,
  oneOf,
  onlyFields,
  whole,
} from '#/core/checks/check';
import {
  avatar,
  bounded,
  date,
  type ExportDataset,
  exportDatasets,
  genders,
  instant,
  orderTimes,
  profileLanguages,
  record,
  uuid,
} from '#/core/checks/personalChecks';
import { ApiError } from '#/core/requests/apiError';
import type { GetToken, HttpClient } from '#/core/requests/exchange';
import { parsed } from '#/core/requests/parsed';
import { viewText } from '#/core/requests/viewRequest';
import { type DataState, dataState } from './dataState';

/**
 * Reads one of the account views that stand under "me". Nothing of a reply is used before `validate`
 * has accepted it; one longer than `limit` characters is not even parsed.
 */
export async function readAccountView<T>(
  origin: string,
  getToken: GetToken,
  signal: AbortSignal,
  parameters: { view: string; [name: string]: string | undefined },
  validate: (value: unknown) => T,
  request?: HttpClient,
  limit = 200_000,
): Promise<T> {
  const text = await viewText({ origin, path: 'me', parameters, getToken, signal, request });
  // A text of exactly `limit` characters still passes. A longer one becomes undefined and ends in
  // the same 502 as an undefined from `parsed`.
  const value = text.length > limit ? undefined : parsed(text);
  if (value === undefined) throw new ApiError(502);
  return validate(value);
}

const tastes = nullable(list(bounded(80), 30));

/**
 * One bad value in this table refuses the whole profile. A field added here is both checked and
 * copied, because rebuiltDetails uses the same table.
 */
const strictDetails = {
  fullName: nullable(bounded(100)),
  phone: nullable(bounded(40)),
  username: nullable(bounded(100)),
  birthDate: nullable(date),
  gender: nullable(oneOf(...genders)),
  householdSize: nullable(whole(1, 30)),
  dietaryPreferences: tastes,
  favoriteCuisines: tastes,
  preferredOrderTime: nullable(oneOf(...orderTimes)),
  address: nullable(bounded(500)),
  city: nullable(bounded(100)),
  postalCode: nullable(bounded(30)),
  country: nullable(bounded(100)),
  avatarUrl: nullable((value): value is string => avatar(value) !== null),
};

/** These came later: a value that the app doesn't know leaves the rest of the profile readable. */
const lenientDetails = {
  preferredLanguage: oneOf(...profileLanguages),
  marketingConsent: flag,
  jackpotPublic: flag,
};

/**
 * Only the strict fields are checked here. The lenient ones pass through unchecked and have to be
 * tested one by one in rebuiltDetails.
 */
const details = object(strictDetails);

/**
 * The lenient keys are present even when the reply lacks them; they are null then, not undefined.
 */
export type PersonalDetails = Checked<typeof details> & {
  [K in keyof typeof lenientDetails]: Checked<(typeof lenientDetails)[K]> | null;
};

const profileFields = {
  accountId: uuid,
  memberId: nullable(uuid),
  displayName: bounded(200),
  email: bounded(254),
  locale: bounded(40),
  detailsState: dataState,
  details: nullable(details),
  editing: oneOf('read_only', 'editable'),
  revision: maybe(whole(0)),
};

/**
 * These rules tie fields together that are each sound alone. Details come exactly with the state
 * "ready": "ready" without details is refused, and so is "unavailable" with them.
 */
const profile = also(object(profileFields), (view) => {
  const isReady = view.detailsState === 'ready';
  const isEditable = view.editing === 'editable';
  if (isReady !== (view.details !== null)) return false;
  // A missing revision and a null one count the same, but 0 is a real revision. "read_only" with
  // revision 3 is refused, as is "editable" without one.
  if (isEditable !== (view.revision != null)) return false;
  // Without a member there can be neither details nor editing: a null memberId passes with
  // "not_provisioned" and "read_only", but not with "ready".
  return view.memberId !== null || (!isReady && !isEditable);
});

export type PersonalProfileView = Omit<Checked<typeof profile>, 'details' | 'revision'> & {
  details: PersonalDetails | null;
  /** What a change must name; null while the profile can't be changed here. */
  revision: number | null;
};

/**
 * The copied fields are spread first, so that the rebuilt details and the revision, with undefined
 * turned into null, replace the raw ones.
 */
export function validatePersonalProfile(value: unknown): PersonalProfileView {
  if (!profile(value)) throw new ApiError(502);
  return {
    ...onlyFields(profileFields, value),
    details: value.details && rebuiltDetails(value.details),
    revision: value.revision ?? null,
  };
}

/**
 * The cast is needed because the checked type doesn't know the lenient keys. A language outside
 * the list becomes null here and the other details stay.
 */
function rebuiltDetails(value: Checked<typeof details>): PersonalDetails {
  const { preferredLanguage, marketingConsent, jackpotPublic } = value as Record<string, unknown>;
  return {
    ...onlyFields(strictDetails, value),
    preferredLanguage: orNull(lenientDetails.preferredLanguage, preferredLanguage),
    marketingConsent: orNull(flag, marketingConsent),
    jackpotPublic: orNull(flag, jackpotPublic),
  };
}

function orNull<T>(check: Check<T>, value: unknown): T | null {
  return check(value) ? value : null;
}

/**
 * Text of nothing but spaces counts as not given. The text itself isn't trimmed, so outer spaces
 * are kept and count towards the bound.
 */
const written = (most: number) => also(bounded(most), (text) => text.trim() !== '');

/** The details from a record with the keys under which changes are sent. What breaks its bound becomes null. */
export function personalDetails(raw: unknown, phone: unknown, username: unknown): PersonalDetails {
  // Anything but a record is read as an empty one. Phone and username come separately and are
  // still used then.
  const given = record(raw) ? raw : {};
  // The list stands or falls as a whole: one entry of 81 characters, or a 31st entry, makes it
  // null.
  const plainTastes = list((item): item is string => typeof item === 'string' && item.length <= 80, 30);
  return {
    fullName: orNull(written(100), given.full_name),
    phone: orNull(written(40), phone),
    username: orNull(written(100), username),
    birthDate: orNull(date, given.birth_date),
    gender: orNull(oneOf(...genders), given.gender),
    householdSize: orNull(whole(1, 30), given.household_size),
    dietaryPreferences: orNull(plainTastes, given.dietary_preferences),
    favoriteCuisines: orNull(plainTastes, given.favorite_cuisines),
    preferredOrderTime: orNull(oneOf(...orderTimes), given.preferred_order_time),
    address: orNull(written(500), given.address),
    city: orNull(written(100), given.city),
    postalCode: orNull(written(30), given.postal_code),
    country: orNull(written(100), given.country),
    avatarUrl: avatar(given.avatar_url),
    preferredLanguage: orNull(lenientDetails.preferredLanguage, given.preferred_language),
    marketingConsent: orNull(flag, given.marketing_consent),
    jackpotPublic: orNull(flag, given.allow_jackpot_public_display),
  };
}

const dataset = { id: oneOf(...exportDatasets), state: dataState };

/**
 * The least and the greatest length are both the number of known datasets, and no id may repeat,
 * so each dataset is there exactly once, in any order. Two entries for "orders" could have the
 * right length but fail on the repeated id.
 */
const privacy = also(
  object({
    profile,
    collectedAt: instant,
    datasets: list(object(dataset), exportDatasets.length, exportDatasets.length),
    omitted: list(bounded(100), 30),
  }),
  ({ datasets }) => distinct(datasets.map(({ id }) => id)),
);

export type PersonalPrivacyView = Omit<Checked<typeof privacy>, 'profile'> & { profile: PersonalProfileView };

/**
 * The profile inside has already passed as part of `privacy`; validatePersonalProfile is called
 * for its rebuilding, which drops unlisted fields and nulls unknown lenient values.
 */
export function validatePrivacyData(value: unknown): PersonalPrivacyView {
  if (!privacy(value)) throw new ApiError(502);
  return {
    profile: validatePersonalProfile(value.profile),
    collectedAt: value.collectedAt,
    datasets: value.datasets.map((entry) => onlyFields(dataset, entry)),
    omitted: [...value.omitted],
  };
}

/**
 * Amounts stay strings, since up to 100 digits are more than a number can hold exactly. A sign or
 * a decimal point is refused; leading zeros pass.
 */
const digits = matching(/^\d{1,100}$/);
const entry = { id: uuid, createdAt: instant };

/**
 * The keys must be the dataset names: the `dataset` of a page picks the table by which its items
 * are checked and copied.
 */
const exportItems = {
  consents: {
    ...entry,
    documentType: bounded(100),
    documentVersion: bounded(100),
    withdrawnAt: nullable(instant),
  },
  transactions: {
    ...entry,
    direction: oneOf('credit', 'debit'),
    kind: bounded(100),
    points: digits,
    level: nullable(whole(1, 5)),
    orderId: nullable(uuid),
  },
  orders: {
    ...entry,
    amountMinor: digits,
    currency: bounded(3),
    pointsSpent: digits,
    cashbackPoints: digits,
    status: bounded(100),
  },
  audit: { ...entry, eventType: bounded(100), entityType: bounded(100) },
};

/**
 * Takes the value type out of each check, so that the item types follow the table by themselves.
 */
type Fields<S> = { [K in keyof S]: S[K] extends Check<infer T> ? T : never };
type Page<D extends ExportDataset> = {
  accountId: string;
  dataset: D;
  asOf: string;
  state: DataState;
  items: Fields<(typeof exportItems)[D]>[];
  nextCursor: string | null;
};

/** One page of the export; `dataset` tells which fields its items have. */
export type PersonalExportPage = { [D in ExportDataset]: Page<D> }[ExportDataset];

/**
 * Items are checked here only for id and time, as their other fields depend on `dataset`.
 * exportPage checks the rest.
 */
const exportFields = {
  accountId: uuid,
  dataset: oneOf(...exportDatasets),
  asOf: instant,
  state: dataState,
  items: list(object(entry), 50),
  nextCursor: nullable(uuid),
};

const exportPage = also(object(exportFields), ({ dataset, state, items, nextCursor }) => {
  if (state !== 'ready') return items.length === 0 && nextCursor === null;
  // A cursor has to be the id of the last item: after items a and b, "b" or null passes and "a"
  // doesn't. An empty page gives undefined for the last id, so only null passes there.
  return (
    items.every(object(exportItems[dataset])) &&
    distinct(items.map(({ id }) => id)) &&
    (nextCursor === null || nextCursor === items.at(-1)?.id)
  );
});

export function validatePersonalExport(value: unknown): PersonalExportPage {
  if (!exportPage(value)) throw new ApiError(502);
  // The compiler can't link an item to its dataset here, hence the casts; exportPage has already
  // matched the two.
  const items = value.items.map((item) => onlyFields(exportItems[value.dataset], item as never));
  return { ...onlyFields(exportFields, value), items } as PersonalExportPage;
}

export function readPersonalProfile(
  origin: string,
  getToken: GetToken,
  signal: AbortSignal,
  request?: HttpClient,
): Promise<PersonalProfileView> {
  return readAccountView(origin, getToken, signal, { view: 'profile' }, validatePersonalProfile, request);
}

export function readPersonalPrivacy(
  origin: string,
  getToken: GetToken,
  signal: AbortSignal,
  request?: HttpClient,
): Promise<PersonalPrivacyView> {
  return readAccountView(origin, getToken, signal, { view: 'privacy' }, validatePrivacyData, request);
}

/** `asOf` is the `collectedAt` of the privacy view, so that all pages show the same moment. */
export async function readPersonalExportPage(
  origin: string,
  getToken: GetToken,
  signal: AbortSignal,
  dataset: ExportDataset,
  asOf: string,
  beforeId?: string,
  request?: HttpClient,
): Promise<PersonalExportPage> {
  // Unsound arguments end in 400 before anything is sent. `beforeId` may be left out, but an empty
  // string is refused.
  const isSound =
    exportDatasets.includes(dataset) && instant(asOf) && (beforeId === undefined || uuid(beforeId));
  if (!isSound) throw new ApiError(400);
  const parameters = { view: 'export', dataset, asOf, beforeId };
  return readAccountView(origin, getToken, signal, parameters, validatePersonalExport, request);
}
