/*
 * Takes the text of a store's code in one of two ways and hands it to onScan without looking into
 * it. The dialog gives way to the camera scanner while isCameraOpen is set, and unfolds TypedCode
 * under its button while isTyping is. Both ways end in the same callback, so the caller can't tell
 * a scan from typed text. Nothing here closes after a code: the caller decides what comes next.
 */
import { useState } from 'react';
import { Gradient } from '#/platform/gradient';
import { Dialog } from '#/ui/Dialog';
import { Field } from '#/ui/Field';
import { IconButton } from '#/ui/IconButton';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { CustomerQRScanner } from '#/ui/qr/CustomerQRScanner';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';

export const NB_QR_DIALOG_HINTS = {
  employee: '📱 Chiedi al tuo datore di lavoro il QR di attivazione',
  driver: '🏍️ Scansiona il QR fornito dal Punto Vendita per diventare driver',
};

type Props = {
  title: string;
  hint: string;
  /**
   * Changes the icon in the head only; the disc in the middle shows the QR icon whatever is given.
   */
  icon?: string;
  /** The text of the code, which only the caller can read. */
  onScan(text: string): void;
  onClose(): void;
};

/** Takes a store's code: by the camera, or typed where there is none. */
export function NbQrDialog({ title, hint, icon = 'QR', onScan, onClose }: Props) {
  // Both states stand above the early return, as hooks must. The typing section is therefore still
  // unfolded after a visit to the camera, but its text is gone, because TypedCode was unmounted
  // meanwhile.
  const [isCameraOpen, setCameraOpen] = useState(false);
  const [isTyping, setTyping] = useState(false);
  // Closing the scanner leads back to the dialog, not out to the caller. A scan leaves
  // isCameraOpen set, so the caller has to take this component away once it has the text, as
  // EmployeeQrApply does by moving to its busy step.
  if (isCameraOpen) {
    return (
      <CustomerQRScanner onClose={() => setCameraOpen(false)} onScan={onScan} title="Scansiona QR Code" />
    );
  }
  return (
    <Dialog look={styles.card} onClose={onClose} shade={0.9}>
      <View style={styles.head}>
        <ShellIcon color={colours.accentText} name={icon} size={24} />
        <Text accessibilityRole="header" message={title} style={styles.title} />
        <IconButton icon="Close" message="Chiudi" onPress={onClose} />
      </View>
      <View style={styles.middle}>
        <View style={styles.disc}>
          <ShellIcon color={colours.accentText} name="QR" size={40} />
        </View>
        <Text message="Scansiona QR Code" style={styles.strong} />
        <Text message="Scansiona il QR mostrato dal manager" style={styles.detail} />
      </View>
      <Pressable
        accessibilityMessage="Apri Fotocamera"
        accessibilityRole="button"
        onPress={() => setCameraOpen(true)}
        style={({ pressed }) => [styles.button, styles.camera, pressed && styles.pressed]}
      >
        <Gradient across from={colours.accent} to="#9333ea" />
        {/* A view of its own stands above the gradient, which an icon alone does not. */}
        <View>
          <ShellIcon color="#ffffff" name="Camera" />
        </View>
        <Text message="Apri Fotocamera" style={styles.onColour} />
      </Pressable>
      <View style={styles.or}>
        <View style={styles.rule} />
        <Text message="OPPURE" style={styles.detail} />
        <View style={styles.rule} />
      </View>
      <Pressable
        accessibilityMessage="Inserisci Codice Manualmente"
        accessibilityRole="button"
        accessibilityState={{ expanded: isTyping }}
        onPress={() => setTyping(!isTyping)}
        style={({ pressed }) => [styles.button, styles.outlined, pressed && styles.pressed]}
      >
        <ShellIcon color={colours.text} name="QR" />
        <Text message="Inserisci Codice Manualmente" style={styles.buttonText} />
      </Pressable>
      {isTyping ? <TypedCode onConfirm={onScan} /> : null}
      <View style={styles.hint}>
        <Text message={hint} style={styles.detail} />
      </View>
    </Dialog>
  );
}

/**
 * Keeps its text to itself, so folding the section away and opening it again starts with an empty
 * field. The parent learns of a code only when it is confirmed.
 */
function TypedCode({ onConfirm }: { onConfirm(code: string): void }) {
  const [code, setCode] = useState('');
  // Spaces alone count as empty and keep the button disabled, so confirm never passes on an empty
  // string.
  const isEmpty = code.trim() === '';

  function confirm() {
    // Clearing first loses nothing: code keeps the value of this render until the next one. With "
    // AB12 " in the field, the field empties and onConfirm receives "AB12". Trimming matters for
    // pasted text, which often brings a space or a line break along.
    setCode('');
    onConfirm(code.trim());
  }

  return (
    <View style={styles.typed}>
      <Text message="Copia e incolla il codice dal QR" style={styles.detail} />
      <Field
        autoCapitalize="none"
        autoCorrect={false}
        onChangeText={setCode}
        placeholderMessage="Incolla qui il codice QR..."
        value={code}
      />
      <Pressable
        accessibilityMessage="Conferma"
        accessibilityRole="button"
        accessibilityState={{ disabled: isEmpty }}
        disabled={isEmpty}
        onPress={confirm}
        style={({ pressed }) => [
          styles.button,
          styles.confirm,
          pressed && styles.pressed,
          isEmpty && styles.off,
        ]}
      >
        <Text message="✅ Conferma" style={styles.onColour} />
      </Pressable>
    </View>
  );
}

/**
 * In the style lists of the buttons later entries win, so off must come after pressed to hold a
 * disabled button at 0.5. The hidden overflow of button clips the gradient to the rounded corners,
 * and the two rules share the width that the word between them leaves.
 */
const styles = StyleSheet.create({
  card: {
    backgroundColor: colours.card,
    borderColor: colours.line,
    borderRadius: radius.large,
    borderWidth: 1,
    gap: space.l,
    padding: space.l,
  },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  title: { color: colours.text, flex: 1, fontSize: font.strong, fontWeight: '800' },
  middle: { alignItems: 'center', gap: space.xs },
  disc: {
    alignItems: 'center',
    backgroundColor: colours.accentGround,
    borderRadius: radius.round,
    height: 80,
    justifyContent: 'center',
    marginBottom: space.s,
    width: 80,
  },
  strong: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  detail: { ...smallPrint, textAlign: 'center' },
  button: {
    alignItems: 'center',
    borderRadius: radius.medium,
    flexDirection: 'row',
    gap: space.s,
    justifyContent: 'center',
    minHeight: 52,
    overflow: 'hidden',
    paddingHorizontal: space.m,
    paddingVertical: space.s,
  },
  pressed: { opacity: 0.8 },
  off: { opacity: 0.5 },
  // Also tells the light theme that what stands on the gradient stays white.
  camera: { backgroundColor: colours.accent },
  outlined: { borderColor: colours.line, borderWidth: 2 },
  confirm: { backgroundColor: '#047857' },
  buttonText: { color: colours.text, flexShrink: 1, fontSize: font.body, fontWeight: '700' },
  onColour: { color: '#ffffff', fontSize: font.body, fontWeight: '700' },
  or: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  rule: { backgroundColor: colours.groove, flex: 1, height: 1 },
  typed: { gap: space.s },
  hint: { backgroundColor: colours.raised, borderRadius: radius.medium, padding: space.m },
});
