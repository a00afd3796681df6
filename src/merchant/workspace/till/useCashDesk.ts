import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useOneAction } from '#/core/screen/useOneAction';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { type Changes, cancel, chosen, confirm, deskAt, isPersonalCode, prepare, search } from './cashDesk';
import type { CashCustomer, Cashier } from './cashSale';
import { giveUpSale, type Till } from './savedSale';

type Options = {
  origin: string;
  getToken: GetToken;
  /** Undefined while it opens, or when it could not. */
  till?: Till;
  /** The store that is chosen first, where the account may sell there. */
  merchant?: string;
  /** Another store was chosen. */
  onStore(merchantId: string): void;
  /** Begins again with a fresh till. */
  onReopen(merchant: string): void;
};

/** A sale at the till: what was entered, and one thing at a time that is done with it. */
export function useCashDesk({ origin, getToken, till, merchant, onStore, onReopen }: Options) {
  const [desk, setDesk] = useState(() => deskAt(till, merchant));
  const [opened, setOpened] = useState(till);
  if (till && till !== opened) {
    setOpened(till);
    const open = deskAt(till, merchant);
    // A cashier in a hurry types the amount while the till still opens.
    if (!opened) setDesk(open.sale ? open : { ...open, amount: desk.amount });
    // The sale that was to be resumed has come to its end: it was still under way when the till opened.
    else if (desk.sale && !desk.order && !till.sale) setDesk(open);
  }
  const { busy, run } = useOneAction();
  const { t } = useAppPreferences();
  const change = (changes: Changes) => setDesk((now) => ({ ...now, ...changes }));

  const cashier = till && { origin, getToken, actorId: till.context.actorId };

  function act(step: (cashier: Cashier, till: Till) => Promise<Changes>, begin: Changes) {
    if (!cashier) return;
    void run(async (leaving) => {
      change(begin);
      const changes = await step(cashier, till);
      change(changes);
      // Refused for good, a saved sale is entered anew in its own store, which may be another one.
      if ('sale' in changes && !changes.sale && !leaving.aborted) onStore(desk.storeId);
    });
  }

  /** What was to become of an order counts for the cashier wherever they have gone meanwhile. */
  function settle(step: typeof confirm, begin: Changes) {
    const { sale, order } = desk;
    if (!cashier || !sale || !order) return;
    void run(async (leaving) => {
      change(begin);
      let changes = await step(cashier, { sale, order });
      // Where only the answer got lost, nobody stands there any more to send the same again.
      if (leaving.aborted && !changes.state) changes = await step(cashier, { sale, order });
      const { note } = changes;
      if (!leaving.aborted) change(changes);
      // Also that the order had been cancelled: the cash that was taken is in no books.
      else if (note && !note.kind) tellElsewhere(getToken, t, 'Cassa veloce', note.message);
    });
  }

  /** The saved sale can't be resumed, or not even be read. */
  function giveUp() {
    void run(async () => {
      change({ note: undefined });
      try {
        if (await giveUpSale(origin, getToken)) onReopen(desk.storeId);
        else change({ note: { message: stillOpen } });
      } catch {
        change({ note: { message: notGivenUp } });
      }
    });
  }

  function find(query: string) {
    const forgotten = { candidates: [], customer: undefined, note: undefined };
    act((cashier) => search(cashier, desk, query), forgotten);
  }

  return {
    ...desk,
    busy,
    change,
    find,
    scanned(text: string) {
      if (isPersonalCode(text)) return find(text);
      change({
        note: {
          message:
            'Questo QR non identifica un cliente ZEFO. Usa il QR personale ZEFO oppure cerca per nome.',
          about: 'customer',
        },
      });
    },
    choose: (customer: CashCustomer) => change(chosen(customer)),
    moveTo(storeId: string) {
      change({
        storeId,
        customer: undefined,
        ticketFingerprint: undefined,
        amount: '',
        note: undefined,
      });
      onStore(storeId);
    },
    takeTicket(ticket: { amount: string; name: string; fingerprint: string }) {
      change({
        amount: ticket.amount,
        ticketFingerprint: ticket.fingerprint,
        search: ticket.name,
        candidates: [],
        customer: undefined,
        note: {
          message: 'Ticket acquisito. Scansiona il QR del cliente o cercalo per nome.',
          kind: 'info',
          about: 'customer',
        },
      });
    },
    prepare: () =>
      act((cashier, till) => prepare(cashier, till, desk), { note: undefined, isRefused: false }),
    confirm: () => settle(confirm, { note: undefined }),
    cancel: () => settle(cancel, {}),
    giveUp,
  };
}

export type CashDesk = ReturnType<typeof useCashDesk>;

const stillOpen = 'Questo ordine è ancora aperto: riprendilo prima di una nuova vendita.';
const notGivenUp = 'Operazione non eliminata. Controlla la connessione e riprova.';
