import { type Checked, maybeText, object, text } from '#/core/checks/check';
import { deliveryRequest } from '../../runs/deliveryClient';
import { type DriverConsoleScope, driverChanged } from '../../storeDrivers';

/** Somebody who may never have driven for the store: then nothing is agreed about their pay. */
const scannedDriver = object({
  member_id: text(),
  user_id: maybeText,
  display_name: text(),
});

/** Whose code was scanned. */
export async function previewStoreDriver(
  { merchantId, ...scope }: DriverConsoleScope,
  memberId: string,
): Promise<Checked<typeof scannedDriver>> {
  const reply = await deliveryRequest(scope, { action: 'driverPreview', merchantId, memberId });
  if (!scannedDriver(reply)) throw new Error('INVALID_RESPONSE');
  return reply;
}

export const policyTexts = {
  FORBIDDEN: 'Solo il titolare può gestire i driver.',
  DRIVER_NOT_FOUND: 'QR non associato a un account ZEFO attivo.',
  INVALID_DRIVER_POLICY: 'Controlla QR e tariffa.',
  DRIVER_CHANGED: driverChanged,
  DRIVER_HAS_OPEN_DELIVERIES: 'Chiudi o riassegna le consegne aperte prima della revoca.',
};

export const policyUnconfirmed =
  'Operazione non confermata. Riprova: la stessa configurazione non crea un secondo driver.';
