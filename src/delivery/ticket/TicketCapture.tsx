import { useRef, useState } from 'react';
import type { Shutter } from '#/platform/camera';
import { Button } from '#/ui/Button';
import { FullPage } from '#/ui/FullPage';
import { IconHeading } from '#/ui/IconHeading';
import { ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, radius, space } from '#/ui/theme';
import { CaptureReview } from './CaptureReview';
import { PhotoFinder } from './PhotoFinder';
import type { TicketAiFields } from './ticketPhotos';
import { type Capture, useTicketCapture } from './useTicketCapture';

/** What was read from a ticket and looked over. */
export type TicketUse = {
  amount: string;
  name: string;
  address: string;
  phone: string;
  /** Of the photo that the phone keeps. */
  fingerprint: string;
  reference: string;
  notes: string;
};

type Props = {
  /** Whose photo it is: the address, the account and the store. */
  scope: string;
  onUse(ticket: TicketUse): void;
  onClose(): void;
  /** Where the ticket goes is wanted too; otherwise it is for the till. */
  delivery?: boolean;
  /** Saves a photo of the phone on the server. */
  archive?(fingerprint: string): Promise<void>;
  /** Reads a saved photo there. */
  extract?(fingerprint: string): Promise<TicketAiFields>;
};

/** Photographs a ticket, reads it on the phone and has what was read looked over. */
export function TicketCapture(props: Props) {
  // Another store's ticket is another one altogether.
  return <Dialog key={props.scope} {...props} />;
}

function Dialog({ onUse, onClose, delivery = false, ...place }: Props) {
  const capture = useTicketCapture({ ...place, delivery });
  return (
    <FullPage onClose={onClose}>
      <ScrollView contentContainerStyle={styles.page} keyboardShouldPersistTaps="handled">
        <IconHeading icon="Camera" message="Foto ticket" />
        {capture.hasCamera ? <Finder capture={capture} /> : null}
        {capture.scan && !capture.hasCamera ? (
          <CaptureReview capture={capture} delivery={delivery} onUse={onUse} scan={capture.scan} />
        ) : null}
        {capture.message ? (
          <Text accessibilityRole="alert" message={capture.message} style={styles.message} />
        ) : null}
        <Button
          kind="quiet"
          message={delivery ? 'Torna alle consegne' : 'Torna alla cassa'}
          onPress={onClose}
        />
      </ScrollView>
    </FullPage>
  );
}

function Finder({ capture }: { capture: Capture }) {
  const shutter = useRef<Shutter | null>(null);
  const [isReady, setReady] = useState(false);
  const { busy } = capture;
  return (
    <>
      <View style={styles.finder}>
        <PhotoFinder
          disabled={busy}
          onReady={setReady}
          say={capture.say}
          shutter={shutter}
          style={styles.camera}
        />
      </View>
      <Button
        disabled={busy || !isReady}
        message={busy ? 'Lettura in corso…' : 'Scatta e leggi'}
        onPress={() => capture.take(shutter)}
      />
    </>
  );
}

const styles = StyleSheet.create({
  page: { flexGrow: 1, gap: space.m, padding: space.l },
  finder: {
    backgroundColor: '#000',
    borderRadius: radius.large,
    flex: 1,
    justifyContent: 'center',
    minHeight: 220,
    overflow: 'hidden',
  },
  camera: { bottom: 0, left: 0, position: 'absolute', right: 0, top: 0 },
  message: { color: colours.text, fontSize: font.body, lineHeight: 21 },
});
