import { useState } from 'react';
import { object, text } from '#/core/checks/check';
import { jpegUri } from '#/core/pictures/jpeg';
import type { ApiCommand } from '#/core/requests/commands';
import { doneOrFound } from '#/core/requests/mayBeDone';
import { type Delivery, parseDeliveryQr } from '#/drivers/runs/deliveries';
import { type DeliveryQueueView, readDeliveryQueue } from '#/drivers/runs/deliveryClient';
import { showToast } from '#/platform/toast';
import { useAppPreferences } from '#/ui/AppPreferences';
import { openDirections } from './directions';
import type { DeliveryDesk } from './useDeliveryDesk';

/** What can be done with one run, by whoever may. */
export type RunAction =
  'claim' | 'start' | 'cash' | 'complete' | 'assign' | 'nativeDeliveryPaid' | 'photo' | 'proof';

const picture = object({ base64: text() });

const hasDriver = (run: Delivery, driverId?: string) => run.driver_user_id === driverId;

/** How a run shows that a step was taken. */
const isTaken = {
  claim: hasDriver,
  assign: hasDriver,
  start: ({ state }: Delivery) => state === 'in_transit',
  cash: ({ cash_collected }: Delivery) => cash_collected === true,
  complete: ({ state }: Delivery) => state === 'delivered',
};

const shownIn =
  (deliveryId: string, isDone: (run: Delivery) => boolean) =>
  ({ deliveries }: DeliveryQueueView) =>
    deliveries.some((run) => run.id === deliveryId && isDone(run));

/** The run that a step took to another place in the queue, or out of it; a new one for each step. */
export type MovedRun = { id: string };

/** The actions on the runs of a queue. `assignId` is the driver whom the store has chosen, "" for none. */
export function useDeliveryActions(desk: DeliveryDesk, assignId: string) {
  const { t } = useAppPreferences();
  const [photo, setPhoto] = useState<string>();
  const [moved, setMoved] = useState<MovedRun>();
  const { queue, merchantId } = desk;
  const say = (message: string, tone?: 'error') => desk.say(t(message), tone);

  function find(deliveryId: string): Delivery | undefined {
    return queue?.deliveries.find(({ id }) => id === deliveryId);
  }

  function run(action: RunAction, deliveryId: string): Promise<void> {
    if (action === 'start') return start(deliveryId);
    if (action === 'nativeDeliveryPaid') return markPaid(deliveryId);
    if (action === 'photo' || action === 'proof')
      return desk.run(() => show(action, deliveryId), { isLook: true });
    return take(action, deliveryId, () => {
      if (action !== 'complete') return;
      setMoved({ id: deliveryId });
      // Its card goes, which nobody hears.
      showToast(t('Corsa chiusa'));
    });
  }

  function take(action: keyof typeof isTaken, deliveryId: string, after: () => Promise<void> | void) {
    const driver = action === 'assign' ? { driverUserId: assignId } : {};
    const driverId = driver.driverUserId ?? desk.scope?.actorId;
    const isDone = (run: Delivery) => isTaken[action](run, driverId);
    return desk.run(() => sendStep({ action, deliveryId, ...driver }, isDone), {
      after,
      isTakenIn: shownIn(deliveryId, isDone),
    });
  }

  /**
   * When the reply is lost, the queue tells whether the step was taken: who is told to press the same button again
   * finds the next step in its place, or the next run.
   */
  function sendStep(
    command: ApiCommand & { deliveryId: string },
    isDone: (run: Delivery) => boolean,
  ): Promise<void> {
    const look = () => lookAgain(command.deliveryId);
    return doneOrFound(desk.send(command), look, (known) => known !== undefined && isDone(known));
  }

  async function lookAgain(deliveryId: string): Promise<Delivery | undefined> {
    const { scope } = desk;
    if (!scope) return;
    const { deliveries } = await readDeliveryQueue(scope, merchantId);
    return deliveries.find(({ id }) => id === deliveryId);
  }

  function start(deliveryId: string) {
    const address = find(deliveryId)?.address ?? '';
    return take('start', deliveryId, () => {
      setMoved({ id: deliveryId });
      return openDirections(address).catch(() => say('Viaggio avviato. Premi Naviga per aprire la mappa.'));
    });
  }

  function markPaid(deliveryId: string) {
    const known = find(deliveryId);
    const paid = !known?.driver_paid;
    const isDone = ({ driver_paid }: Delivery) => Boolean(driver_paid) === paid;
    async function mark() {
      if (!known) throw new Error('DELIVERY_NOT_FOUND');
      await sendStep({ action: 'nativeDeliveryPaid', merchantId, deliveryId, paid }, isDone);
      say(
        paid
          ? 'Compenso registrato come pagato.'
          : 'Registrazione pagamento annullata. Gli eventuali punti già assegnati restano registrati.',
      );
    }
    // Whoever repeats it then would take it back.
    return desk.run(mark, { isTakenIn: shownIn(deliveryId, isDone) });
  }

  async function show(action: 'photo' | 'proof', deliveryId: string) {
    const reply = await desk.send({ action, deliveryId });
    if (!picture(reply)) throw new Error('INVALID_PHOTO');
    setPhoto(jpegUri(reply.base64));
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

  return { run, moved, photo, closePhoto: () => setPhoto(undefined), claimScanned, saveProof, say };
}

export type DeliveryActions = ReturnType<typeof useDeliveryActions>;
