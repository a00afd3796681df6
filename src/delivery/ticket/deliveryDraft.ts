import { type Checked, nullable, object, oneOf, optional, text, whole } from '#/core/checks/check';
import { hexadecimal } from '#/core/kept/hexadecimal';
import type { Kept } from '#/core/kept/kept';
import { keptValue } from '#/core/kept/keptValue';

/** A run as it is sent to be created, its members in this order. */
const deliveryDraft = object({
  merchantId: text(),
  driverUserId: nullable(text()),
  requestKey: text(),
  address: text(),
  customerName: text(),
  customerPhone: text(),
  amountMinor: whole(0),
  customerMemberId: optional(text()),
  paymentMode: oneOf('cash', 'pos', 'already_paid'),
  fingerprint: optional(text()),
  receiptReference: optional(text()),
  oneWayMeters: optional(whole(1, 100_000)),
  notes: text(),
  pickupEtaMinutes: optional(whole(0, 240)),
});

export type DeliveryDraft = Checked<typeof deliveryDraft>;

/** The draft that the phone keeps until its run exists: one an account, whatever the store. */
export function keptDraft(origin: string, actorId: string): Kept<DeliveryDraft> {
  return keptValue(`zefo.delivery.${hexadecimal(`${origin}${actorId}`)}`, {
    parse(stored) {
      const draft: unknown = JSON.parse(stored);
      if (!deliveryDraft(draft)) throw new Error('INVALID_SAVED_DRAFT');
      return draft;
    },
    unreadable: 'stays',
  });
}
