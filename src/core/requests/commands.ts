import type { Check } from '../checks/check';
import { typedHundredths } from '../formats/money';
import { errorText } from './errorText';
import type { GetToken } from './exchange';
import { post } from './post';
import { Refusal, refusalCode, supportId } from './refusal';

export type ApiCommand = { action: string; [field: string]: unknown };

export type CommandArea =
  | 'cash'
  | 'delivery'
  | 'notifications'
  | 'employee-lifecycle'
  | 'employee-attendance'
  | 'employee-supervision'
  | 'employee-scheduling'
  | 'employee-payroll'
  | 'driver-location'
  | 'driver-cash'
  | 'driver-chat'
  | 'driver-self';

/** The server answered, and didn't do what it was asked. */
export class CashRequestError extends Refusal {
  override name = 'CashRequestError';
  requestId?: string;

  constructor(code: string, requestId?: unknown, status?: number) {
    super(code, status);
    if (typeof requestId === 'string' && /^[0-9a-f-]{36}$/.test(requestId)) this.requestId = requestId;
  }
}

const scans = ['scanExtract', 'scanDraftSave'];

function timeLimit(command: ApiCommand, area: CommandArea): number {
  return area === 'delivery' && scans.includes(String(command.action)) ? 45_000 : 15_000;
}

/** Sends one command to its area. Gives the reply unchecked: each area's client checks its own. */
export async function cashRequest(
  origin: string,
  getToken: GetToken,
  command: ApiCommand,
  actorId?: string,
  area: CommandArea = 'cash',
): Promise<unknown> {
  const path = `/api/mobile/v1/${area}`;
  const ms = timeLimit(command, area);
  const { ok, status, reply } = await post({ origin, path, getToken, actorId, body: command, ms });
  if (ok) return reply;
  throw new CashRequestError(refusalCode(reply), supportId(reply), status);
}

/** Reads from one area what must be sound: any other reply fails with the area's own code. */
export function soundReader(area: CommandArea, unsound: string) {
  return async function read<T>(
    { origin, actorId }: { origin: string; actorId?: string },
    getToken: GetToken,
    command: ApiCommand,
    valid: Check<T>,
  ): Promise<T> {
    const reply = await cashRequest(origin, getToken, command, actorId, area);
    if (!valid(reply)) throw new Error(unsound);
    return reply;
  };
}

const texts: Record<string, string> = {
  UNAUTHENTICATED: 'Accesso scaduto. Esci e accedi di nuovo.',
  INSUFFICIENT_SCOPE: 'Questo accesso non include i permessi operativi richiesti.',
  IDENTITY_NOT_LINKED: 'L’account non è collegato a un profilo operativo ZEFO.',
  FORBIDDEN: 'Questo account non è abilitato a questo reparto.',
  RESULT_UNKNOWN: 'Il servizio non ha risposto in tempo. Riprova.',
};

export function cashRequestMessage(error: unknown): string {
  const text = errorText(error, texts, 'Servizio operativo non disponibile. Riprova.');
  const reference = error instanceof CashRequestError && error.requestId;
  return reference ? `${text} ID assistenza: ${reference}` : text;
}

/** A euro amount as a person types it, in cents: from 1 cent to 50,000 euros. */
export function cashAmount(text: string): number {
  const cents = typedHundredths(text, 5) ?? 0;
  if (cents < 1 || cents > 5_000_000) throw new Error('INVALID_AMOUNT');
  return cents;
}

const lowerUuid = /^[0-9a-f]{8}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{12}$/;

/** A UUID in its canonical form with lower-case digits only. */
export function cashUuid(value: unknown): value is string {
  return typeof value === 'string' && lowerUuid.test(value);
}

/** A command with those of its identifiers in lower case, as it is kept and sent. */
export function withCanonicalIds<Sent extends object>(command: Sent, names: readonly string[]): Sent {
  const entries = Object.entries(command).map(([name, value]) => [
    name,
    names.includes(name) && typeof value === 'string' ? value.toLowerCase() : value,
  ]);
  return Object.fromEntries(entries);
}
