import { useReading } from '#/core/screen/useReading';
import { liveDrivers } from '#/drivers/driverPositions';
import { Notice } from '#/ui/Notice';
import type { DeliveryDesk } from '../useDeliveryDesk';
import { TicketScanForm } from './TicketScanForm';
import { extractTicket, saveTicketPhoto } from './ticketPhotos';
import type { DeliveryCreation } from './useDeliveryCreation';

type Props = {
  desk: DeliveryDesk;
  creation: DeliveryCreation;
  /** A driver writes their own trip, and not the store a run. */
  isTrip?: boolean;
};

/** The ticket's form over the run that is being written. */
export function RunTicketForm({ desk, creation, isTrip = false }: Props) {
  const { context, merchantId, busy } = desk;
  const { form, place, discardDraft } = creation;
  const drivers = useDriverChoices(desk, !isTrip);
  const label = isTrip ? 'Crea il mio viaggio' : 'Crea corsa e invia al driver';
  const resume = isTrip ? 'Riprendi invio del viaggio' : 'Riprendi invio della consegna';
  return (
    <>
      <Notice
        kind="hint"
        message={desk.isDraftUntold ? 'Cerco sul telefono una consegna da riprendere…' : ''}
      />
      <TicketScanForm
        ai={context?.ticketAI === true}
        archive={(fingerprint) => saveTicketPhoto(desk.send, place, fingerprint)}
        autoOpen={creation.opensCamera}
        busy={busy}
        canSubmit={form.address.trim() !== ''}
        drivers={drivers}
        extract={
          context?.ticketAI ? (fingerprint) => extractTicket(desk.send, merchantId, fingerprint) : undefined
        }
        form={form}
        frozen={creation.isFrozen}
        image={creation.image}
        key={creation.round}
        locked={isTrip}
        onAutoOpened={creation.cameraOpened}
        onDiscard={discardDraft}
        onForm={creation.patchForm}
        onImage={creation.setImage}
        onSubmit={(isShared) => void creation.create(isShared)}
        onTicket={creation.takeTicket}
        scope={place.scope}
        submitLabel={discardDraft ? resume : label}
      />
    </>
  );
}

/** The store's drivers, and who of them is out there now. */
function useDriverChoices({ scope, merchantId, queue }: DeliveryDesk, isWanted: boolean) {
  const live = useReading({
    about: [scope?.origin, scope?.actorId, merchantId],
    read: scope && merchantId && isWanted ? () => liveDrivers(scope, merchantId) : undefined,
    every: 20_000,
  });
  const online = new Set(live.value?.filter((one) => one.effectiveOnline).map(({ userId }) => userId));
  return (queue?.drivers ?? []).map(({ user_id, display_name }) => ({
    id: user_id,
    name: display_name,
    online: online.has(user_id),
  }));
}
