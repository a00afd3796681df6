import QRCode from 'react-native-qrcode-svg';
import { StyleSheet, View } from '../kit';
import { radius, space } from '../theme';

type Props = {
  /** The whole text of the code. */
  value: string;
  size: number;
  /** The white around the code that a camera needs to find it. */
  quietZone: number;
  /** What a screen reader calls it. */
  accessibilityMessage: string;
};

/** A QR code on white, in both themes. */
export function QrPlate({ accessibilityMessage, ...code }: Props) {
  return (
    <View
      accessibilityMessage={accessibilityMessage}
      accessibilityRole="image"
      accessible
      style={styles.plate}
    >
      <QRCode {...code} />
    </View>
  );
}

const styles = StyleSheet.create({
  plate: {
    alignSelf: 'center',
    backgroundColor: '#fff',
    borderRadius: radius.large,
    overflow: 'hidden',
    padding: space.s,
  },
});
