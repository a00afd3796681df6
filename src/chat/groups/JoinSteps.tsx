/*
 * Offers two ways to give a group's code: written by hand or read by the camera. Neither step
 * sends anything: the written code and the notice belong to the parent, and a scanned code is
 * handed up through onCode. The scanning step gives at most one code for as long as it is mounted.
 */
import { useRef } from 'react';
import { useForeground } from '#/core/screen/useForeground';
import { QrCamera } from '#/platform/camera';
import { StyleSheet, Text, TextInput, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { colours, font, prose, radius, space } from '#/ui/theme';
import { inviteCode } from '../groupRules';
import { SheetTile } from '../sheets/SheetTile';
import { ActionButton } from './ActionButton';

type JoinProps = {
  code: string;
  notice: string;
  busy: boolean;
  onCode(code: string): void;
  onJoin(): void;
  onScan(): void;
};

/**
 * The text goes up as it is written, and the field takes up to 24 characters although a code has
 * 8, so checking it is left to whoever handles onJoin. The wide style waits for the first
 * character, which keeps the placeholder in the smaller type.
 */
export function JoinStep({ code, notice, busy, onCode, onJoin, onScan }: JoinProps) {
  return (
    <>
      <TextInput
        accessibilityMessage="Codice del gruppo"
        autoCapitalize="characters"
        autoCorrect={false}
        maxLength={24}
        onChangeText={onCode}
        placeholderMessage="Codice di 8 caratteri"
        style={[styles.code, code !== '' && styles.wide]}
        value={code}
      />
      <Notice message={notice} />
      <ActionButton busy={busy} icon="ArrowRight" label="Entra nel gruppo" onPress={onJoin} />
      <SheetTile
        color="#22d3ee"
        disabled={busy}
        hint="Chi amministra il gruppo lo trova in «Invita con codice»"
        icon="Camera"
        label="Inquadra il QR"
        onPress={onScan}
      />
    </>
  );
}

/** The camera sees the same code again and again: the first one of a group ends the search. */
export function ScanStep({ onCode, onFailure }: { onCode(code: string): void; onFailure(): void }) {
  // The camera is mounted only while this is true. The ref below belongs to the step and not to
  // the camera, so a code already taken stays taken when the camera is mounted anew.
  const isInView = useForeground();
  // A ref and not state: the next reading must see the change at once, without waiting for a
  // render.
  const isTaken = useRef(false);
  function take(text: string) {
    // A text in which inviteCode finds no code leaves the search open, so a foreign QR does not
    // end it.
    const code = isTaken.current ? null : inviteCode(text);
    if (!code) return;
    isTaken.current = true;
    onCode(code);
  }
  return (
    <>
      <View style={styles.camera}>
        {isInView ? <QrCamera onFailure={onFailure} onText={take} style={styles.whole} /> : null}
      </View>
      <Text message="Inquadra il QR mostrato dal gruppo." style={styles.hint} />
    </>
  );
}

const styles = StyleSheet.create({
  code: {
    backgroundColor: colours.ground,
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderWidth: 1,
    color: colours.text,
    fontSize: font.strong,
    minHeight: 56,
    paddingHorizontal: space.l,
    textAlign: 'center',
  },
  wide: { fontSize: font.title, fontWeight: '700', letterSpacing: 4 },
  camera: { backgroundColor: '#000', borderRadius: radius.large, height: 300, overflow: 'hidden' },
  whole: { flex: 1 },
  hint: { ...prose, textAlign: 'center' },
});
