/*
 * Turns a failed shop request into the Italian sentence that a person reads. A failure goes
 * through shopMessage, which hands errorText a table of sentences by error code and a fallback,
 * then adds the request's ID for support. deskMessage takes the same path with its own table, in
 * which the doubtful payment codes carry a sentence meant for the store. The exported sentences
 * stand apart from the lookup, for states that a caller has to announce itself.
 */
import { isUnrenewed } from '#/core/requests/apiError';
import { errorText } from '#/core/requests/errorText';
import { ShopRequestError } from '#/core/requests/shopRequest';

/**
 * Shared by PROMOTION_UNAVAILABLE, INVALID_OPTIONS and INVALID_CART, since the customer's way out
 * is the same: change the cart. PRODUCT_UNAVAILABLE has a sentence of its own.
 */
const goodsGone = 'Un prodotto o un’opzione non è più disponibile. Modifica il carrello.';

/** Of an online payment, to whoever may have paid. */
export const paymentInReview =
  'Esito del pagamento da verificare. Non pagare di nuovo e contatta il negozio.';

/**
 * Keyed by the service's error code. The key type is a plain string, so the compiler reports
 * neither a misspelled code nor one without a sentence. Where a payment may already have gone
 * through, the sentence tells the customer not to pay again; keep that when rewording, or a retry
 * could charge them twice. A code added here reaches the desk's table too, with the same words,
 * unless paymentDoubts lists it.
 */
const texts: Record<string, string> = {
  MEMBER_API_ERROR:
    'Sessione scaduta o non rinnovabile. Esci da ZEFO (Altro → Esci), accedi di nuovo e riprova: ordine e incasso non sono stati toccati.',
  ONLINE_ACCOUNT_MISMATCH:
    'La configurazione del pagamento è cambiata. Non pagare di nuovo e contatta il negozio.',
  ONLINE_NOT_READY: 'Il pagamento online non è disponibile per questo negozio.',
  SHOP_PAUSED: 'Il punto vendita ha messo in pausa gli ordini. Riprova più tardi.',
  DELIVERY_PAUSED: 'Il punto vendita ha messo in pausa le consegne. Puoi ordinare da asporto.',
  PROFILE_INCOMPLETE: 'Compila il tuo profilo (nome e telefono) per ordinare dal menu online.',
  ONLINE_PROVIDER_UNAVAILABLE:
    'Servizio di pagamento non raggiungibile. Riprendi lo stesso pagamento dai tuoi ordini.',
  ONLINE_PROVIDER_PENDING: 'Il servizio sta verificando il pagamento. Non effettuare un secondo pagamento.',
  ONLINE_PROOF_MISMATCH: 'Il pagamento richiede una verifica. Non pagare di nuovo e contatta il negozio.',
  ONLINE_RECONCILIATION_REQUIRED: paymentInReview,
  ONLINE_PAYMENT_NOT_CANCELLED:
    'Il pagamento non può essere annullato da qui. Aggiorna lo stato senza pagare di nuovo.',
  ONLINE_CANCEL_REQUIRED: 'Annulla questo ordine dal suo pagamento online.',
  ONLINE_PROVIDER_REQUIRED: 'Il pagamento online deve essere confermato dal servizio di pagamento.',
  ONLINE_ORDER_CONFLICT: 'Il collegamento del pagamento è da verificare. Non pagare di nuovo.',
  ONLINE_STALE_ATTEMPT: 'Questo tentativo di pagamento è stato sostituito. Aggiorna gli ordini.',
  POS_NOT_READY: 'L’incasso carta al POS non è ancora attivo.',
  POS_TAKEAWAY_ONLY: 'La carta al POS è disponibile per gli ordini da asporto.',
  PAYMENT_METHOD_CONFLICT: 'Il metodo d’incasso è cambiato. Aggiorna l’ordine prima di confermare.',
  NOT_CASH_ORDER: 'Questo ordine usa un altro metodo di pagamento. Aggiorna gli ordini.',
  INVALID_CUSTOMER_PHONE: 'Controlla il numero di telefono, con prefisso internazionale se estero.',
  ORDER_CONTACT_NOT_READY:
    'Il salvataggio del telefono non è ancora attivo. Cancella il numero per proseguire senza contatto.',
  INVALID_CHECKOUT: 'Controlla i punti e la mancia inseriti.',
  TIP_LIMIT: 'La mancia supera il limite del 50% dell’ordine.',
  INSUFFICIENT_WALLET: 'Gli NB disponibili sono cambiati. Aggiorna il carrello.',
  POINT_SPEND_LIMIT: 'Gli NB scelti superano il limite del negozio.',
  MINIMUM_SPEND_NOT_MET: 'Il carrello non raggiunge il minimo per usare gli NB.',
  UNAUTHENTICATED: 'Accesso scaduto. Esci e accedi di nuovo.',
  INSUFFICIENT_SCOPE: 'Questo accesso non include i permessi richiesti dal servizio negozi.',
  IDENTITY_NOT_LINKED: 'L’account non è collegato a un profilo ZEFO.',
  CASH_DRIVER_REQUIRED:
    'Questa consegna è da incassare dal driver assegnato. Aggiorna dopo la registrazione.',
  INVALID_ADDRESS: 'Completa nome, telefono e indirizzo con numero civico.',
  OUTSIDE_DELIVERY_AREA: 'L’indirizzo è fuori dalla zona di consegna del negozio.',
  MINIMUM_DELIVERY_ORDER: 'Il carrello non raggiunge il minimo per la consegna.',
  DELIVERY_QUOTE_EXPIRED: 'Ricalcola la consegna: il preventivo è scaduto.',
  DELIVERY_NOT_AVAILABLE: 'Consegna non disponibile per questo negozio.',
  QUOTE_RATE_LIMIT: 'Attendi un minuto prima di ricalcolare la consegna.',
  DELIVERY_ALREADY_SENT: 'L’ordine è già nella coda driver; non può essere annullato da qui.',
  DELIVERY_NOT_COMPLETED: 'Il driver deve prima completare la consegna.',
  DELIVERY_PAYMENT_REQUIRED: 'Registra il pagamento prima di inviare la consegna.',
  PAYMENT_CONFIRMATION_REQUIRED:
    'Registra prima l’incasso alla cassa. Un incasso preparato non è un pagamento confermato.',
  SLOT_FULL: 'Questa fascia si è appena riempita. Scegli un altro orario.',
  SLOT_REQUIRED: 'Seleziona una fascia di ritiro.',
  INVALID_SLOT: 'Orario non disponibile. Scegli una nuova fascia.',
  SHOP_CLOSED: 'Il negozio è chiuso e non accetta questo preordine.',
  PAYMENT_PREPARED: 'La cassa ha già preparato l’incasso. Chiedi al negozio di annullarlo.',
  ORDER_STATE_CONFLICT: 'Lo stato dell’incasso è cambiato. Aggiorna gli ordini.',
  ORDER_CANCELLED: 'Questo ordine è stato annullato.',
  CASH_POLICY_NOT_READY: 'La configurazione punti del negozio non è ancora attiva.',
  INSUFFICIENT_STOCK: 'Il negozio non ha punti sufficienti per questo incasso.',
  SHOP_NOT_ACTIVE: 'Il servizio negozi e ordini non è attivo su ZEFO.',
  RESULT_UNKNOWN: 'Il servizio non ha risposto in tempo. Riprova.',
  REQUEST_CONFLICT: 'Questo invio è già associato a un altro carrello. Controlla i tuoi ordini.',
  PROMOTION_UNAVAILABLE: goodsGone,
  INVALID_OPTIONS: goodsGone,
  INVALID_CART: goodsGone,
  PRODUCT_UNAVAILABLE: 'Un prodotto non è più disponibile. Aggiorna il carrello.',
  REWARD_CHANGED: 'Il cashback è cambiato. Controlla nuovamente il riepilogo prima di inviare.',
  PRICE_CHANGED: 'Il prezzo è cambiato. Controlla il riepilogo prima di inviare.',
  SHOP_FORBIDDEN: 'Questo account non è abilitato a questa operazione.',
  STATE_CONFLICT: 'Lo stato dell’ordine è cambiato. Aggiorna la lista.',
};

/** Of an order that was sent, and of which nobody knows whether it arrived. */
export const orderOpen =
  'Risposta non confermata. Riprendi lo stesso invio: il carrello resta bloccato per evitare duplicati.';

/** What the service's people need to find a refused request, or nothing. */
export function supportReference(error: unknown): string {
  // The text starts with a space because it is glued straight onto a finished sentence: a
  // requestId of "r7" gives " ID assistenza: r7". Any other error, or an empty ID, gives an empty
  // string, so callers can append the result without a check.
  return error instanceof ShopRequestError && error.requestId ? ` ID assistenza: ${error.requestId}` : '';
}

/** What to tell a person about any failure of a request to the shop service. */
export function shopMessage(
  error: unknown,
  otherwise = 'Servizio ordini non disponibile. Il carrello è conservato; puoi riprovare.',
  codes = texts,
): string {
  // This has to come before the lookup: such an error gets the caller's fallback alone, with
  // neither a sentence from the table nor a support ID.
  if (isUnrenewed(error)) return otherwise;
  // The ID follows whatever sentence errorText returns, the fallback included, so a fallback
  // should read as a complete sentence. The table in codes replaces texts and is not merged with
  // it: a caller with its own table must bring along every sentence it still wants.
  return errorText(error, codes, otherwise) + supportReference(error);
}

/** With these the shop refuses an online payment that may have been made. */
export const paymentDoubts = [
  'ONLINE_ACCOUNT_MISMATCH',
  'ONLINE_ORDER_CONFLICT',
  'ONLINE_PROOF_MISMATCH',
  'ONLINE_PROVIDER_PENDING',
  'ONLINE_PROVIDER_UNAVAILABLE',
  'ONLINE_RECONCILIATION_REQUIRED',
];

/** The same to the store that is to be paid, instead of what asks customers to turn to it. */
export const deskPaymentOpen =
  'Pagamento non confermato. Verifica lo stesso tentativo senza richiedere un secondo pagamento.';

/**
 * The later spread wins, so the order matters: each code in paymentDoubts loses its customer
 * sentence to deskPaymentOpen, and the other codes keep theirs. ONLINE_PROVIDER_PENDING, for one,
 * changes, while ONLINE_STALE_ATTEMPT stays as it is. The table is built once, when the module
 * loads, so texts, paymentDoubts and deskPaymentOpen must be declared above it.
 */
const deskTexts = { ...texts, ...Object.fromEntries(paymentDoubts.map((code) => [code, deskPaymentOpen])) };

/** The same for a store's staff at their desk, which has no cart. */
export function deskMessage(error: unknown, otherwise = 'Servizio non disponibile. Riprova.'): string {
  // The fallback is passed on explicitly because shopMessage's own default speaks of a saved cart.
  // The early return and the support ID work here as they do for customers.
  return shopMessage(error, otherwise, deskTexts);
}
