import type { Circuit } from '../../machine/call';

/** The payment provider's side of a payment: a page on its own host, where the customer pays or gives up. */
export type Payment = {
  id: string;
  /** Who gets the money, and for what. */
  payee: string;
  purpose: string;
  amountMinor: number;
  /** Leads the customer back into the app; without one the page just closes. */
  link?: string;
  startedAt: number;
  state: 'open' | 'processing' | 'failed' | 'expired' | 'paid' | 'cancelled';
  /** Hears of every change. */
  changed: (payment: Payment) => void;
};

/** The host is a build setting of the preview, which opens its pages in the circuit. */
const paymentHost = 'https://pagamento.zefo.test';
const patience = 30 * 60_000;

const paymentsOf = (circuit: Circuit) => circuit.state('payments', () => new Map<string, Payment>());

export function startPayment(
  circuit: Circuit,
  about: Pick<Payment, 'payee' | 'purpose' | 'amountMinor' | 'link' | 'changed'>,
): Payment {
  const payment: Payment = { id: crypto.randomUUID(), startedAt: circuit.now(), state: 'open', ...about };
  paymentsOf(circuit).set(payment.id, payment);
  return payment;
}

export function paymentAddress({ id }: Payment): string {
  return `${paymentHost}/${id}`;
}

/** A payment as it stands now: pages close after half an hour, and a slow bank answers at the second look. */
export function paymentById(id: string, circuit: Circuit): Payment | undefined {
  const payment = paymentsOf(circuit).get(id);
  if (payment?.state === 'open' && circuit.now() - payment.startedAt > patience) {
    changePayment(payment, 'expired');
  }
  return payment;
}

export function changePayment(payment: Payment, state: Payment['state']): void {
  if (payment.state === state || payment.state === 'paid') return;
  payment.state = state;
  payment.changed(payment);
}
