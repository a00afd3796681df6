/*
 * Shows the member's photo with buttons to set, change or remove it, and leaves reading, picking
 * and sending to useAvatarEditor. Its view decides what is drawn: a state other than ready leaves
 * just a note, otherwise the service's photo comes before the fallback, and the fallback before a
 * placeholder. Two different retries can appear under the same word: one reads the photo again,
 * the other repeats a sending.
 */
import { jpegUri } from '#/core/pictures/jpeg';
import type { GetToken } from '#/core/requests/exchange';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { ActivityIndicator, Image, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { colours, prose, space } from '#/ui/theme';
import { useAvatarEditor } from './useAvatarEditor';

type Props = {
  origin: string;
  getToken: GetToken;
  /** Without the way to remove the photo. */
  compact?: boolean;
  /** Shown while the service has no photo. */
  fallbackUri?: string | null;
};

/** The person's own photo, with the ways to set another one and to remove it. */
export function AvatarEditor({ origin, getToken, compact = false, fallbackUri }: Props) {
  const editor = useAvatarEditor(origin, getToken);
  const { view, busy, message, unread, pick, remove, sendAgain } = editor;
  // A view that is still undefined passes on to the controls, so a slow or failed reading isn't
  // mistaken for a service without photos.
  if (view && view.state !== 'ready') {
    return <Text message="La foto profilo non è ancora attiva su questo servizio." style={styles.note} />;
  }

  // Undefined before the reading and empty without a photo; in both cases the fallback is shown,
  // but the button says "add" and removing isn't offered.
  const photo = view?.avatar;
  return (
    <View style={styles.editor}>
      <View style={styles.row}>
        <Photo uri={photo ? jpegUri(photo.base64) : fallbackUri} />
        <View style={styles.buttons}>
          <Button
            accessibilityMessage={photo ? 'Cambia foto profilo' : 'Aggiungi foto profilo'}
            disabled={busy}
            kind="quiet"
            message={photo ? 'Cambia foto' : 'Aggiungi foto'}
            onPress={pick}
          />
          {photo && !compact ? (
            <Button
              accessibilityMessage="Rimuovi foto profilo"
              disabled={busy}
              kind="quiet"
              message="Rimuovi"
              onPress={remove}
            />
          ) : null}
          {busy ? <ActivityIndicator accessibilityMessage="Foto in corso" /> : null}
        </View>
      </View>
      <Notice message={message} />
      {unread ? (
        <>
          <Text message={unread} style={styles.note} />
          <Button disabled={busy} kind="quiet" message="Riprova" onPress={editor.readAgain} />
        </>
      ) : null}
      {sendAgain ? <Button disabled={busy} kind="quiet" message="Riprova" onPress={sendAgain} /> : null}
    </View>
  );
}

function Photo({ uri }: { uri?: string | null }) {
  const { t } = useAppPreferences();
  // Null, undefined and an empty address all lead to the placeholder.
  if (uri) {
    return <Image accessibilityLabel={t('Foto profilo')} accessible source={{ uri }} style={styles.photo} />;
  }
  return (
    <View accessibilityMessage="Nessuna foto profilo" accessible style={[styles.photo, styles.noPhoto]}>
      <Text style={styles.figure}>👤</Text>
    </View>
  );
}

/**
 * A radius of 36 on a square of 72 makes a circle. The placeholder takes the same style and adds
 * its centring, so the row doesn't move when a photo arrives.
 */
const styles = StyleSheet.create({
  note: prose,
  editor: { gap: space.m },
  row: { alignItems: 'center', flexDirection: 'row', gap: space.l },
  photo: { backgroundColor: colours.raised, borderRadius: 36, height: 72, width: 72 },
  noPhoto: { alignItems: 'center', justifyContent: 'center' },
  figure: { fontSize: 32 },
  buttons: { alignItems: 'center', flex: 1, flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
