import { StyleSheet, Text, View } from '#/ui/kit';
import { QrPlate } from '#/ui/qr/QrPlate';
import { smallPrint, space } from '#/ui/theme';
import { driverStoreQrValue } from './driverRegistrationQr';

type Props = {
  merchantId: string;
  /** The code alone, for a place that explains it by itself. */
  frame?: boolean;
};

/** The store's code for whoever wants to drive for it. */
export function DriverStoreQR({ merchantId, frame = false }: Props) {
  const code = {
    accessibilityMessage: 'QR del punto vendita per diventare driver',
    value: driverStoreQrValue(merchantId),
  };
  if (frame) return <QrPlate {...code} quietZone={0} size={192} />;
  return (
    <View style={styles.column}>
      <QrPlate {...code} quietZone={16} size={200} />
      <Text
        message="Chi vuole diventare driver inquadra questo QR dalla sezione “Il mio Driver”, poi tu approvi la candidatura."
        style={styles.caption}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  column: { alignItems: 'center', gap: space.m },
  caption: { ...smallPrint, textAlign: 'center' },
});
