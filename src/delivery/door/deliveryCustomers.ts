/*
 * Looks up whom a delivery goes to and turns the answer into the fields of a new delivery.
 * `findDeliveryCustomer` asks the server and checks the reply, `customerOf` merges the member with
 * a chosen earlier delivery, and `customerMessage` words a failure.
 */
import { anyUuid, type Checked, number, object, text } from '#/core/checks/check';
import { soundRows } from '#/core/checks/soundRows';
import { errorText } from '#/core/requests/errorText';
import { type DeliveryScope, deliveryRequest } from '#/drivers/runs/deliveryClient';

const member = object({ member_id: anyUuid, display_name: text() });

/** An earlier delivery of the store. */
const earlier = object({
  id: text(),
  customer_name: text(),
  customer_phone: text(),
  address: text(),
  created_at: text(),
  amount_minor: number(),
});

export type EarlierDelivery = Checked<typeof earlier>;
export type DeliveryCustomerLookup = { member?: Checked<typeof member>; history: EarlierDelivery[] };

/** Whom a new delivery goes to, as far as it is known. */
export type DeliveryCustomer = { name: string; phone?: string; address?: string; memberId?: string };

/** By the member whose code was scanned, or by a name or phone among the store's deliveries. */
export async function findDeliveryCustomer(
  scope: DeliveryScope,
  merchantId: string,
  by: { memberId: string } | { query: string },
): Promise<DeliveryCustomerLookup> {
  // The key present in `by` picks the request, and the same object is spread into it below.
  const action = 'memberId' in by ? 'customerPreview' : 'customers';
  const reply = await deliveryRequest(scope, { action, merchantId, ...by });
  const found = (reply ?? {}) as { member?: unknown; history?: unknown };
  // A reply without a history list is refused as a whole, an empty reply included. An unsound
  // member is merely dropped on the next lines, so the history stays usable.
  if (!Array.isArray(found.history)) throw new Error('INVALID_RESPONSE');
  return {
    member: member(found.member) ? found.member : undefined,
    history: soundRows(found.history, earlier),
  };
}

export function customerOf({ member }: DeliveryCustomerLookup, row?: EarlierDelivery): DeliveryCustomer {
  // The member's own name wins over the one on the earlier delivery, while phone and address can
  // only come from that delivery. Without a row those two keys are absent, not undefined.
  return {
    name: member?.display_name ?? row?.customer_name ?? '',
    ...(row && { phone: row.customer_phone, address: row.address }),
    ...(member && { memberId: member.member_id }),
  };
}

export function customerMessage(failure: unknown): string {
  return errorText(
    failure,
    { CUSTOMER_NOT_FOUND: 'QR non associato a un cliente ZEFO attivo.' },
    'Ricerca non disponibile. Puoi tornare e inserire i dati manualmente.',
  );
}
