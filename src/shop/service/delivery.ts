import { type Check, object, readableDate, text, whole } from '#/core/checks/check';
import type { GetToken } from '#/core/requests/exchange';
import { cents } from './pricing';
import { deliverySettings } from './reference/stores';
import { requestAsActor } from './shopActor';
import type { DeliveryAddress } from './shopOrder';

/** The shop's offer to bring an order to one address. */
export type DeliveryQuote = {
  id: string;
  feeMinor: number;
  /** The least worth of goods that the store brings there. */
  minimumMinor: number;
  expiresAt: string;
};

/** How a cart reaches its customer. A quote holds for exactly this address. */
export type DeliveryChoice = {
  fulfilment: 'takeaway' | 'delivery';
  address: DeliveryAddress;
  quote?: DeliveryQuote;
};

export const emptyChoice: DeliveryChoice = {
  fulfilment: 'takeaway',
  address: { name: '', phone: '', street: '', postalCode: '', city: '', notes: '' },
};

export const deliveryQuote = object({
  id: text(),
  feeMinor: whole(0),
  expiresAt: readableDate,
}) as Check<DeliveryQuote>;

/** What is announced before an address is known; the shop's quote is what counts. */
export function deliveryTerms(storeId: string) {
  const row = deliverySettings.find((settings) => settings.punto_vendita_id === storeId);
  return {
    isOffered: row?.accepts_delivery === true,
    minimumMinor: cents(row?.min_order_amount ?? 0),
    feeMinor: cents(row?.delivery_fee ?? 0),
  };
}

export async function quoteDelivery(
  origin: string,
  getToken: GetToken,
  storeId: string,
  address: DeliveryAddress,
): Promise<DeliveryQuote> {
  const reply = await requestAsActor(origin, getToken, { action: 'deliveryQuote', storeId, address });
  if (!deliveryQuote(reply)) throw new Error('RESULT_UNKNOWN');
  return reply;
}
