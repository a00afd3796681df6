import { useRef, useState } from 'react';
import { useOneAction } from '#/core/screen/useOneAction';
import type { Shutter } from '#/platform/camera';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ModalFrame, ModalWindow } from '#/ui/ModalWindow';
import { font, radius, space } from '#/ui/theme';
import { PhotoFinder } from './PhotoFinder';
import { recognizeTicket, type TicketScan } from './ticketPhotos';

type Props = {
  scope: string;
  /** Called with the photo once it is kept and read: the caller closes the camera. */
  onDraft(scan: TicketScan): void;
  onClose(): void;
};

/** The camera over the whole screen, for the photo of a ticket. */
export function TicketPhotoCamera({ scope, onDraft, onClose }: Props) {
  const shutter = useRef<Shutter | null>(null);
  const [isReady, setReady] = useState(false);
  const [message, say] = useState('');
  const { busy, run } = useOneAction();

  function take() {
    const photograph = shutter.current;
    if (!isReady || !photograph) return;
    void run(async (leaving) => {
      say('');
      try {
        const scan = await recognizeTicket(await photograph(), scope);
        if (!leaving.aborted) onDraft(scan);
      } catch {
        say('Scatto non completato. Riprova.');
      }
    });
  }

  const isOff = !isReady || busy;
  return (
    <ModalWindow appears="slide" onClose={onClose}>
      <ModalFrame>
        {({ top, bottom }) => (
          <View style={[styles.screen, { paddingBottom: bottom, paddingTop: top }]}>
            <View style={styles.finder}>
              <PhotoFinder
                onReady={setReady}
                reason="Per fotografare il ticket serve il permesso della fotocamera."
                say={say}
                shutter={shutter}
                style={styles.camera}
              />
            </View>
            {message ? <Text accessibilityRole="alert" message={message} style={styles.message} /> : null}
            <View style={styles.bar}>
              <Pressable accessibilityRole="button" onPress={onClose} style={styles.side}>
                <Text message="Annulla" style={styles.cancel} />
              </Pressable>
              <Pressable
                accessibilityMessage="Scatta"
                accessibilityRole="button"
                accessibilityState={{ busy, disabled: isOff }}
                disabled={isOff}
                onPress={take}
                style={[styles.shutter, isOff && styles.off]}
              >
                <View style={styles.knob} />
              </Pressable>
              <View style={styles.side} />
            </View>
          </View>
        )}
      </ModalFrame>
    </ModalWindow>
  );
}

const styles = StyleSheet.create({
  screen: { backgroundColor: '#000', flex: 1 },
  finder: { flex: 1, justifyContent: 'center' },
  camera: { flex: 1 },
  message: { color: '#ffffff', fontSize: font.body, padding: space.m, textAlign: 'center' },
  bar: {
    alignItems: 'center',
    flexDirection: 'row',
    justifyContent: 'space-between',
    paddingHorizontal: space.l,
    paddingVertical: space.l,
  },
  side: { justifyContent: 'center', minHeight: 48, width: 96 },
  cancel: { color: '#ffffff', fontSize: font.strong, fontWeight: '700' },
  shutter: {
    alignItems: 'center',
    borderColor: '#ffffff',
    borderRadius: radius.round,
    borderWidth: 4,
    height: 76,
    justifyContent: 'center',
    width: 76,
  },
  knob: { backgroundColor: '#ffffff', borderRadius: radius.round, height: 58, width: 58 },
  off: { opacity: 0.5 },
});
