/*
 * Lays out the scanning page and leaves the scan itself to useQrScan, whose state decides what
 * Finder shows in the middle. Texts from the camera go through scan.deliver and those from a
 * screenshot through scan.readPicture, and both end in onScan. Handing over a text does not close
 * the page: the caller does that, as it does when onClose is called.
 */
import { useState } from 'react';
import { QrCamera } from '#/platform/camera';
import { Button } from '../Button';
import { Card } from '../Card';
import { FullPage } from '../FullPage';
import { StyleSheet, Text, View } from '../kit';
import { Notice } from '../Notice';
import { Spinner } from '../Spinner';
import { colours, font, radius, space } from '../theme';
import { useQrScan } from './useQrScan';

type Props = {
  /** Called once, with the text of the code: only the caller knows what it should look like. */
  onScan(text: string): void;
  /**
   * Serves both the page's own way out and the button at the bottom.
   */
  onClose(): void;
  title?: string;
  hint?: string;
  /** The code changes all the time, so a picture of it is worth nothing. */
  isPassing?: boolean;
};

/** The camera over the whole screen, reading a QR code of any kind. */
export function CustomerQRScanner(props: Props) {
  // With isPassing the screenshot button is left out, so the camera is the one way to deliver a
  // text.
  const { onScan, onClose, title = 'Inquadra il QR del cliente', hint, isPassing = false } = props;
  const scan = useQrScan(onScan);
  return (
    <FullPage onClose={onClose}>
      <View style={styles.screen}>
        <View style={styles.head}>
          <Text accessibilityRole="header" message={title} style={styles.title} />
          {hint ? <Text message={hint} style={styles.hint} /> : null}
        </View>
        <View style={styles.middle}>
          <Finder scan={scan} />
        </View>
        {isPassing ? null : (
          <Button
            busy={scan.reading}
            kind="quiet"
            message="Leggi il QR da uno screenshot"
            onPress={scan.readPicture}
          />
        )}
        <Button kind="quiet" message="Chiudi fotocamera" onPress={onClose} />
      </View>
    </FullPage>
  );
}

/** The camera's picture, or what stands in its way. */
function Finder({ scan }: { scan: ReturnType<typeof useQrScan> }) {
  // Kept here rather than in the camera's branch, so the choice outlasts a stay in the background,
  // when the camera is unmounted.
  const [torch, setTorch] = useState(false);
  const { permission, message, inForeground } = scan;
  // The order matters. Until the permission is known there is nothing to ask for, and a message
  // goes before both the request and the camera, so a failure is read instead of being covered by
  // them. Starting another picture search clears the message once a picture is picked, and the
  // camera comes back if it is permitted.
  if (!permission) return <Spinner accessibilityMessage="Caricamento" />;
  if (message) return <Notice message={message} />;
  if (!permission.granted) {
    return (
      <Card>
        <Text message="Consenti l’accesso alla fotocamera per leggere il QR." style={styles.ask} />
        <Button
          message={permission.canAskAgain ? 'Consenti fotocamera' : 'Apri impostazioni'}
          onPress={scan.openCamera}
        />
      </Card>
    );
  }
  // In the background the camera is unmounted while its frame stays, so the layout holds still.
  // The target square lies over the picture and lets touches through.
  return (
    <>
      <View style={styles.frame}>
        {inForeground ? (
          <QrCamera onFailure={scan.cameraFailed} onText={scan.deliver} style={styles.camera} torch={torch} />
        ) : null}
        <View pointerEvents="none" style={styles.target} />
      </View>
      <Button
        kind="quiet"
        message={torch ? 'Spegni luce' : 'Accendi luce'}
        onPress={() => setTorch(!torch)}
      />
    </>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, gap: space.m, padding: space.l },
  head: { gap: space.xs, paddingVertical: space.s },
  title: { color: colours.text, fontSize: font.title, fontWeight: '800', textAlign: 'center' },
  hint: { color: colours.muted, fontSize: font.body, textAlign: 'center' },
  middle: { flex: 1, gap: space.m, justifyContent: 'center' },
  ask: { color: colours.text, fontSize: font.body, lineHeight: 21, textAlign: 'center' },
  frame: {
    alignItems: 'center',
    backgroundColor: '#000',
    borderRadius: radius.large,
    flex: 1,
    justifyContent: 'center',
    overflow: 'hidden',
  },
  camera: { bottom: 0, left: 0, position: 'absolute', right: 0, top: 0 },
  target: {
    aspectRatio: 1,
    borderColor: '#ffffffd9',
    borderRadius: radius.large,
    borderWidth: 3,
    width: '68%',
  },
});
