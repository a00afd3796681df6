import { useState } from 'react';
import { object, text } from '#/core/checks/check';
import { useAppPreferences } from '#/ui/AppPreferences';
import { type Delivery, parseDeliveryQr } from './deliveries';
import { openDirections } from './directions';
import type { DeliveryDesk } from './useDeliveryDesk';

/** What can be done with one run, by whoever may. */
export type RunAction =
  'claim' | 'start' | 'cash' | 'complete' | 'assign' | 'nativeDeliveryPaid' | 'photo' | 'proof';

const picture = object({ base64: text() });

/** The actions on the runs of a queue. `assignId` is the driver whom the store has chosen, "" for none. */
export function useDeliveryActions(desk: DeliveryDesk, assignId: string) {
  const { t } = useAppPreferences();
  const [photo, setPhoto] = useState<string>();
  const { queue, merchantId } = desk;
  const say = (message: string, tone?: 'error') => desk.say(t(message), tone);

  function find(deliveryId: string): Delivery | undefined {
    return queue?.deliveries.find(({ id }) => id === deliveryId);
  }

  function run(action: RunAction, deliveryId: string): Promise<void> {
    if (action === 'start') return start(deliveryId);
    if (action === 'nativeDeliveryPaid') return desk.run(() => markPaid(deliveryId));
    if (action === 'photo' || action === 'proof')
      return desk.run(() => show(action, deliveryId), { isLook: true });
    const driver = action === 'assign' ? { driverUserId: assignId } : {};
    return desk.run(async () => void (await desk.send({ action, deliveryId, ...driver })));
  }

  function start(deliveryId: string) {
    const address = find(deliveryId)?.address ?? '';
    return desk.run(async () => void (await desk.send({ action: 'start', deliveryId })), {
      after: () =>
        openDirections(address).catch(() => say('Viaggio avviato. Premi Naviga per aprire la mappa.')),
    });
  }

  async function markPaid(deliveryId: string) {
    const known = find(deliveryId);
    if (!known) throw new Error('DELIVERY_NOT_FOUND');
    const paid = !known.driver_paid;
    await desk.send({ action: 'nativeDeliveryPaid', merchantId, deliveryId, paid });
    say(
      paid
        ? 'Compenso registrato come pagato.'
        : 'Registrazione pagamento annullata. Gli eventuali punti già assegnati restano registrati.',
    );
  }

  async function show(action: 'photo' | 'proof', deliveryId: string) {
    const reply = await desk.send({ action, deliveryId });
    if (!picture(reply)) throw new Error('INVALID_PHOTO');
    setPhoto(`data:image/jpeg;base64,${reply.base64}`);
  }

  function claimScanned(code: string) {
    const deliveryId = parseDeliveryQr(code);
    if (deliveryId) void run('claim', deliveryId);
    else say('QR non valido: non è un QR consegna.', 'error');
  }

  async function saveProof(deliveryId: string, base64: string) {
    await desk.send({ action: 'proofSave', deliveryId, base64 });
    say('Prova di consegna salvata.');
  }

  return { run, photo, closePhoto: () => setPhoto(undefined), claimScanned, saveProof, say };
}

export type DeliveryActions = ReturnType<typeof useDeliveryActions>;
