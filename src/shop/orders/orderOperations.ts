/*
 * Carries out what the buttons of an order card start, from moving an order on to taking its
 * money. Work goes through operate, which stops the loads under way, holds the working flag and
 * hands a failure to the operation's own handler. Answers are checked before they change the
 * panel, and after a failure the list is mostly read again, because the work may be done although
 * its answer was lost. The outcome ends as a toast or as a note under the order's id; a note with
 * mayBePaid stays until unnote clears the way for another.
 */
import { oneOf } from '#/core/checks/check';
import { codeOf } from '#/core/requests/errorText';
import { mayBeDone } from '#/core/requests/mayBeDone';
import { ShopRequestError } from '#/core/requests/shopRequest';
import { openLink } from '#/platform/links';
import { Alert } from '#/ui/kit';
import { isBusy, type Panel } from '../panel/panel';
import { checkoutUrl, type OnlinePaymentState, validOnlineResult } from '../service/onlinePayment';
import { insist } from '../service/outcome';
import { deskPaymentOpen, paymentDoubts, paymentInReview } from '../service/shopMessage';
import { type OrderStatus, orderOf, type ShopOrder } from '../service/shopOrder';
import { type CollectionMethod, collect, type Word } from './collection';
import { isCollected, isOnline } from './orderFacts';
import type { Loads } from './orderLoads';
import type { OrderNote, OrderNotes } from './orderNotes';
import { readOrders } from './orderReader';
import type { MerchantOrderPeriod } from './stages';

/** What a store sees of its orders, and what is being done with any. */
export type DeskState = {
  /** An operation runs; there is never a second one. */
  working: boolean;
  notes: OrderNotes;
  merchantPeriod: MerchantOrderPeriod;
};

type OnlineAction = 'startOnline' | 'refreshOnline' | 'cancelOnline';

/**
 * A status without an entry, such as cancelled, gets an empty notice from movedNotice.
 */
const moved: Partial<Record<string, string>> = {
  accepted: 'Ordine confermato.',
  preparing: 'L’ordine è in preparazione.',
  ready: 'L’ordine è pronto.',
  completed: 'Ordine completato.',
};

function movedNotice(order: ShopOrder): string {
  // isCollected counts 'processing' as money in the store, so an accepted order in that cashState
  // gets the plain text from moved. The longer text is for orders still to be paid.
  if (order.status === 'accepted' && !isCollected(order)) {
    return 'Ordine confermato. I Nubix partiranno solo quando registri l’incasso.';
  }
  return moved[order.status] ?? '';
}

const dispatched = 'Consegna inviata ai driver.';

/**
 * A state without an entry ends the payment with no note at all. Of those listed, payment treats
 * expired and failed as attempts that took no money, and the others as warnings.
 */
const afterPayment: Partial<Record<OnlinePaymentState, string>> = {
  paid_pending: 'Pagamento registrato. I punti sono da verificare: non pagare di nuovo.',
  processing: 'Pagamento in elaborazione. Aggiorna lo stato senza effettuare un secondo pagamento.',
  expired: 'Il tentativo è terminato senza incasso. Puoi riprovare il pagamento o annullare l’ordine.',
  failed: 'Il tentativo è terminato senza incasso. Puoi riprovare il pagamento o annullare l’ordine.',
  review: paymentInReview,
};

const inProgress = 'Invio in elaborazione. Puoi verificarlo dallo stesso ordine.';
/**
 * The keys have to match the list in receiptState below: a state accepted there is looked up here
 * without a fallback.
 */
const receiptNotices = {
  accepted: 'Ricevuta inviata al tuo indirizzo email verificato.',
  unpaid: 'La ricevuta di pagamento sarà disponibile dopo l’incasso.',
  review: 'Invio da verificare. Contatta il negozio senza richiedere un secondo invio.',
  queued: inProgress,
  sending: inProgress,
  blocked: inProgress,
};
const receiptState = oneOf('accepted', 'unpaid', 'review', 'queued', 'sending', 'blocked');

const receiptFailures: Record<string, string> = {
  VERIFIED_EMAIL_REQUIRED: 'Per la ricevuta serve un indirizzo email verificato nel tuo account.',
  RECEIPT_NOT_READY: 'Invio ricevute email non ancora disponibile.',
};

/** What the buttons of the order cards do. One operation runs at a time, and a load under way gives way to it. */
export function createOrderOperations(panel: Panel, loads: Loads) {
  // Reads the actor from the context held at the moment of the call. The fields are spread last,
  // so one called action or orderId would replace the value before it.
  const ask = (action: string, order: ShopOrder, fields = {}) =>
    panel.ask({ action, orderId: order.id, ...fields }, panel.now.context?.actorId);

  /** The order as the newest list has it. */
  const found = ({ id }: ShopOrder) => panel.now.orders.find((order) => order.id === id);

  const isWarned = ({ id }: ShopOrder) => panel.now.notes[id]?.mayBePaid === true;

  /** The payment itself was answered: not even a warning holds any more. */
  function unnote({ id }: ShopOrder) {
    // Builds a new record without this id instead of deleting from the one on the panel, so notes
    // held elsewhere don't change.
    const { [id]: _, ...others } = panel.now.notes;
    panel.change({ notes: others });
  }

  /** Puts the last word on an order, or takes it away. A warning keeps its place. */
  function note(order: ShopOrder, word?: OrderNote) {
    // Whoever has a newer answer about the money must call unnote first, or the new word is
    // dropped here.
    if (isWarned(order)) return;
    unnote(order);
    if (!word) return;
    // Keeps the order as the list has it now, because a later list is compared with it: once the
    // payment stage differs, the note goes. An order missing from the list is kept as the card had
    // it.
    panel.change({ notes: { ...panel.now.notes, [order.id]: { ...word, order: found(order) ?? order } } });
  }

  // Written without the order, so the next list that contains this order drops it. It bypasses
  // note, hence the separate check: on a warned order the text becomes a toast and the warning
  // isn't overwritten.
  function askToWait(order: ShopOrder, text = 'Attendi: un’altra operazione è ancora in corso.') {
    if (isWarned(order)) return panel.showToast({ error: text });
    panel.change({ notes: { ...panel.now.notes, [order.id]: { tone: 'error', text } } });
  }

  /** Shows what an answer said of an order, before the list is read again. */
  function update({ id }: ShopOrder, updated: (order: ShopOrder) => ShopOrder) {
    panel.change({ orders: panel.now.orders.map((order) => (order.id === id ? updated(order) : order)) });
  }

  // The changes are laid over the order that the list holds, not over the card's older copy. A key
  // given as undefined clears its field, which sendReceipt relies on.
  function amend(order: ShopOrder, changes: Partial<ShopOrder>) {
    update(order, (held) => ({ ...held, ...changes }));
  }

  /** An order can be cancelled at any stage: what a colleague has begun meanwhile must not go unseen. */
  async function insistUnmoved({ id, status, storeId }: ShopOrder) {
    const { context, page } = panel.now;
    const orders = await readOrders(
      panel.ask,
      context?.actorId ?? '',
      page === 'queue' ? storeId : undefined,
    );
    // Compares with the status on the card that was pressed. If that was 'received' and the fresh
    // list says 'preparing', or lacks the order, this throws before any cancellation is sent.
    const isSame = orders.find((order) => order.id === id)?.status === status;
    if (!isSame) throw new ShopRequestError('STATE_CONFLICT');
  }

  // The failure handler runs while working is still set, so its own readings must use look or
  // reload: load turns the person away during an operation. The finally clause frees the panel
  // even if the handler throws too.
  async function operate(work: () => Promise<void>, failed: (error: unknown) => void | Promise<void>) {
    loads.cancel();
    panel.change({ working: true });
    try {
      await work();
    } catch (error) {
      await failed(error);
    } finally {
      panel.change({ working: false });
    }
  }

  const clearTexts = () => panel.change({ error: '', notice: '' });
  const isFree = () => !isBusy(panel.now) && panel.now.context !== undefined;

  const operations = {
    // A busy panel is explained on the order, whereas a missing context ends the press without a
    // word.
    async transition(order: ShopOrder, status: OrderStatus): Promise<void> {
      if (isBusy(panel.now)) return askToWait(order);
      if (!isFree()) return;
      note(order, { tone: 'ok', text: 'Aggiorno lo stato…' });
      await operate(
        async () => {
          if (status === 'cancelled') await insistUnmoved(order);
          const next = orderOf(await ask('transition', order, { status }));
          // Without a readable order in the answer nobody knows whether the status moved, so the
          // failure handler has to find out from the list.
          insist(next !== undefined, 'RESULT_UNKNOWN');
          update(next, () => next);
          // Takes away the progress text set before the request.
          note(order);
          panel.showToast({ notice: movedNotice(next) });
        },
        async (error) => {
          // Suppose an accepted order should become preparing and the answer is lost. If the list
          // now says preparing, that is success; if it still says accepted, the error replaces the
          // progress text on the order; any other status gives just the report, as the note would
          // speak of a stage that has passed.
          await loads.look();
          const latest = found(order) ?? order;
          // A colleague was faster, or only the answer was lost: the order stands where it was wanted.
          if (latest.status === status) return panel.showToast({ notice: movedNotice(latest) });
          const text = panel.messageOf(error);
          if (latest.status === order.status) note(order, { tone: 'error', text });
          panel.reportError(text);
        },
      );
    },

    async payment(order: ShopOrder, action: OnlineAction): Promise<void> {
      if (!isFree()) return;
      clearTexts();
      note(order);
      await operate(
        async () => {
          if (action === 'cancelOnline') await insistUnmoved(order);
          const result = await ask(action, order);
          insist(validOnlineResult(result), 'RESULT_UNKNOWN');
          // The old warning has to go before the reload and the note below, or note would refuse
          // the new word.
          unnote(order);
          panel.change({
            created: undefined,
            ...(panel.now.page !== 'queue' && { page: 'orders' }),
          });
          // The person leaves for the payment page here, so neither the reload nor a note follows.
          if (action === 'startOnline' && result.state === 'open') {
            const address = checkoutUrl(result.url);
            insist(address !== null, 'RESULT_UNKNOWN');
            return openLink(address);
          }
          // Comes before the note, since a reload drops error notes that carry no warning, and the
          // note should remember the order as the new list shows it.
          await loads.reload();
          const text = afterPayment[result.state];
          if (!text) return;
          const word = panel.isAtDesk && result.state === 'review' ? deskPaymentOpen : text;
          const mayBePaid = result.state !== 'expired' && result.state !== 'failed';
          note(order, { tone: 'error', text: word, mayBePaid });
          panel.reportError(word);
        },
        async (error) => {
          const unconfirmed = panel.isAtDesk
            ? deskPaymentOpen
            : 'Esito del pagamento non confermato. Il tuo ordine è salvato: riprendilo dai tuoi ordini, senza crearne un altro.';
          const isAnswer = error instanceof ShopRequestError;
          const isOpen = mayBeDone(error);
          const otherwise = isOpen ? unconfirmed : undefined;
          const isCancelling = action === 'cancelOnline';
          // Pressed again on the order as it was, it would be refused again.
          if (isAnswer || isCancelling) await loads.look();
          // The cancellation went through and only its answer was missing, so there is nothing to
          // report.
          if (isCancelling && found(order)?.status === 'cancelled') return;
          const isReason = isAnswer && codeOf(error) !== 'RESULT_UNKNOWN';
          const text = isReason ? panel.messageOf(error, otherwise) : unconfirmed;
          const isDoubt = paymentDoubts.includes(codeOf(error));
          // When startOnline fails with an ordinary Error there is no reason from the shop, so the
          // order is marked as possibly paid. A refusal with a clear code marks it only if
          // mayBeDone holds or the code is among paymentDoubts. For cancelOnline the paymentDoubts
          // alone count.
          const mayBePaid = isDoubt || (!isCancelling && (!isReason || isOpen));
          // That there was no answer says less than the warning before it.
          if (isDoubt && !isOpen) unnote(order);
          note(order, { tone: 'error', text, mayBePaid });
          // The sheet of a new order would lie over the reason.
          if (panel.isOnScreen) panel.change({ created: undefined });
          panel.reportFailure(error, text);
        },
      );
    },

    async sendReceipt(order: ShopOrder): Promise<void> {
      if (!isFree()) return;
      clearTexts();
      await operate(
        async () => {
          const reply = await ask('sendReceiptEmail', order);
          const state = (reply as { state?: unknown } | null)?.state;
          insist(receiptState(state), 'RESULT_UNKNOWN');
          // 'unpaid' means that no mail is on its way, so the order keeps no state for it.
          amend(order, { receiptEmailState: state === 'unpaid' ? undefined : state });
          panel.showToast({ notice: receiptNotices[state] });
        },
        async (error) => {
          if (mayBeDone(error)) await loads.look();
          const state = found(order)?.receiptEmailState;
          // Only a state that differs from the one at the press shows that this request arrived:
          // from none to 'queued' gives the progress notice, while an unchanged 'queued' is
          // reported as unconfirmed.
          if (state && state !== order.receiptEmailState) {
            return panel.showToast({ notice: receiptNotices[state] });
          }
          const unconfirmed = 'Invio non confermato. Riprendi dallo stesso ordine: la richiesta resta unica.';
          panel.reportError(receiptFailures[codeOf(error)] ?? unconfirmed);
        },
      );
    },

    /** Takes the money of an order, and with it assigns its points; or resumes the points alone. */
    async collect(order: ShopOrder, method: CollectionMethod = 'cash'): Promise<void> {
      // An online order has no cash to register; its button asks for the state of the payment
      // instead.
      if (isOnline(order)) return operations.payment(order, 'refreshOnline');
      if (!isFree()) {
        return askToWait(
          order,
          'Attendi: un’altra operazione è ancora in corso oppure il negozio non è pronto. Riapri la scheda Ordini e riprova.',
        );
      }
      clearTexts();
      note(order);
      await operate(
        async () => {
          const { t } = panel.host;
          const reload = async () => {
            await loads.look();
            // The old list says nothing of what has happened since.
            return panel.now.areOrdersOld ? undefined : found(order);
          };
          const tell = (word: Word) => {
            // The order has left the desk for the history, where nobody looks for its note.
            if (word.tone === 'ok') panel.showToast({ notice: word.text });
            else panel.reportError(word.error ?? word.text);
            return word;
          };
          // Shadows the outer update and takes changes, not a function. An answer about the money
          // also removes a warning, so that the final note can be set.
          const update: typeof amend = (answered, changes) => {
            unnote(answered);
            amend(answered, changes);
          };
          // This is the imported collect: a method's name is not in scope inside its own body.
          const word = await collect({ order, method, ask, update, reload, tell, t });
          note(order, word);
        },
        () => {},
      );
    },

    /** Hands a delivery to the drivers. */
    async dispatch(order: ShopOrder): Promise<void> {
      if (!isFree()) return;
      clearTexts();
      await operate(
        async () => {
          const sent = orderOf(await ask('dispatchDelivery', order));
          // An answer without a readable order is no failure here, as the list is read again just
          // below.
          if (sent) amend(order, sent);
          panel.showToast({ notice: dispatched });
          await loads.look();
        },
        async (error) => {
          await loads.look();
          // The drivers have it: only the answer was lost, or a colleague was faster.
          if (found(order)?.deliveryId) panel.showToast({ notice: dispatched });
          else panel.reportError(panel.messageOf(error));
        },
      );
    },

    cancel(order: ShopOrder): void {
      const { t } = panel.host;
      Alert.alert(t('Annullare ordine?'), t('Questa operazione annulla la preparazione.'), [
        { text: t('No'), style: 'cancel' },
        {
          text: t('Annulla ordine'),
          style: 'destructive',
          // Nothing is checked before the question. Both operations test for a free panel once the
          // person confirms, when other work may have begun.
          onPress: () =>
            void (isOnline(order)
              ? operations.payment(order, 'cancelOnline')
              : operations.transition(order, 'cancelled')),
        },
      ]);
    },
  };
  return operations;
}
