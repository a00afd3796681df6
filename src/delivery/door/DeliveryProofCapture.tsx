import { useRef, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import type { Shutter } from '#/platform/camera';
import { Button } from '#/ui/Button';
import { FullPage } from '#/ui/FullPage';
import { Image, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { colours, font, prose, radius, space } from '#/ui/theme';
import { PhotoFinder } from '../ticket/PhotoFinder';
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
            <PhotoFinder
              disabled={proof.busy}
              onReady={setReady}
              say={proof.say}
              shutter={shutter}
              style={styles.whole}
            />
          )}
        </View>
        {proof.isPossible ? (
          <Button
            busy={proof.busy}
            disabled={!hasShot && !isReady}
            message={hasShot ? 'Salva prova di consegna' : 'Scatta foto'}
            onPress={() => void (hasShot ? proof.send() : proof.take(shutter))}
          />
        ) : (
          <Notice kind="hint" message="Funzione disponibile nell’app Android aggiornata." />
        )}
        <Notice message={proof.message} />
        <Button kind="quiet" message="Chiudi" onPress={onClose} />
      </View>
    </FullPage>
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
});
