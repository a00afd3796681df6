import type { GetToken } from '#/core/exchange';
import { jpegUri } from '#/core/jpeg';
import { ActivityIndicator, Image, Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { Button, Notice } from '#/ui/pieces';
import { colours, font, radius, space } from '#/ui/theme';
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
  const { view, busy, message, pick, remove, sendAgain } = useAvatarEditor(origin, getToken);
  if (view && view.state !== 'ready') {
    return <Text message="La foto profilo non è ancora attiva su questo servizio." style={styles.note} />;
  }

  const photo = view?.avatar;
  return (
    <View style={styles.editor}>
      <View style={styles.row}>
        <Photo uri={photo ? jpegUri(photo.base64) : fallbackUri} />
        <View style={styles.buttons}>
          <SmallButton
            disabled={busy}
            label={photo ? 'Cambia foto profilo' : 'Aggiungi foto profilo'}
            message={photo ? 'Cambia foto' : 'Aggiungi foto'}
            onPress={pick}
          />
          {photo && !compact ? (
            <SmallButton
              disabled={busy}
              label="Rimuovi foto profilo"
              message="Rimuovi"
              onPress={remove}
              quiet
            />
          ) : null}
          {busy ? (
            <ActivityIndicator accessibilityMessage="Foto in corso" color={colours.accentText} />
          ) : null}
        </View>
      </View>
      <Notice message={message} />
      {sendAgain ? <Button disabled={busy} kind="quiet" message="Riprova" onPress={sendAgain} /> : null}
    </View>
  );
}

function Photo({ uri }: { uri?: string | null }) {
  if (uri) {
    return <Image accessibilityLabel="Foto profilo" accessible source={{ uri }} style={styles.photo} />;
  }
  return (
    <View accessibilityLabel="Nessuna foto profilo" accessible style={[styles.photo, styles.noPhoto]}>
      <Text style={styles.figure}>👤</Text>
    </View>
  );
}

type SmallButtonProps = {
  message: string;
  label: string;
  disabled: boolean;
  quiet?: boolean;
  onPress(): void;
};

function SmallButton({ message, label, disabled, quiet, onPress }: SmallButtonProps) {
  return (
    <Pressable
      accessibilityLabel={label}
      accessibilityRole="button"
      accessibilityState={{ disabled }}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        quiet && styles.quiet,
        pressed && styles.pressed,
        disabled && styles.off,
      ]}
    >
      <Text message={message} style={[styles.buttonText, quiet && styles.quietText]} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  note: { color: colours.muted, fontSize: font.body, lineHeight: 21 },
  editor: { gap: space.m },
  row: { alignItems: 'center', flexDirection: 'row', gap: space.l },
  photo: { backgroundColor: colours.raised, borderRadius: 36, height: 72, width: 72 },
  noPhoto: { alignItems: 'center', justifyContent: 'center' },
  figure: { fontSize: 32 },
  buttons: { alignItems: 'center', flex: 1, flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  button: {
    backgroundColor: colours.raised,
    borderRadius: radius.round,
    justifyContent: 'center',
    minHeight: 44,
    paddingHorizontal: space.l,
  },
  quiet: { backgroundColor: 'transparent', paddingHorizontal: space.s },
  pressed: { opacity: 0.8 },
  off: { opacity: 0.5 },
  buttonText: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  quietText: { color: colours.muted },
});
