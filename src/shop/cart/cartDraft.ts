import {
  type Check,
  list,
  matching,
  maybe,
  nullable,
  object,
  oneOf,
  optional,
  readableDate,
  text,
  whole,
} from '#/core/checks/check';
import { hexadecimal } from '#/core/kept/hexadecimal';
import { isUnsound } from '#/core/kept/kept';
import { keptValue } from '#/core/kept/keptValue';
import type { ShopRequestBody } from '#/core/requests/shopRequest';
import { type DeliveryChoice, deliveryQuote } from '../service/delivery';
import type { CartLine, PricedCart } from '../service/pricing';
import { type CheckoutRequest, checkoutRequest } from '../service/rules';
import type { ShopOrder } from '../service/shopOrder';

export type PaymentMethod = 'cash' | 'pos' | 'online';

/** An order as it leaves the phone. Sent again, it is the same to the letter. */
export type OrderSubmission = ShopRequestBody & {
  action: 'create' | 'phoneOrder';
  customerMemberId?: string;
  storeId: string;
  lines: CartLine[];
  notes: string;
  customerPhone?: string;
  checkout?: CheckoutRequest;
  expectedTotalMinor: number;
  catalogVersion: string;
  requestKey: string;
  fulfilment: ShopOrder['fulfilment'];
  deliveryQuoteId?: string;
  paymentMethod: PaymentMethod;
  expectedCustomerPoints?: number;
  pickupAt?: string;
};

/** An order that was sent, or is about to be, and whose answer is not known. */
export type PendingOrder = {
  actorId: string;
  body: OrderSubmission;
  /** What its customer confirmed, whatever the menu says by now. */
  price?: PricedCart;
  /** The shop's code when it did answer, but left the order to be sent again. */
  refusal?: string;
};

/** The one cart of a panel, which the phone keeps. */
export type CartDraft = {
  /** "" until the cart first holds a line. */
  storeId: string;
  lines: CartLine[];
  notes: string;
  delivery?: DeliveryChoice;
  /** Absent or null for as soon as it is ready. */
  pickupAt?: string | null;
  /** The day that was chosen for it; absent for the first that the store offers. */
  pickupDay?: string;
  checkout?: CheckoutRequest;
  customerPhone?: string;
  paymentMethod?: PaymentMethod;
  /** The customer confirmed this order, and it has not been made ready to be sent. */
  confirmed?: boolean;
  pending?: PendingOrder;
};

export const emptyCart: CartDraft = { storeId: '', lines: [], notes: '' };

export function cartKey(identity: string, customerId?: string): string {
  return `zefo.shop.${customerId ? `phone.${customerId}.` : ''}${hexadecimal(identity)}`;
}

const line = object({
  itemId: text(),
  quantity: whole(1, 50),
  size: nullable(text()),
  added: list(text()),
  removed: list(text()),
  notes: text(),
});

const cart = object({ storeId: text(), lines: list(line), notes: text() }) as Check<CartDraft>;

const address = object({
  name: text(),
  phone: text(),
  street: text(),
  postalCode: text(),
  city: text(),
  notes: text(),
});

/** What the customer can choose once more: a choice that can't be read is dropped, and the rest stays. */
const choices: { [field in keyof CartDraft]?: Check<unknown> } = {
  delivery: optional(
    object({ fulfilment: oneOf('takeaway', 'delivery'), address, quote: optional(deliveryQuote) }),
  ),
  pickupAt: maybe(readableDate),
  pickupDay: optional(text()),
  checkout: (value): value is CheckoutRequest | undefined => {
    try {
      checkoutRequest(value);
      return true;
    } catch {
      return false;
    }
  },
};

const pending = object({
  actorId: text(),
  body: object({ requestKey: matching(/./) }),
  price: optional(object({ lines: list(object({ totalMinor: whole() })), totalMinor: whole() })),
});

const rules: [field: keyof CartDraft, check: Check<unknown>, failure: string][] = [
  ['paymentMethod', optional(oneOf('cash', 'pos', 'online')), 'INVALID_DRAFT_PAYMENT'],
  ['customerPhone', optional(text(80)), 'INVALID_DRAFT_CONTACT'],
  ['pending', optional(pending), 'INVALID_DRAFT_ORDER'],
];

function readDraft(stored: string): CartDraft {
  const value: unknown = JSON.parse(stored);
  for (const [field, check, failure] of rules) {
    if (!check((value as CartDraft | null)?.[field])) throw new Error(failure);
  }
  if (cart(value)) return withSoundChoices(value);
  // Anything else is written over, but never an order that may have been sent.
  if ((value as CartDraft | null)?.pending) throw new Error('INVALID_DRAFT_ORDER');
  return emptyCart;
}

function withSoundChoices(draft: CartDraft): CartDraft {
  const fields = Object.entries(draft).filter(
    ([field, value]) => choices[field as keyof CartDraft]?.(value) ?? true,
  );
  return Object.fromEntries(fields) as CartDraft;
}

const kept = (key: string) => keptValue(key, { parse: readDraft, unreadable: 'stays' });

/** The stored cart, or null when there is none. Fails when there is one that can't be read. */
export function readCart(key: string): Promise<CartDraft | null> {
  return kept(key).read();
}

export function writeCart(key: string, draft: CartDraft): Promise<void> {
  return kept(key).write(draft);
}

/** Empties the stored cart of an order that was created, unless it holds something newer by now. */
export async function forgetOrder(key: string, { requestKey }: OrderSubmission): Promise<void> {
  await kept(key).change((cart) => (cart?.pending?.body.requestKey === requestKey ? emptyCart : cart));
}

/**
 * Puts an empty cart in the place of one that can't be read, which may have held an order that was sent:
 * only for somebody who has been told to look at their orders first. One that can be read by now is given back.
 */
export async function beginCartAnew(key: string): Promise<CartDraft> {
  const stored = await readCart(key).catch((failure) => {
    if (isUnsound(failure)) return null;
    throw failure;
  });
  if (stored) return stored;
  await writeCart(key, emptyCart);
  return emptyCart;
}
