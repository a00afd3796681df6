import { errorText } from '#/core/requests/errorText';
import { deliveryRequest } from '#/delivery/deliveryClient';
import { type DriverConsoleScope, type StoreDriver, storeDriver } from '../../console/storeDrivers';

/** Whose code was scanned, as the driver of the store that they are or would be. */
export async function previewStoreDriver(
  { merchantId, ...scope }: DriverConsoleScope,
  memberId: string,
): Promise<StoreDriver> {
  const reply = await deliveryRequest(scope, { action: 'driverPreview', merchantId, memberId });
  if (!storeDriver(reply)) throw new Error('INVALID_RESPONSE');
  return reply;
}

const messages: Record<string, string> = {
  FORBIDDEN: 'Solo il titolare può gestire i driver.',
  DRIVER_NOT_FOUND: 'QR non associato a un account ZEFO attivo.',
  INVALID_DRIVER_POLICY: 'Controlla QR e tariffa.',
  DRIVER_HAS_OPEN_DELIVERIES: 'Chiudi o riassegna le consegne aperte prima della revoca.',
};

export function driverPolicyMessage(failure: unknown): string {
  return errorText(
    failure,
    messages,
    'Operazione non confermata. Riprova: la stessa configurazione non crea un secondo driver.',
  );
}
