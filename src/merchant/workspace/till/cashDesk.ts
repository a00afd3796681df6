import { decimalEuros } from '#/core/formats/money';
import { cashUuid } from '#/core/requests/commands';
import { codeOf } from '#/core/requests/errorText';
import { isRefusal } from '#/core/requests/refusal';
import {
  type CashCustomer,
  type Cashier,
  type CashSaleCommand,
  type CashSaleOrder,
  cancelOrder,
  confirmOrder,
  createOrder,
  finalRefusal,
  findCustomers,
  newSale,
  saleMessage,
} from './cashSale';
import { forgetSettled, savedSale, type Till } from './savedSale';

/** What the desk says last, and how it is meant. It stands beside what it speaks of: the customer, or the sale. */
export type Note = { message: string; kind?: 'error' | 'good' | 'info'; about?: 'customer' };

/** Open until the cash is in the till; "paid_pending" until the points are booked too. */
export type SaleState = 'open' | 'paid_pending' | 'completed' | 'cancelled';

/** One sale, from the first digit to its end. */
export type Desk = {
  storeId: string;
  customer?: { id: string; name?: string; balance?: string };
  search: string;
  candidates: CashCustomer[];
  amount: string;
  points: string;
  ticketFingerprint?: string;
  /** Saved on the phone: it goes on with this one, or not at all. */
  sale?: CashSaleCommand;
  /** The service has refused the saved sale, though not for good. */
  isRefused: boolean;
  order?: CashSaleOrder;
  state: SaleState;
  note?: Note;
};

export type Changes = Partial<Desk>;

const empty = { search: '', candidates: [], isRefused: false, state: 'open' } as const;

/** A till that opens: empty, or with the sale that is to be finished first. */
export function deskAt(till: Till | undefined, merchant?: string): Desk {
  const { context, sale } = till ?? {};
  if (sale) return { ...empty, candidates: [], ...resumed(sale) };
  const stores = context?.merchants ?? [];
  const store = stores.find(({ id }) => id === merchant) ?? stores[0];
  return { ...empty, candidates: [], storeId: store?.id ?? '', amount: '', points: '0' };
}

function resumed(sale: CashSaleCommand) {
  const { merchantId, customerMemberId, grossMinor, pointsSpent = 0, ticketFingerprint } = sale.command;
  return {
    sale,
    storeId: merchantId,
    customer: { id: customerMemberId },
    amount: decimalEuros(grossMinor),
    points: String(pointsSpent),
    ticketFingerprint: ticketFingerprint ?? undefined,
    note: {
      message: 'Operazione salvata. Riprendi lo stesso ordine prima di una nuova vendita.',
      kind: 'info',
    } satisfies Note,
  };
}

export function chosen({ id, displayName, availablePoints }: CashCustomer): Changes {
  return { customer: { id, name: displayName, balance: availablePoints }, candidates: [], note: undefined };
}

export async function search(cashier: Cashier, { storeId }: Desk, query: string): Promise<Changes> {
  try {
    const candidates = await findCustomers(cashier, storeId, query);
    const [first] = candidates;
    if (!first) {
      return {
        note: {
          message: 'Cliente non trovato in ZEFO. Cerca per nome o usa il QR personale ZEFO.',
          about: 'customer',
        },
      };
    }
    return candidates.length === 1 ? chosen(first) : { candidates };
  } catch {
    return {
      note: {
        message: 'Cliente non identificato. Verifica il QR, il nome e la connessione.',
        about: 'customer',
      },
    };
  }
}

/** A member's own code holds their id and nothing else. */
export const isPersonalCode = (text: string) => cashUuid(text.toLowerCase());

const states: Record<string, SaleState> = { completed: 'completed', paid: 'paid_pending' };

const foundNotes: Partial<Record<SaleState, Note>> = {
  completed: {
    message: 'Questo ticket è già contabilizzato. Non richiedere un altro pagamento.',
    kind: 'info',
  },
  paid_pending: {
    message: 'Incasso già registrato. Riprova solo la contabilizzazione dei punti.',
    kind: 'info',
  },
};

/** Saves the sale on the phone, then asks for its order: the same one, however often it is sent. */
export async function prepare(cashier: Cashier, { context }: Till, desk: Desk): Promise<Changes> {
  let sale: CashSaleCommand;
  try {
    const customerId = desk.customer?.id ?? '';
    sale = desk.sale ?? newSale(context, { ...desk, merchantId: desk.storeId, customerId });
    await savedSale(cashier).write(sale);
  } catch (failure) {
    return { note: { message: saleMessage(failure) } };
  }
  try {
    const order = await createOrder(cashier, sale);
    const state = states[order.state] ?? 'open';
    if (state === 'completed') await forgetSettled(cashier, sale);
    return { sale, order, state, note: foundNotes[state] };
  } catch (failure) {
    const message = finalRefusal(failure);
    if (!message) return { sale, isRefused: isRefusal(failure), note: { message: saleMessage(failure) } };
    await forgetSettled(cashier, sale);
    return { sale: undefined, note: { message } };
  }
}

type Prepared = { sale: CashSaleCommand; order: CashSaleOrder };

const confirmedNotes: Record<'completed' | 'paid_pending', Note> = {
  completed: { message: 'Incasso registrato e punti contabilizzati.', kind: 'good' },
  paid_pending: {
    message: 'Incasso registrato. Punti da contabilizzare: non chiedere un altro pagamento.',
    kind: 'info',
  },
};

export async function confirm(cashier: Cashier, { sale, order }: Prepared): Promise<Changes> {
  try {
    const state = await confirmOrder(cashier, order);
    if (state === 'completed') await forgetSettled(cashier, sale);
    return { state, note: confirmedNotes[state] };
  } catch (failure) {
    // Cancelled elsewhere, or by a word whose answer was lost: it will never be booked, so a new sale must be.
    if (codeOf(failure) === 'ORDER_CANCELLED') {
      await forgetSettled(cashier, sale);
      return { state: 'cancelled', note: { message: finalRefusal(failure) } };
    }
    return { note: { message: saleMessage(failure) } };
  }
}

export async function cancel(cashier: Cashier, { sale, order }: Prepared): Promise<Changes> {
  try {
    await cancelOrder(cashier, order);
    await forgetSettled(cashier, sale);
    return {
      state: 'cancelled',
      note: { message: 'Ordine annullato. I punti sono nuovamente disponibili.', kind: 'good' },
    };
  } catch {
    const message =
      'Annullamento non confermato. Riprova sullo stesso ordine; un incasso già registrato non può essere annullato qui.';
    return { note: { message } };
  }
}
