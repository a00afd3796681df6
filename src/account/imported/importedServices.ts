/*
 * Reads one section of a member's imported history and turns the untyped reply into a checked
 * view. The envelope is checked first, because its section decides which kinds of record may
 * follow; then come the single records, then the rules between them. One breach throws, so screens
 * get a whole view or none. They pick what they show with recordsOf.
 */
import {
  also,
  type Check,
  coordinates,
  distinct,
  flag,
  list,
  matching,
  maybe,
  nullable,
  object,
  oneOf,
  optional,
} from '#/core/checks/check';
import { bounded, instant, record, uuid } from '#/core/checks/personalChecks';
import { ApiError } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { readAccountView } from '#/member/accountViews';
import { type DataState, dataState } from '#/member/dataState';

export const serviceSections = ['support', 'social', 'slack', 'onboarding'] as const;
export type ServiceSection = (typeof serviceSections)[number];

/**
 * Satisfies demands an entry for each section yet keeps the literal names, from which ServiceKind
 * is derived.
 */
const kinds = {
  support: ['support_conversation', 'support_message'],
  social: ['friend', 'friend_request', 'meeting', 'person_location', 'store_location', 'location_status'],
  slack: ['slack'],
  onboarding: ['application'],
} as const satisfies Record<ServiceSection, readonly string[]>;

export type ServiceKind = (typeof kinds)[ServiceSection][number];

/** One thing that came from the former platform. What its kind doesn't have is null. */
export type ServiceRecord = {
  id: string;
  kind: ServiceKind;
  name: string;
  status: string | null;
  at: string | null;
  content: string | null;
  conversationId: string | null;
  direction: 'incoming' | 'outgoing' | null;
  latitude: number | null;
  longitude: number | null;
  connected: boolean | null;
  sharing: boolean | null;
  visibility: 'everyone' | 'friends_only' | 'friends_of_friends' | null;
};

export type PersonalServicesView = {
  accountId: string;
  section: ServiceSection;
  state: DataState;
  /**
   * Null unless state is 'ready', in which case it is always set; records can be filled only then.
   */
  exportedAt: string | null;
  records: ServiceRecord[];
  mode: 'read_only_snapshot';
};

const id = matching(/^[A-Za-z0-9_-]{1,128}$/);
const content = bounded(20_000);

const common = {
  id,
  name: bounded(300),
  status: maybe(bounded(80)),
  at: maybe(instant),
  conversationId: maybe(id),
  // Notes of the staff are not for the member: a reply that brings one is not shown at all.
  is_internal_note: optional(oneOf(false)),
};

/** What each kind has beside the common fields. */
const own: Record<ServiceKind, Record<string, Check<unknown>>> = {
  support_conversation: {},
  support_message: { conversationId: id, content },
  friend: { conversationId: maybe(id) },
  friend_request: { conversationId: maybe(id), direction: oneOf('incoming', 'outgoing') },
  meeting: { conversationId: maybe(id) },
  person_location: coordinates,
  store_location: coordinates,
  location_status: { sharing: flag, visibility: oneOf('everyone', 'friends_only', 'friends_of_friends') },
  slack: { connected: flag },
  application: { content: maybe(content) },
};

/**
 * A kind's own fields are spread last and replace the common ones. So a support_message must have
 * a conversationId, though the common check lets it be absent.
 */
const checks = new Map(
  Object.entries(own).map(([kind, fields]) => [kind as ServiceKind, object({ ...common, ...fields })]),
);

/**
 * A field added to own must be added here as well. Otherwise it is checked but never copied, and
 * the cast in serviceRecord hides the gap from the compiler.
 */
const ownFields = [
  'content',
  'conversationId',
  'direction',
  'latitude',
  'longitude',
  'connected',
  'sharing',
  'visibility',
] as const;

export function serviceRecord(raw: unknown, section: ServiceSection): ServiceRecord {
  // The kind is sought only among those of the section, so a support_conversation in a 'slack'
  // reply is refused however well formed it is.
  const kind = record(raw) && kinds[section].find((known) => known === raw.kind);
  if (!kind || !checks.get(kind)?.(raw)) throw new Error('INVALID_SERVICE_SOURCE');
  const { id, name, status = null, at = null } = raw;
  // Fields the kind doesn't own become null even if the reply has them: a friend sent with
  // latitude 3 gets latitude null. An owned field that is absent becomes null too.
  const rest = ownFields.map((field) => [
    field,
    field in own[kind] ? ((raw as Record<string, unknown>)[field] ?? null) : null,
  ]);
  return { id, kind, name, status, at, ...Object.fromEntries(rest) } as ServiceRecord;
}

/**
 * At most 2000 records; 2001 are refused before a single one is checked.
 */
const rawRecords = list(record, 2000);

export function serviceRecords(raw: unknown, section: ServiceSection): ServiceRecord[] {
  if (!rawRecords(raw)) throw new Error('INVALID_SERVICE_SOURCE');
  const records = raw.map((entry) => serviceRecord(entry, section));
  // A message may only point to a conversation in the same reply. In the other sections there are
  // no messages, and every() on an empty list is true.
  const conversations = new Set(recordsOf(records, 'support_conversation').map(({ id }) => id));
  // The kind is part of the key, so a conversation and a message may both have id 't', but two
  // conversations may not.
  const isWhole =
    distinct(records.map(({ kind, id }) => `${kind} ${id}`)) &&
    recordsOf(records, 'support_message').every(({ conversationId }) =>
      conversations.has(conversationId as string),
    );
  if (!isWhole) throw new Error('INVALID_SERVICE_SOURCE');
  return records;
}

/**
 * Gives a new array in the order of the reply. Its type isn't narrowed to the kind, so callers
 * still meet nullable fields.
 */
export function recordsOf(records: ServiceRecord[], kind: ServiceKind): ServiceRecord[] {
  return records.filter((entry) => entry.kind === kind);
}

const envelope = object({
  accountId: uuid,
  section: oneOf(...serviceSections),
  state: dataState,
  exportedAt: nullable(instant),
  mode: oneOf('read_only_snapshot'),
});

/**
 * A date must come with 'ready' and with no other state. For 'unavailable' with a date, false ===
 * true fails, and the reply is refused.
 */
const isDated = also(envelope, ({ state, exportedAt }) => (state === 'ready') === (exportedAt !== null));

export function validatePersonalServices(reply: unknown): PersonalServicesView {
  if (!envelope(reply)) throw new Error('INVALID_SERVICES_RESPONSE');
  const { accountId, section, state, exportedAt, mode } = reply;
  // The envelope doesn't check records, hence the cast to unknown. They must be a list even when
  // the state isn't 'ready', and then an empty one.
  const records = serviceRecords((reply as { records?: unknown }).records, section);
  const isEmpty = records.length === 0;
  if (!isDated(reply) || (state !== 'ready' && !isEmpty)) throw new Error('INVALID_SERVICES_RESPONSE');
  return { accountId, section, state, exportedAt, records, mode };
}

export async function readPersonalServices(
  origin: string,
  getToken: GetToken,
  signal: AbortSignal,
  section: ServiceSection,
): Promise<PersonalServicesView> {
  const parameters = { view: section };
  const validate = validatePersonalServices;
  const view = await readAccountView(origin, getToken, signal, parameters, validate, undefined, 2_000_000);
  // The validator can't know which section was asked for, so a reply that is valid but about
  // another one is turned away here.
  if (view.section !== section) throw new ApiError(502);
  return view;
}
