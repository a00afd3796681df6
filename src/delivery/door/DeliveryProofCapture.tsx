import { type RefObject, useRef, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useForeground } from '#/core/screen/useForeground';
import { useJustChanged } from '#/core/screen/useJustChanged';
import { PhotoCamera, type Shutter } from '#/platform/camera';
import { Button } from '#/ui/Button';
import { FullPage } from '#/ui/FullPage';
import { Image, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, radius, space } from '#/ui/theme';
import { useCameraPermission } from '#/ui/useCameraPermission';
import { useProofShot } from './useProofShot';

type Props = {
  /** The delivery whose photo it is, and the account that takes it. */
  scope: string;
  /** Ends once the server has the photo. */
  save(base64: string): Promise<void>;
  onClose(): void;
  /** Of the person who is told when a photo fails to arrive after the sheet was closed. */
  getToken: GetToken;
};

/** Photographs a delivery as a proof that it was handed over. A photo not saved yet is offered again. */
export function DeliveryProofCapture({ scope, save, onClose, getToken }: Props) {
  const proof = useProofShot({ scope, save, onSaved: onClose, getToken });
  const [isReady, setReady] = useState(false);
  const shutter = useRef<Shutter | null>(null);
  const hasShot = proof.shot !== undefined;
  // The button that saves takes the place of the one that photographs.
  const isOther = useJustChanged(hasShot);
  return (
    <FullPage onClose={onClose}>
      <View style={styles.page}>
        <Text accessibilityRole="header" message="Foto prova di consegna" style={styles.title} />
        <Text message="Fotografa la consegna. Evita persone e documenti non necessari." style={prose} />
        <View style={styles.picture}>
          {proof.shot ? (
            <Image
              accessibilityIgnoresInvertColors
              resizeMode="contain"
              source={{ uri: proof.shot.uri }}
              style={styles.whole}
            />
          ) : (
            <Finder busy={proof.busy} onReady={setReady} say={proof.say} shutter={shutter} />
          )}
        </View>
        {proof.isPossible ? (
          <Button
            busy={proof.busy}
            disabled={hasShot ? isOther : !isReady}
            message={hasShot ? 'Salva prova di consegna' : 'Scatta foto'}
            onPress={() => void (hasShot ? proof.send() : proof.take(shutter))}
          />
        ) : (
          <Notice kind="info" message="Funzione disponibile nell’app Android aggiornata." />
        )}
        <Notice message={proof.message} />
        <Button kind="quiet" message="Chiudi" onPress={onClose} />
      </View>
    </FullPage>
  );
}

type FinderProps = {
  busy: boolean;
  shutter: RefObject<Shutter | null>;
  onReady(isReady: boolean): void;
  say(message: string): void;
};

/** What the camera sees, or the way to let it see. */
function Finder({ busy, shutter, onReady, say }: FinderProps) {
  const { permission, permit } = useCameraPermission(useForeground());
  if (!permission) return <Spinner accessibilityMessage="Caricamento" />;
  if (!permission.granted) {
    return (
      <View style={styles.ask}>
        <Button
          disabled={busy}
          message="Consenti fotocamera"
          onPress={() => void permit().catch(() => say('Fotocamera non disponibile.'))}
        />
      </View>
    );
  }
  return (
    <PhotoCamera
      onFailure={() => {
        onReady(false);
        say('Fotocamera non disponibile.');
      }}
      onReady={() => onReady(true)}
      shutter={shutter}
      style={styles.whole}
    />
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, gap: space.m, padding: space.l },
  title: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  picture: {
    backgroundColor: '#000',
    borderRadius: radius.large,
    flex: 1,
    justifyContent: 'center',
    overflow: 'hidden',
  },
  whole: { bottom: 0, left: 0, position: 'absolute', right: 0, top: 0 },
  ask: { alignSelf: 'center' },
});
