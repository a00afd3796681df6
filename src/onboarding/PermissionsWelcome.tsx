/*
 * Shows the two permissions with their present states and one main button that moves them towards
 * granted. A reading supplies the states; a press asks for what is missing, reads again and hands
 * the fresh states back, so that rows and button follow what was last read. The screen ends
 * through onDone, either once nothing is missing or when the user puts it off. A refusal doesn't
 * end it: a hint appears, and a later press can lead to the phone's settings.
 */
import { useState } from 'react';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { openPhoneSettings } from '#/platform/phoneSettings';
import { Button } from '#/ui/Button';
import { ActivityIndicator, SafeAreaView, ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { Logo } from '#/ui/Logo';
import { Notice } from '#/ui/Notice';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import {
  askForMissing,
  type PermissionState,
  type PermissionStates,
  permissionStatusLabel,
  permissionsMainLabel,
  readPermissions,
} from './permissions';

/** Asks once for the two permissions that the app wants from the start. */
export function PermissionsWelcome({ onDone }: { onDone(): void }) {
  // Back from the phone's settings they may have changed.
  const { value: states, change } = useReading({ read: readPermissions, onReturn: 0 });
  // Holds the hint left by the last attempt; each new press clears it first.
  const [message, setMessage] = useState('');
  const { busy, run } = useOneAction();
  // False while the states are still being read. It hides a hint that has become outdated, for
  // example when the user grants the last permission in the settings and comes back.
  const isComplete = states?.notifications === 'granted' && states.location === 'granted';

  // Works from the states on screen at the press. With notifications granted and location at
  // "ask", missing is ['ask']; if location then reads "settings", the hint says to tap again. That
  // next press has missing ['settings'] and goes on to open the settings.
  async function proceed(shown: PermissionStates) {
    const missing = Object.values(shown).filter((state) => state !== 'granted');
    if (missing.length === 0) return onDone();
    await askForMissing(shown);
    const now = await readPermissions();
    // Puts the fresh states in place of those from before the request, so that the next press
    // doesn't start from an outdated "ask".
    change(() => now);
    const left = Object.values(now).filter((state) => state !== 'granted');
    if (left.length === 0) return onDone();
    // These are states, not permission names, so this asks whether at least one permission could
    // still be requested before the press. If so the user has just answered, and gets a hint
    // instead of being sent straight to the settings.
    if (missing.includes('ask')) {
      return setMessage(
        left.includes('settings')
          ? 'Il telefono non mostra più la richiesta: tocca di nuovo per aprire le impostazioni e attivarla lì.'
          : 'Manca ancora qualcosa: tocca di nuovo per riprovare.',
      );
    }
    // Reached only when what was missing could no longer be asked for. A failure to open the
    // settings ends here as a hint with the way by hand.
    await openPhoneSettings().catch(() =>
      setMessage('Impossibile aprire le impostazioni. Aprile dal telefono: App → ZEFO → Autorizzazioni.'),
    );
  }

  // Does nothing until the first reading is there, since proceed needs states to compare with.
  const press = () =>
    states &&
    run(async () => {
      setMessage('');
      await proceed(states);
    });

  // "Più tardi" is disabled while an attempt runs, because that attempt may call onDone itself.
  return (
    <ScrollView contentContainerStyle={styles.content}>
      <Logo size={34} />
      <Text accessibilityRole="header" message="Attiva ZEFO sul tuo telefono" style={styles.title} />
      <Text
        message="Due permessi e sei a posto. Puoi spegnerli quando vuoi dalle impostazioni."
        style={styles.lead}
      />
      <View style={styles.card}>
        <Row
          icon="Bell"
          line="Messaggi, ordini, punti ricevuti e inviti arrivano subito."
          state={states?.notifications}
          title="Notifiche"
        />
        <View style={styles.hairline} />
        <Row
          icon="MapPin"
          line="Per vedere negozi e offerte vicino a te."
          state={states?.location}
          title="Posizione"
        />
      </View>
      <Notice kind="info" message={isComplete ? '' : message} />
      <Button
        busy={busy}
        disabled={!states}
        message={states ? permissionsMainLabel(states.notifications, states.location) : 'Attiva tutto'}
        onPress={press}
      />
      <Button disabled={busy} kind="quiet" message="Più tardi" onPress={onDone} />
      <SafeAreaView edges={['bottom']} />
    </ScrollView>
  );
}

/**
 * A missing state means that it is still being read, and the row then shows a spinner in place of
 * the chip.
 */
type RowProps = { icon: string; title: string; line: string; state?: PermissionState };

function Row({ icon, title, line, state }: RowProps) {
  return (
    <View style={styles.row}>
      <ShellIcon color={colours.accentText} name={icon} size={24} />
      <View style={styles.words}>
        <Text message={title} style={styles.rowTitle} />
        <Text message={line} style={styles.line} />
      </View>
      {state ? (
        <View style={[styles.chip, styles[state]]}>
          <Text message={permissionStatusLabel(state)} style={styles.chipText} />
        </View>
      ) : (
        <ActivityIndicator color={colours.muted} />
      )}
    </View>
  );
}

/**
 * Row picks the chip's colour with styles[state], so granted, settings and ask must keep the same
 * names as the values of PermissionState.
 */
const styles = StyleSheet.create({
  content: { flexGrow: 1, gap: space.l, justifyContent: 'center', padding: space.xl },
  title: { color: colours.text, fontSize: font.hero, fontWeight: '800' },
  lead: prose,
  card: { backgroundColor: colours.card, borderRadius: radius.large, paddingHorizontal: space.l },
  row: { alignItems: 'center', flexDirection: 'row', gap: space.m, paddingVertical: space.l },
  words: { flex: 1, gap: 2 },
  rowTitle: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  line: smallPrint,
  hairline: { backgroundColor: colours.groove, height: StyleSheet.hairlineWidth },
  chip: { borderRadius: radius.round, maxWidth: 104, paddingHorizontal: space.m, paddingVertical: 5 },
  granted: { backgroundColor: '#15803d' },
  settings: { backgroundColor: '#b91c1c' },
  ask: { backgroundColor: '#4b5563' },
  chipText: { color: '#fff', fontSize: font.tiny, fontWeight: '700', textAlign: 'center' },
});
