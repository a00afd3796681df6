import { unanswered } from '#/core/requests/apiError';
import { CashRequestError, cashRequest, soundReader } from '#/core/requests/commands';
import { errorText } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import {
  type SchedulingAction,
  type SchedulingCommand,
  validateSchedulingCommand,
} from './schedulingCommands';
import { confirms, type SchedulingReceipt } from './schedulingReceipt';
import {
  type ScheduleSnapshot,
  type SchedulingContext,
  type SchedulingRequestsPage,
  type SwapOptionsPage,
  scheduleSnapshot,
  schedulingContext,
  schedulingRequestsPage,
  swapOptionsPage,
} from './schedulingRecords';

const unsound = 'INVALID_SCHEDULING_RESPONSE';
const read = soundReader('employee-scheduling', unsound);

/** A store's schedule as its manager works on it, or as one of its people sees their own. */
export type SchedulingScope = {
  origin: string;
  actorId: string;
  merchantId: string;
  /** The person's own profile; null for a manager. */
  profileId: string | null;
  mode: 'manager' | 'self';
};

/** The stores that the person may plan, and their own places in stores' staff. */
export async function readSchedulingContext(
  origin: string,
  getToken: GetToken,
  actorId?: string,
): Promise<SchedulingContext> {
  const context = await read({ origin, actorId }, getToken, { action: 'context' }, schedulingContext);
  if (actorId && context.actorId !== actorId) throw unverified();
  return context;
}

export async function readSchedulingSchedule(
  scope: SchedulingScope,
  getToken: GetToken,
  fromDate: string,
  toDate: string,
): Promise<ScheduleSnapshot> {
  const { merchantId, profileId, mode } = scope;
  const own = profileId === null ? {} : { profileId };
  const command = { action: 'schedule', merchantId, view: mode, ...own, fromDate, toDate };
  const snapshot = await read(scope, getToken, command, scheduleSnapshot);
  const isAsked =
    isOf(scope, snapshot) &&
    snapshot.profileId === profileId &&
    snapshot.view === mode &&
    snapshot.fromDate === fromDate &&
    snapshot.toDate === toDate;
  if (!isAsked || (mode === 'self' && !isOwn(snapshot, profileId))) throw unverified();
  return snapshot;
}

/** Of all days; the next page is asked for by the cursor of the one before. */
export async function readSchedulingRequests(
  scope: SchedulingScope,
  getToken: GetToken,
  cursor?: string,
): Promise<SchedulingRequestsPage> {
  const { merchantId, profileId } = scope;
  const own = profileId === null ? {} : { profileId };
  const command = { action: 'requests', merchantId, ...own, ...(cursor && { cursor }) };
  const page = await read(scope, getToken, command, schedulingRequestsPage);
  if (!isOf(scope, page)) throw unverified();
  return page;
}

/** The plans that one of the store's people may exchange for another. */
export async function readSwapOptions(
  scope: SchedulingScope,
  getToken: GetToken,
  fromDate: string,
  toDate: string,
  cursor?: string,
): Promise<SwapOptionsPage> {
  const { merchantId, profileId } = scope;
  const command = {
    action: 'swapOptions',
    merchantId,
    profileId,
    fromDate,
    toDate,
    ...(cursor && { cursor }),
  };
  const page = await read(scope, getToken, command, swapOptionsPage);
  if (!isOf(scope, page) || page.profileId !== profileId) throw unverified();
  return page;
}

function isOf(scope: SchedulingScope, reply: { actorId: string; merchantId: string }): boolean {
  return reply.actorId === scope.actorId && reply.merchantId === scope.merchantId;
}

function isOwn({ profiles, plans, legacyRequests }: ScheduleSnapshot, profileId: string | null): boolean {
  return [...profiles, ...plans, ...legacyRequests].every((record) => record.profileId === profileId);
}

function unverified(): Error {
  return new Error(unsound);
}

const selfActions: SchedulingAction[] = ['applyCalendar', 'applyOpenShift', 'requestSwap', 'withdrawRequest'];

/** Gives a command, new or kept on the phone, in the form to send, if it is one of this scope. */
export function schedulingPendingCommand(command: unknown, scope: SchedulingScope): SchedulingCommand {
  const valid = validateSchedulingCommand(command);
  const isSelf = selfActions.includes(valid.action);
  const isScopes =
    valid.merchantId === scope.merchantId &&
    isSelf === (scope.mode === 'self') &&
    (!isSelf || ('profileId' in valid && valid.profileId === scope.profileId));
  if (!isScopes) throw new Error('INVALID_SAVED_COMMAND');
  return valid;
}

export async function sendSchedulingCommand(
  scope: SchedulingScope,
  getToken: GetToken,
  command: unknown,
): Promise<SchedulingReceipt> {
  const sent = schedulingPendingCommand(command, scope);
  const reply = await cashRequest(scope.origin, getToken, sent, scope.actorId, 'employee-scheduling');
  if (!confirms(sent, scope.actorId)(reply)) throw new Error('INVALID_SCHEDULING_RECEIPT');
  return reply;
}

/** The service's refusals after which a command kept on the phone may be given up. */
const refusals = new Set([
  'SCHEDULING_REVISION_CONFLICT',
  'SCHEDULING_BINDING_CHANGED',
  'SCHEDULING_OVERLAP',
  'SCHEDULING_FULL',
  'SCHEDULING_NOT_FUTURE',
  'SCHEDULING_STATE_CONFLICT',
  'SCHEDULING_PLAN_CONSUMED',
  'SCHEDULING_SOURCE_NEEDS_REVIEW',
  'FORBIDDEN',
  'IDEMPOTENCY_CONFLICT',
  'INVALID_SCHEDULING_COMMAND',
]);

/** Whether the service refused for good. The same code raised on the phone says nothing about what was sent. */
export function schedulingRefused(error: unknown): boolean {
  return error instanceof CashRequestError && refusals.has(error.message);
}

const texts = {
  SCHEDULING_UNAVAILABLE: 'La programmazione turni non è disponibile sul servizio.',
  SCHEDULING_REVISION_CONFLICT: 'I turni sono cambiati. Aggiorna e verifica di nuovo.',
  SCHEDULING_BINDING_CHANGED: 'Il collegamento della persona è cambiato. Aggiorna prima di continuare.',
  SCHEDULING_OVERLAP: 'L’orario si sovrappone a un altro turno.',
  SCHEDULING_FULL: 'I posti disponibili sono esauriti.',
  SCHEDULING_NOT_FUTURE: 'Il turno deve iniziare nel futuro.',
  SCHEDULING_STATE_CONFLICT: 'La richiesta o il turno sono già cambiati.',
  SCHEDULING_PLAN_CONSUMED: 'Il turno è già iniziato e non può essere annullato o scambiato.',
  SCHEDULING_SOURCE_NEEDS_REVIEW: 'Il turno originale richiede una verifica prima di modificarlo.',
  FORBIDDEN: 'Non sei più autorizzato a questa operazione.',
  IDEMPOTENCY_CONFLICT: 'La richiesta conservata non corrisponde al server. Verifica prima di continuare.',
  INVALID_SCHEDULING_COMMAND: 'Controlla data, orari e campi obbligatori.',
  INVALID_SCHEDULING_RESPONSE: 'Risposta non verificabile. Aggiorna prima di continuare.',
  INVALID_SCHEDULING_RECEIPT: 'Conferma non verificabile. Riprendi la stessa richiesta.',
  INVALID_SAVED_COMMAND: 'Il recupero sul dispositivo non è leggibile. Nessun nuovo invio è consentito.',
  STORAGE_UNAVAILABLE: 'Il recupero sul dispositivo non è aggiornato. Riprendi la stessa richiesta.',
  SCHEDULING_PENDING_EXISTS: 'Esiste un invio da recuperare per questo profilo.',
  ACTOR_MISMATCH: 'L’account è cambiato. Chiudi e riapri questo percorso.',
};

/** Of a command. For a reading `otherwise` is `unread`. */
export function schedulingMessage(error: unknown, otherwise = unanswered): string {
  return errorText(error, texts, otherwise);
}
