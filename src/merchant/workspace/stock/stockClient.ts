import { errorText } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { post } from '#/core/requests/post';
import { Refusal, refusalCode } from '#/core/requests/refusal';

export type StockCommand = { action: string; [field: string]: unknown };

/** Sends one command about the stock for the person who looks at it, and gives the reply unchecked. */
export type StockCall = (body: StockCommand, signal?: AbortSignal) => Promise<unknown>;

/** The service answered, and didn't do what it was asked. */
export class StockRefusal extends Refusal {
  override name = 'StockRefusal';

  /** Sent again as it is, the command is refused again. */
  get isFinal(): boolean {
    return this.status >= 400 && this.status < 500 && ![401, 408, 429].includes(this.status);
  }
}

type Sender = { origin: string; getToken: GetToken; actorId?: string; signal?: AbortSignal };

/** Once cancelled it fails at once, and what has not been sent by then never is. */
export async function stockRequest(sender: Sender, body: StockCommand): Promise<unknown> {
  const path = '/api/mobile/v1/stock';
  const { ok, status, reply } = await post({ ...sender, path, body, ms: 15_000 });
  if (ok) return reply;
  throw new StockRefusal(refusalCode(reply), status);
}

const texts: Record<string, string> = {
  MANUAL_STOCK_DISABLED: 'Ricarica manuale non attiva.',
  STOCK_INTERFACE_DISABLED: 'Stock non ancora disponibile.',
  STOCK_FORBIDDEN: 'Questo account non ha i permessi necessari.',
  STOCK_PROVIDER_PAYMENT_CONFLICT: 'Questa richiesta è collegata a un pagamento online.',
  STOCK_DECISION_CONFLICT: 'La richiesta è già stata conclusa con un esito diverso.',
  STOCK_POLICY_COUNTRY_UNSUPPORTED: 'La ricarica disponibile riguarda i punti vendita in Belgio.',
  STOCK_CARD_DISABLED: 'Pagamento con carta non ancora attivo.',
  ONLINE_PROVIDER_UNAVAILABLE: 'Il servizio di pagamento non risponde. Riprova tra poco.',
  STOCK_PROOF_MISMATCH: 'Il pagamento non corrisponde alla richiesta. Contatta l’assistenza.',
  STOCK_REQUEST_CONFLICT: 'Questa richiesta esiste già con una quantità diversa.',
  RESULT_UNKNOWN: 'Esito non ricevuto. Riprova con la stessa richiesta prima di crearne una nuova.',
};

export function stockMessage(error: unknown): string {
  return errorText(error, texts, 'Stock non disponibile. Controlla la connessione e riprova.');
}
