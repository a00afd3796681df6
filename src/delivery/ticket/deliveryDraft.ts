import { type Checked, nullable, object, oneOf, optional, text, whole } from '#/core/checks/check';
import { hexadecimal } from '#/core/kept/hexadecimal';
import type { Kept } from '#/core/kept/kept';
import { keptValue } from '#/core/kept/keptValue';
import type { ApiCommand } from '#/core/requests/commands';
import { codeOf } from '#/core/requests/errorText';

/** A run as it is sent to be created, its members in this order. */
const deliveryDraft = object({
  merchantId: text(),
  /** Null leaves the run to the first driver who takes it. */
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

/** Sends a command to the "delivery" area. */
export type Send = (command: ApiCommand) => Promise<unknown>;

const passing = ['RESULT_UNKNOWN', 'DELIVERY_UNAVAILABLE', 'SERVICE_UNAVAILABLE'];

/** The run may exist or not: sending the same draft again brings it to its end. */
export function isPassing(failure: unknown): boolean {
  // How a browser and the phone say that a request didn't get through.
  const isNetwork = failure instanceof TypeError || codeOf(failure).startsWith('fetch failed');
  return isNetwork || passing.includes(codeOf(failure));
}

const pause = () => new Promise<void>((resolve) => setTimeout(resolve, 750));

/** Sends a draft, and once more when it may not have arrived: the same text, so that it makes one run at most. */
export async function sendDeliveryDraft(
  send: Send,
  draft: DeliveryDraft,
  onRetry: () => void,
  wait: () => Promise<void> = pause,
): Promise<unknown> {
  const command = JSON.stringify({ action: 'create', draft });
  try {
    return await send(JSON.parse(command));
  } catch (failure) {
    if (!isPassing(failure)) throw failure;
  }
  onRetry();
  await wait();
  return send(JSON.parse(command));
}
