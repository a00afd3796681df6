import { jpegUri } from '#/core/pictures/jpeg';
import { Button } from '#/ui/Button';
import { StyleSheet, Text, View } from '#/ui/kit';
import { prose, space } from '#/ui/theme';
import { DeliveryNews } from '../DeliveryNotes';
import type { DeliveryDesk } from '../useDeliveryDesk';
import { DispatchBanner } from './DispatchBanner';
import { PendingTicketPhotos } from './PendingTicketPhotos';
import { RunTicketForm } from './RunTicketForm';
import { TicketInput } from './TicketInput';
import { savedTicketPhoto, waitingTicketPhotos } from './ticketPhotos';
import type { DeliveryCreation } from './useDeliveryCreation';

type Props = {
  desk: DeliveryDesk;
  creation: DeliveryCreation;
  /** Opens the store's drivers and what they are paid. */
  onDrivers(): void;
  /** Opens the customer picker. */
  onCustomer(): void;
};

/** Where a store turns a ticket into a run. */
export function StoreCreation({ desk, creation, onDrivers, onCustomer }: Props) {
  const { context, merchantId, queue, busy } = desk;
  const { form, change } = creation;
  const blocked = busy || creation.isFrozen;
  return (
    <View style={styles.creation}>
      <Button disabled={blocked} kind="quiet" message="Driver e tariffe" onPress={onDrivers} />
      <RunTicketForm creation={creation} desk={desk} />
      <DispatchBanner {...creation.dispatch} />
      {creation.isWithoutPhoto ? (
        <Button
          disabled={busy}
          icon="Camera"
          kind="quiet"
          message="Riallega foto del ticket"
          onPress={creation.retryPhoto}
        />
      ) : null}
      <DeliveryNews desk={desk} />
      <PendingTicketPhotos
        disabled={blocked}
        key={merchantId}
        load={() => waitingTicketPhotos(desk.send, merchantId)}
        onResume={creation.recoverTicket}
        refreshKey={`${merchantId}:${context?.actorId}:${queue?.deliveries.length}`}
        thumb={async (fingerprint) =>
          jpegUri((await savedTicketPhoto(desk.send, merchantId, fingerprint)).base64)
        }
      />
      {creation.canReadRecovered ? (
        <Button
          disabled={blocked}
          kind="quiet"
          message="Leggi foto recuperata con AI"
          onPress={creation.readRecovered}
        />
      ) : null}
      <Button disabled={blocked} kind="quiet" message="Cliente: QR o storico" onPress={onCustomer} />
      {form.memberId ? (
        <>
          <Text
            message="Identità ZEFO collegata al ticket: {name}"
            style={prose}
            values={{ name: form.name }}
          />
          <Button
            disabled={blocked}
            kind="quiet"
            message="Rimuovi collegamento cliente"
            onPress={() => change({ memberId: '' })}
          />
        </>
      ) : null}
      <TicketInput
        editable={!blocked}
        maxLength={80}
        onChangeText={(reference) => change({ reference })}
        title="Numero ticket"
        value={form.reference}
      />
      <TicketInput
        editable={!blocked}
        keyboardType="decimal-pad"
        maxLength={7}
        onChangeText={(distance) => change({ distance })}
        title="Distanza andata verificata (km, per tariffa a km)"
        value={form.distance}
      />
    </View>
  );
}

const styles = StyleSheet.create({ creation: { gap: space.m } });
