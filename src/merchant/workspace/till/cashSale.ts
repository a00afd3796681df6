import {
  also,
  anything,
  type Check,
  type Checked,
  holding,
  list,
  matching,
  maybe,
  maybeText,
  object,
  oneOf,
  optional,
  text,
  whole,
} from '#/core/checks/check';
import { decimalEuros } from '#/core/formats/money';
import { type ApiCommand, cashAmount, cashRequest, cashUuid } from '#/core/requests/commands';
import { errorText } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';

/** A store where the account may sell at the till. */
export type TillStore = {
  id: string;
  name: string;
  minimumSpendMinor?: unknown;
  maximumSpendBps?: unknown;
};

const cashContext = object({
  actorId: cashUuid,
  requestKey: cashUuid,
  merchants: list<TillStore>(object({ id: cashUuid, name: text() }), 100),
  /** The `command` of a sale that the service holds open for this account. */
  pendingOrder: optional(anything),
});

export type CashContext = Checked<typeof cashContext>;

const most = 5_000_000;

const cashSale = object({
  actorId: cashUuid,
  command: also(
    object({
      merchantId: cashUuid,
      customerMemberId: cashUuid,
      grossMinor: whole(1, most),
      pointsSpent: optional(whole(0)),
      ticketFingerprint: maybeText,
      requestKey: cashUuid,
    }),
    ({ grossMinor, pointsSpent = 0 }) => pointsSpent <= grossMinor,
  ),
});

/** A sale as the phone keeps it from before it is sent until the service has settled it. */
export type CashSaleCommand = Checked<typeof cashSale>;

const cashOrder = object({
  orderId: cashUuid,
  state: text(),
  quote: object({
    amountMinor: whole(),
    cashbackPoints: whole(0),
    pointsSpent: maybe(whole()),
    bonusReason: maybeText,
  }),
});

export type CashSaleOrder = Checked<typeof cashOrder>;

const cashCustomer = object({ id: cashUuid, displayName: text(), availablePoints: matching(/^\d+$/) });
export type CashCustomer = Checked<typeof cashCustomer>;
const found = object({ customers: list(cashCustomer, 10) });

/** Who stands at which till. */
export type Cashier = { origin: string; getToken: GetToken; actorId: string };

async function ask<T>(cashier: Cashier, command: ApiCommand, check: Check<T>): Promise<T> {
  const reply = await cashRequest(cashier.origin, cashier.getToken, command, cashier.actorId);
  return sound(reply, check);
}

function sound<T>(reply: unknown, check: Check<T>): T {
  if (!check(reply)) throw new Error('INVALID_CASH_RESPONSE');
  return reply;
}

export async function findCustomers(cashier: Cashier, merchantId: string, query: string) {
  const { customers } = await ask(cashier, { action: 'customer', merchantId, query }, found);
  return customers;
}

/** The same sale may be sent again until it is settled: the service knows it by its key. */
export function createOrder(cashier: Cashier, { command }: CashSaleCommand): Promise<CashSaleOrder> {
  const { grossMinor, pointsSpent = 0 } = command;
  return ask(
    cashier,
    { action: 'create', ...command },
    also(cashOrder, ({ quote }) => quote.amountMinor === grossMinor - pointsSpent),
  );
}

/** Tells the service that the money is in the till; the points may have to wait. */
export async function confirmOrder(cashier: Cashier, { orderId, quote }: CashSaleOrder) {
  const command = {
    action: 'confirm',
    orderId,
    expectedAmountMinor: quote.amountMinor,
    currency: 'EUR',
  };
  const reply = object({ orderId: oneOf(orderId), state: oneOf('completed', 'paid_pending') });
  return (await ask(cashier, command, reply)).state;
}

export async function cancelOrder(cashier: Cashier, { orderId }: CashSaleOrder): Promise<void> {
  const command = { action: 'cancel', orderId };
  await ask(cashier, command, holding({ orderId, state: 'cancelled' }));
}

export async function readContext(origin: string, getToken: GetToken): Promise<CashContext> {
  return sound(await cashRequest(origin, getToken, { action: 'context' }), cashContext);
}

/** A sale from the phone or from the service, as long as it is this account's. */
export function ownSale(sale: unknown, actorId: string): CashSaleCommand {
  return sound(
    sale,
    also(cashSale, (own) => own.actorId === actorId),
  );
}

type Entered = {
  merchantId: string;
  customerId: string;
  amount: string;
  points: string;
  ticketFingerprint?: string;
};

/** The sale that was typed in. Throws "INVALID_AMOUNT" or "INVALID_CUSTOMER". */
export function newSale({ actorId, requestKey }: CashContext, entered: Entered): CashSaleCommand {
  const { merchantId, ticketFingerprint } = entered;
  const customerMemberId = entered.customerId.trim().toLowerCase();
  const grossMinor = cashAmount(entered.amount);
  const pointsSpent = Number(entered.points);
  if (!/^\d+$/.test(entered.points) || pointsSpent > grossMinor) throw new Error('INVALID_AMOUNT');
  if (!cashUuid(customerMemberId) || !cashUuid(merchantId)) throw new Error('INVALID_CUSTOMER');
  const ticket = ticketFingerprint ? { ticketFingerprint } : {};
  return {
    actorId,
    command: { merchantId, customerMemberId, grossMinor, pointsSpent, ...ticket, requestKey },
  };
}

/** After these the service has no such order and will never have one: the sale may be entered anew. */
const finalRefusals: Record<string, string> = {
  INSUFFICIENT_WALLET: 'Punti disponibili insufficienti.',
  MINIMUM_SPEND_NOT_MET: 'Importo inferiore al minimo del negozio per usare punti.',
  POINT_SPEND_LIMIT: 'Punti oltre il limite consentito dal negozio.',
  INSUFFICIENT_STOCK: 'Scorta punti del negozio insufficiente.',
  ORDER_CANCELLED: 'Ordine annullato. Chiudi e riapri la cassa.',
};

const entryTexts: Record<string, string> = {
  INVALID_AMOUNT: 'Controlla importo e codice cliente.',
  INVALID_CUSTOMER: 'Controlla importo e codice cliente.',
};

export const finalRefusal = (failure: unknown) => errorText(failure, finalRefusals, '');

export const saleMessage = (failure: unknown) =>
  errorText(
    failure,
    entryTexts,
    'Operazione non confermata. Riprova sullo stesso ordine; non registrare una seconda vendita.',
  );

/** From which amount, and for which part of it, the store takes points; undefined when it doesn't say. */
export function pointsRule({ minimumSpendMinor, maximumSpendBps }: TillStore) {
  const amount = whole(0);
  if (!amount(minimumSpendMinor) || !amount(maximumSpendBps)) return undefined;
  return { minimum: decimalEuros(minimumSpendMinor, ','), share: maximumSpendBps / 100 };
}
