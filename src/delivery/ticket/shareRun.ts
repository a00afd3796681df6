import { decimalEuros } from '#/core/formats/money';
import { openLink } from '#/platform/links';
import type { DeliveryDraft } from './deliveryDraft';

/** Hands a new run to whoever the store picks in WhatsApp. Without that app nothing happens: the run is made. */
export async function shareRun(draft: DeliveryDraft): Promise<void> {
  const text = [
    `Nuova consegna: ${draft.address}`,
    `Cliente: ${draft.customerName || '-'} ${draft.customerPhone}`,
    `Totale: ${decimalEuros(draft.amountMinor)} €`,
  ].join('\n');
  await openLink(`https://wa.me/?text=${encodeURIComponent(text)}`).catch(() => undefined);
}
