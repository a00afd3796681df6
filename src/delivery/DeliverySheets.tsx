/*
 * Chooses what covers the delivery screen for one run: its payment, the capture of a proof, or the
 * report of an issue. The panel keeps the chosen sheet in its state and lends its own actions, so
 * saving a proof and announcing a sent report go through the same object that serves the list of
 * runs. The photo viewer is separate: the panel opens it by the photo in those actions, not by a
 * sheet.
 */
import type { Delivery } from '#/drivers/runs/deliveries';
import type { DeliveryScope } from '#/drivers/runs/deliveryClient';
import { Button } from '#/ui/Button';
import { FullPage } from '#/ui/FullPage';
import { Image, StyleSheet, View } from '#/ui/kit';
import { space } from '#/ui/theme';
import { DeliveryPayment } from './door/DeliveryPayment';
import { DeliveryProofCapture } from './door/DeliveryProofCapture';
import { DriverIssueReport } from './door/DriverIssueReport';
import type { DeliveryActions } from './useDeliveryActions';

/** What opens over the delivery screen for one run. */
export type DeliverySheet =
  { kind: 'payment' | 'issue'; run: Delivery } | { kind: 'proof'; deliveryId: string };

type Props = {
  sheet: DeliverySheet;
  scope: DeliveryScope;
  actions: DeliveryActions;
  /** The card payment arrived. */
  onPaid(): void;
  onClose(): void;
};

export function OpenDeliverySheet({ sheet, scope, actions, onPaid, onClose }: Props) {
  // Goes first because a proof carries only an id; after this branch the type is narrowed and
  // `sheet.run` can be read.
  if (sheet.kind === 'proof') {
    const { deliveryId } = sheet;
    return (
      <DeliveryProofCapture
        getToken={scope.getToken}
        onClose={onClose}
        save={(base64) => actions.saveProof(deliveryId, base64)}
        scope={`${scope.origin}:${scope.actorId}:proof:${deliveryId}`}
      />
    );
  }
  const { id, address, amount_minor } = sheet.run;
  // With proof and payment gone, only an issue is left for the code below.
  if (sheet.kind === 'payment')
    return (
      <DeliveryPayment
        {...scope}
        amountMinor={amount_minor}
        deliveryId={id}
        onClose={onClose}
        onPaid={onPaid}
      />
    );

  // The sheet is closing, so the confirmation is said through the shared actions and not in here.
  function sent() {
    onClose();
    actions.say('Segnalazione inviata al punto vendita.');
  }

  return (
    <FullPage onClose={onClose}>
      <DriverIssueReport {...scope} address={address} deliveryId={id} onClose={onClose} onSent={sent} />
    </FullPage>
  );
}

/** A photo of a run, as large as the screen. */
export function PhotoViewer({ photo, onClose }: { photo: string; onClose(): void }) {
  return (
    <FullPage appears="fade" onClose={onClose}>
      <View style={styles.viewer}>
        <Image resizeMode="contain" source={{ uri: photo }} style={styles.photo} />
        <Button kind="quiet" message="Chiudi foto" onPress={onClose} />
      </View>
    </FullPage>
  );
}

const styles = StyleSheet.create({
  viewer: { flex: 1, gap: space.m, padding: space.l },
  photo: { flex: 1 },
});
