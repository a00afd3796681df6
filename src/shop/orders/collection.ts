import { type Checked, object, oneOf, optional, whole } from '#/core/checks/check';
import { codeOf } from '#/core/requests/errorText';
import { mayBeDone } from '#/core/requests/mayBeDone';
import { isRefusal } from '#/core/requests/refusal';
import { filled, type Translate } from '#/i18n/filled';
import { insist } from '../service/outcome';
import { deskMessage } from '../service/shopMessage';
import { orderOf, type ShopOrder } from '../service/shopOrder';
import { isCollected } from './orderFacts';
import type { OrderNote } from './orderNotes';

export type CollectionMethod = 'cash' | 'pos';

type Collection = {
  order: ShopOrder;
  method: CollectionMethod;
  ask(action: string, order: ShopOrder, fields: object): Promise<unknown>;
  /** Shows what is known of the order before the list is read again. */
  update(order: ShopOrder, changes: Partial<ShopOrder>): void;
  /** Reads the list again; gives the order as it stands there, if it could be read. */
  reload(): Promise<ShopOrder | undefined>;
  /** Tells at once what became of it; it is given back for the order's note. */
  tell(word: Word): Word;
  t: Translate;
};

/** The last word on a collection: the order's note, and what the whole panel says when it failed. */
export type Word = OrderNote & { error?: string };

const actions = {
  cash: { prepare: 'prepareCash', confirm: 'confirmCash' },
  pos: { prepare: 'preparePos', confirm: 'confirmPos' },
};

const preparation = object({
  quote: object({ amountMinor: whole(1) }),
  paymentMethod: optional(oneOf('cash', 'pos')),
});
const confirmation = object({ state: oneOf('completed', 'paid_pending') });

/**
 * Registers a payment at the store in two steps: the shop says what is due, then takes exactly that amount.
 * Run again for an order that was paid already, the same two steps assign the points that are missing.
 */
export async function collect(collection: Collection): Promise<Word> {
  const { tell, t } = collection;
  let prepared: Prepared;
  try {
    prepared = await prepare(collection);
  } catch (error) {
    // Pressed again on the order as it was, it would be refused again.
    if (isRefusal(error)) await collection.reload();
    const reason = deskMessage(error);
    const text = filled(t('Incasso non preparato: {reason}'), { reason: t(reason) });
    return tell({ tone: 'error', error: reason, text: text + codeSuffix(error, t) });
  }
  if (prepared.state === 'completed') {
    await collection.reload();
    return tell({ tone: 'ok', text: 'Punti già assegnati per questo ordine.' });
  }
  let outcome: Outcome;
  try {
    outcome = await confirm(collection, prepared);
  } catch (error) {
    const isOpen = mayBeDone(error);
    const found = await collection.reload();
    // Only the answer was lost, or a colleague was faster: nobody may ask for the money again.
    const { order } = collection;
    const isTaken = found && isCollected(found) && (isOpen || found.cashState !== order.cashState);
    if (!isTaken && isOpen) return tell({ tone: 'error', text: unconfirmed, mayBePaid: true });
    if (!isTaken && isCollected(order)) {
      return tell(wordOn({ state: 'paid_pending', reason: codeOf(error) }, t));
    }
    if (!isTaken) {
      const reason = deskMessage(error);
      const text = filled(t('Incasso non registrato: {reason}'), { reason: t(reason) });
      return tell({ tone: 'error', error: reason, text: text + codeSuffix(error, t) });
    }
    outcome = { state: found.cashState === 'completed' ? 'completed' : 'paid_pending' };
  }
  return conclude(collection, outcome);
}

const unconfirmed =
  'Esito dell’incasso non confermato. Aggiorna gli ordini o riprendi lo stesso incasso; non chiedere un secondo pagamento.';

type Prepared = { state: unknown; amountMinor: number; method: CollectionMethod };

async function prepare({ order, method, ask, update }: Collection): Promise<Prepared> {
  const pointsSpent = order.checkout?.pointsSpent ?? order.cashQuote?.pointsSpent ?? 0;
  const reply = await ask(actions[method].prepare, order, { pointsSpent });
  insist(preparation(reply), 'RESULT_UNKNOWN');
  const { orderId, state, quote } = reply as unknown as {
    orderId: string;
    state: ShopOrder['cashState'];
    quote: ShopOrder['cashQuote'];
  };
  const chosen = reply.paymentMethod ?? method;
  update(order, {
    cashOrderId: orderId,
    cashState: state,
    awaitsReceipt: state === 'completed',
    cashQuote: quote,
    collectionMethod: chosen,
  });
  return { state, amountMinor: reply.quote.amountMinor, method: chosen };
}

/** The payment is registered, with its points or without. */
type Outcome = Checked<typeof confirmation> & { cashbackPoints?: number; reason?: string };

async function confirm({ order, ask }: Collection, { amountMinor, method }: Prepared): Promise<Outcome> {
  const reply = await ask(actions[method].confirm, order, { expectedAmountMinor: amountMinor });
  insist(confirmation(reply), 'RESULT_UNKNOWN');
  return reply;
}

async function conclude(
  { order, ask, update, reload, tell, t }: Collection,
  outcome: Outcome,
): Promise<Word> {
  const isSettled = outcome.state === 'completed';
  update(order, { cashState: isSettled ? 'completed' : 'paid', awaitsReceipt: isSettled });
  if (order.status === 'ready' && order.fulfilment !== 'delivery') {
    // Whoever pays at the counter takes the order along; if this fails, the new list shows it.
    const taken = await ask('transition', order, { status: 'completed' }).then(orderOf, () => undefined);
    if (taken) update(order, taken);
  }
  // The list may take its time.
  const word = tell(wordOn(outcome, t));
  await reload();
  return word;
}

function wordOn({ state, cashbackPoints, reason }: Outcome, t: Translate): Word {
  if (state !== 'completed') return { tone: 'error', text: pointsFailure(reason, t), mayBePaid: true };
  if (!cashbackPoints) return { tone: 'ok', text: 'Incasso registrato e punti assegnati.' };
  const text = t('Incasso registrato e punti assegnati · cliente {points} NB.');
  return { tone: 'ok', text: filled(text, { points: cashbackPoints }) };
}

/** A code for whoever helps the store; what the phone says of its connection is none. */
function codeSuffix(error: unknown, t: Translate): string {
  const code = codeOf(error);
  return /^[A-Z][A-Z0-9_]+$/.test(code) ? ` ${filled(t('(codice {code})'), { code })}` : '';
}

/** Why a registered payment brought no points. */
function pointsFailure(reason: string | undefined, t: Translate): string {
  if (reason === 'INSUFFICIENT_STOCK') {
    return 'Incasso registrato, ma la scorta NB del punto vendita non basta per assegnare i punti. Ricarica la scorta e premi «Riprendi assegnazione punti». Non incassare di nuovo.';
  }
  if (reason === 'INSUFFICIENT_WALLET') {
    return 'Incasso registrato, ma il cliente non ha NB disponibili sufficienti per lo sconto usato. Non incassare di nuovo: riprova l’assegnazione punti più tardi.';
  }
  const text = t(
    'Incasso registrato, ma i punti non sono partiti{code}. Non incassare di nuovo: premi «Riprendi assegnazione punti».',
  );
  return filled(text, { code: reason ? ` ${filled(t('(codice {code})'), { code: reason })}` : '' });
}
