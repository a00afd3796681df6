/*
 * Checks and carries what passes between the support pages and the service. The checks, the types
 * and the validators' copies are drawn from shared field tables. Lists and threads are read
 * through readAccountView and accepted whole or refused with INVALID_SUPPORT_RESPONSE. Commands
 * have one gate, supportCommand, which useSupport gives to its store and sendSupportCommand calls
 * before sending.
 */
import {
  also,
  type Checked,
  distinct,
  either,
  exactObject,
  flag,
  holding,
  list,
  nullable,
  object,
  oneOf,
  onlyFields,
  whole,
} from '#/core/checks/check';
import { bounded, instant, unwritable, uuid } from '#/core/checks/personalChecks';
import { CommandFailure, ownCommand } from '#/core/requests/confirmedCommand';
import { errorText } from '#/core/requests/errorText';
import type { GetToken, HttpClient } from '#/core/requests/exchange';
import { readAccountView } from '#/member/accountViews';
import { dataState } from '#/member/dataState';

/** What a request can be about; one about a store names it. */
export const supportKinds = ['general', 'pv_specific', 'order'] as const;
/**
 * Drawn from the array that the check also uses, so type and check cannot drift apart.
 */
export type SupportKind = (typeof supportKinds)[number];

export const supportStatuses = ['open', 'in_progress', 'waiting_customer', 'resolved', 'closed'] as const;
export type SupportStatus = (typeof supportStatuses)[number];

/**
 * Null means not rated: on that value the thread page offers the stars for a resolved
 * conversation.
 */
const rating = nullable(whole(1, 5));

/**
 * Kept apart from the check made of it, because onlyFields needs the same table for copying a row.
 */
const conversationFields = {
  id: uuid,
  kind: oneOf(...supportKinds),
  subject: bounded(200),
  merchantName: nullable(bounded(200)),
  status: oneOf(...supportStatuses),
  lastMessage: nullable(bounded(4000)),
  lastMessageAt: nullable(instant),
  lastMessageFrom: nullable(oneOf('customer', 'support')),
  /** Messages that the member has not read. */
  unreadCustomer: whole(0, 1_000_000),
  rating,
  createdAt: instant,
};
const merchantFields = { id: uuid, name: bounded(200) };
const conversation = object(conversationFields);
const merchant = object(merchantFields);

export type SupportConversation = Checked<typeof conversation>;
export type SupportMerchant = Checked<typeof merchant>;

/**
 * The pages use the ids as keys and useSupport looks conversations up by them, so two rows with
 * one id make the whole reply invalid.
 */
const hasOwnIds = (rows: { id: string }[]) => distinct(rows.map(({ id }) => id));

const listFields = {
  accountId: uuid,
  state: dataState,
  items: also(list(conversation, 100), hasOwnIds),
  /** The stores that a request may be about. */
  merchants: also(list(merchant, 200), hasOwnIds),
};
/**
 * A list in another state than ready must be empty: not_migrated with one conversation and no
 * stores gives 1 + 0, which is not 0, and is refused.
 */
const chatList = also(
  object(listFields),
  ({ state, items, merchants }) => state === 'ready' || items.length + merchants.length === 0,
);

export type SupportChatList = Checked<typeof chatList>;

const messageFields = {
  id: uuid,
  senderType: oneOf('customer', 'support', 'system'),
  senderName: bounded(200),
  content: bounded(4000),
  createdAt: instant,
};
const message = object(messageFields);

export type SupportThreadItem = Checked<typeof message>;

const threadFields = {
  conversationId: uuid,
  state: dataState,
  subject: bounded(200),
  status: oneOf(...supportStatuses),
  rating,
  canReply: flag,
  items: also(list(message, 200), hasOwnIds),
};
/**
 * canReply repeats what the status says and must agree with it: true for waiting_customer, false
 * for closed.
 */
const thread = also(
  object(threadFields),
  ({ status, canReply }) => canReply === (status !== 'resolved' && status !== 'closed'),
);

export type SupportThread = Checked<typeof thread>;

const invalid = () => new Error('INVALID_SUPPORT_RESPONSE');

export function validateSupportList(value: unknown): SupportChatList {
  if (!chatList(value)) throw invalid();
  // items and merchants come after the spread, so the rows copied field by field replace those
  // taken over with the rest.
  return {
    ...onlyFields(listFields, value),
    items: value.items.map((row) => onlyFields(conversationFields, row)),
    merchants: value.merchants.map((row) => onlyFields(merchantFields, row)),
  };
}

export function validateSupportThread(value: unknown): SupportThread {
  if (!thread(value)) throw invalid();
  return {
    ...onlyFields(threadFields, value),
    items: value.items.map((row) => onlyFields(messageFields, row)),
  };
}

export function readSupportList(
  origin: string,
  getToken: GetToken,
  signal: AbortSignal,
  request?: HttpClient,
): Promise<SupportChatList> {
  const parameters = { view: 'supportChat' };
  return readAccountView(origin, getToken, signal, parameters, validateSupportList, request, 400_000);
}

export async function readSupportThread(
  origin: string,
  getToken: GetToken,
  signal: AbortSignal,
  conversationId: string,
  request?: HttpClient,
): Promise<SupportThread> {
  // Checked before anything is asked of the service; as the function is async, the caller gets a
  // rejected promise.
  if (!uuid(conversationId)) throw new SupportError('INVALID_SAVED_COMMAND');
  const parameters = { view: 'supportThread', conversationId };
  return readAccountView(origin, getToken, signal, parameters, validateSupportThread, request, 900_000);
}

export class SupportError extends CommandFailure {
  override name = 'SupportError';
}

/**
 * The text is judged as it stands, not trimmed: 4000 characters pass for a message and 4001 do
 * not, spaces alone fail, and a tab or line break passes where the control character U+0007 does
 * not.
 */
const written =
  (most: number) =>
  (value: unknown): value is string =>
    typeof value === 'string' && value.length <= most && value.trim() !== '' && !unwritable.test(value);

const creation = { requestKey: uuid, action: oneOf('create'), subject: written(200) };
const about = { requestKey: uuid, conversationId: uuid };

/**
 * The shapes are exact, so a field too many is refused: merchantId goes with pv_specific and no
 * other type, rating with rate alone.
 */
const command = either(
  exactObject({ ...creation, type: oneOf('general', 'order') }),
  exactObject({ ...creation, type: oneOf('pv_specific'), merchantId: uuid }),
  exactObject({ ...about, action: oneOf('send'), content: written(4000) }),
  exactObject({ ...about, action: oneOf('markRead', 'close') }),
  exactObject({ ...about, action: oneOf('rate'), rating: whole(1, 5) }),
);

export type SupportCommand = Checked<typeof command>;

export function supportCommand(value: unknown): SupportCommand {
  if (!command(value)) throw new SupportError('INVALID_SAVED_COMMAND');
  return value;
}

/**
 * Ties the confirmation to the action sent: a reply that names close does not confirm a send.
 */
const answerTo = (action: SupportCommand['action']) =>
  also(object({ conversationId: uuid }), holding({ action }));

/** Gives the conversation that the command was about, or has begun. */
export async function sendSupportCommand(
  origin: string,
  getToken: GetToken,
  value: SupportCommand,
  request?: HttpClient,
): Promise<{ conversationId: string }> {
  // Checked despite its type, since act in useSupport builds the command with a cast.
  const body = supportCommand(value);
  const { conversationId } = await ownCommand({
    origin,
    path: '/api/mobile/v1/personal-support',
    getToken,
    body,
    request,
    ms: 15_000,
    confirmation: answerTo(body.action),
    unavailable: 'PERSONAL_SUPPORT_UNAVAILABLE',
    Failure: SupportError,
  });
  return { conversationId };
}

/**
 * The text for PERSONAL_SUPPORT_UNAVAILABLE promises that the phone keeps the operation; isFinal
 * in useSupport must go on sparing that code for this to hold.
 */
const texts = {
  UNAUTHENTICATED: 'Accesso scaduto. Esci e accedi di nuovo.',
  INVALID_SUPPORT: 'Controlla il testo: oggetto e messaggio non possono essere vuoti.',
  SUPPORT_CLOSED: 'La conversazione è chiusa: apri una nuova richiesta.',
  SUPPORT_NOT_RATABLE: 'Questa conversazione non può essere valutata.',
  SUPPORT_LIMIT: 'Hai troppe richieste aperte. Chiudi quelle risolte prima di crearne altre.',
  SUPPORT_NOT_FOUND: 'Conversazione non trovata.',
  NETWORK_PROFILE_REQUIRED: 'Il profilo non è ancora collegato a questo account.',
  IDEMPOTENCY_CONFLICT: 'Richiesta già usata con dati diversi. Ripeti l’operazione.',
  RESULT_UNKNOWN: 'Nessuna risposta dal servizio. L’operazione è salvata sul telefono: riprova l’invio.',
  PERSONAL_SUPPORT_UNAVAILABLE:
    'Il supporto in app non è ancora attivo su questo servizio. L’operazione è salvata sul telefono.',
};

export function supportMessage(error: unknown): string {
  return errorText(error, texts, 'Servizio non disponibile. Riprova.');
}
