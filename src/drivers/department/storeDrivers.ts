import { type Checked, flag, list, nullable, object, optional, text, whole } from '#/core/checks/check';
import { soundRows } from '#/core/checks/soundRows';
import { errorText } from '#/core/requests/errorText';
import { type DeliveryScope, deliveryRequest } from '#/delivery/deliveryClient';

/** Who may drive for a store, and what for. */
const storeDriver = object({
  member_id: text(),
  /** The person's account, without which nobody can tell what they earned. */
  user_id: optional(nullable(text())),
  display_name: text(),
  enabled: flag,
  /** By the kilometre there and back ("per_km"), or by the delivery. */
  pay_mode: text(),
  /** Euro cents. */
  rate_minor: whole(0),
});

export type StoreDriver = Checked<typeof storeDriver>;
export type PayMode = 'per_km' | 'per_delivery';
/** The store, and the account that acts for it. */
export type StoreScope = DeliveryScope & { merchantId: string };

const answer = object({ drivers: list(object({})) });

export async function readStoreDrivers({ merchantId, ...scope }: StoreScope): Promise<StoreDriver[]> {
  const reply = await deliveryRequest(scope, { action: 'drivers', merchantId });
  if (!answer(reply)) throw new Error('INVALID_RESPONSE');
  return soundRows(reply.drivers, storeDriver);
}

/** Whose code was scanned, as the driver that they are or would be. */
export async function previewStoreDriver(
  { merchantId, ...scope }: StoreScope,
  memberId: string,
): Promise<StoreDriver> {
  const reply = await deliveryRequest(scope, { action: 'driverPreview', merchantId, memberId });
  if (!storeDriver(reply)) throw new Error('INVALID_RESPONSE');
  return reply;
}

export type DriverPolicy = { memberId: string; payMode: PayMode; rateMinor: number; enabled: boolean };

/** The same policy sent twice counts once. */
export async function saveStoreDriver({ merchantId, ...scope }: StoreScope, policy: DriverPolicy) {
  await deliveryRequest(scope, { action: 'driverSave', merchantId, ...policy });
}

/** A rate as it is typed, up to 9999,99 euros, in cents. */
export function rateMinorOf(typed: string): number {
  const rate = typed.trim();
  if (!/^\d{1,4}([.,]\d{1,2})?$/.test(rate)) throw new Error('INVALID_DRIVER_POLICY');
  return centsOf(rate);
}

/** Euros in digits, with a point or a comma before the cents. */
export function centsOf(euros: string): number {
  return Math.round(Number(euros.replace(',', '.')) * 100);
}

export const payModeOf = (mode: unknown): PayMode => (mode === 'per_km' ? 'per_km' : 'per_delivery');

const messages: Record<string, string> = {
  FORBIDDEN: 'Solo il titolare può gestire i driver.',
  DRIVER_NOT_FOUND: 'QR non associato a un account ZEFO attivo.',
  INVALID_DRIVER_POLICY: 'Controlla QR e tariffa.',
  DRIVER_HAS_OPEN_DELIVERIES: 'Chiudi o riassegna le consegne aperte prima della revoca.',
};

export function storeDriverMessage(failure: unknown): string {
  return errorText(
    failure,
    messages,
    'Operazione non confermata. Riprova: la stessa configurazione non crea un secondo driver.',
  );
}
