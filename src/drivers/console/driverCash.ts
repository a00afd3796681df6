import { type ApiCommand, cashRequest } from '#/core/requests/commands';
import { errorText } from '#/core/requests/errorText';
import { withOutcome } from '#/core/requests/mayBeDone';
import type { DriverLocationScope } from '../driverPositions';

/** Whole cents, as digits or as a number. */
type Cents = string | number;

export type DriverCashBalance = {
  userId: string;
  name: string;
  /** Still to be taken from customers. */
  pendingMinor: Cents;
  /** Taken, and not yet brought to the till. */
  collectedMinor: Cents;
  settledTodayMinor: Cents;
};

export type CashSettlement = {
  settledMinor: string;
  /** How many collections were closed. */
  settledCount?: number;
};

async function send({ origin, getToken, actorId }: DriverLocationScope, command: ApiCommand) {
  const reply = await cashRequest(origin, getToken, command, actorId, 'driver-cash');
  return (reply ?? {}) as Record<string, unknown>;
}

/** What cash each driver of a store has; the rows are taken as they come. */
export async function cashSummary(
  scope: DriverLocationScope,
  merchantId: string,
): Promise<DriverCashBalance[]> {
  const { drivers } = await send(scope, { action: 'summary', merchantId });
  if (!Array.isArray(drivers)) throw new Error('INVALID_RESPONSE');
  return drivers;
}

/** The store has received all the cash that the driver took. */
export async function cashSettle(
  scope: DriverLocationScope,
  merchantId: string,
  driverUserId: string,
  requestKey: string,
): Promise<CashSettlement> {
  const reply = await withOutcome(send(scope, { action: 'settle', merchantId, driverUserId, requestKey }));
  if (typeof reply.settledMinor !== 'string') throw new Error('INVALID_RESPONSE');
  return reply as CashSettlement;
}

const texts = {
  DRIVER_CASH_UNAVAILABLE: 'La chiusura cassa non è ancora attiva sul servizio.',
  FORBIDDEN: 'Solo il titolare può chiudere la cassa.',
  REQUEST_KEY_CONFLICT: 'Operazione già registrata. Aggiorna e riprova.',
  OUTCOME_OPEN: 'Esito non ricevuto. Riprova.',
  AMOUNT_CHANGED: 'Il contante del driver è cambiato: controlla l’importo e conferma di nuovo.',
};

export function cashError(error: unknown): string {
  return errorText(error, texts, 'Operazione non riuscita. Riprova.');
}
