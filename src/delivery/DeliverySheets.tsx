import { Button } from '#/ui/Button';
import { FullPage } from '#/ui/FullPage';
import { InPreparation } from '#/ui/InPreparation';
import { Image, StyleSheet, View } from '#/ui/kit';
import { space } from '#/ui/theme';
import type { Delivery } from './deliveries';

/** What opens over the delivery screen for one run. */
export type DeliverySheet =
  { kind: 'payment' | 'issue'; run: Delivery } | { kind: 'proof'; deliveryId: string };

type Props = { sheet: DeliverySheet; onClose(): void };

const preparing = {
  payment: { icon: 'QR', title: 'Incassa con QR' },
  issue: { icon: 'AlertTriangle', title: 'Segnala problema' },
  proof: { icon: 'Camera', title: 'Foto prova di consegna' },
};

export function OpenDeliverySheet({ sheet, onClose }: Props) {
  return (
    <FullPage onClose={onClose}>
      <InPreparation {...preparing[sheet.kind]} onBack={onClose} />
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
