/*
 * Sets whether clocking needs the phone's position, how far from the store it may be, and where
 * the store is. Each control calls `save` with only the setting it changes; the rest is filled in
 * from `state`, so every command carries both `enabled` and `radiusM`. `saved` does the reading
 * and sending and returns the sentence to show, while `save` turns a throw into one. The controls
 * show `state` and not the value just pressed, so they change only once new props arrive.
 */
import { useState } from 'react';
import { sentOnceMore } from '#/core/requests/mayBeDone';
import { useOneAction } from '#/core/screen/useOneAction';
import { Button } from '#/ui/Button';
import { Chip } from '#/ui/Chip';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, quietGround, radius, smallPrint, solid, space } from '#/ui/theme';
import { readClockPosition } from '../attendance/clockPosition';
import type { OperationsView } from '../hub/operationsView';
import type { TeamCall } from './teamView';

type Fence = NonNullable<OperationsView['clockGeofence']>;

type Props = {
  state: Fence;
  merchantId: string;
  call: TeamCall;
  onRefresh(): Promise<unknown>;
  /**
   * Called besides the notice when a save throws after `leaving` was aborted, so that the message
   * does not depend on this notice alone.
   */
  onLateFailure(message: string): void;
};

const radii = [50, 100, 150, 250];
/** Metres: with a worse position the store might end up across the street. */
const worstAccuracy = 50;

/**
 * Keyed by the failure's message, which holds the refusal's code. A code not listed here gets the
 * general sentence in `save`.
 */
const refusals: Record<string, string> = {
  GEOFENCE_NEEDS_POSITION: 'Prima salva la posizione del locale.',
  CLOCK_GEOFENCE_UNAVAILABLE: 'La verifica posizione non è ancora disponibile sul servizio.',
};

/** Whether people must stand in the store to clock, and where that is. */
export function TeamClockGeofenceNb({ state, merchantId, call, onRefresh, onLateFailure }: Props) {
  const { enabled, radiusM, hasPosition } = state;
  const { busy, run } = useOneAction();
  const [result, tell] = useState('');

  const save = (wanted: { enabled?: boolean; radiusM?: number; here?: boolean }) =>
    run(async (leaving) => {
      tell('');
      // The wanted part comes last so that it wins: with the fence off at 100 m, pressing 150 m
      // gives `enabled: false, radiusM: 150`.
      const fence = { enabled, radiusM, ...wanted };
      try {
        tell(await saved(fence));
      } catch (failure) {
        const code = failure instanceof Error ? failure.message : '';
        const message = refusals[code] ?? 'Operazione non confermata. Riprova.';
        tell(message);
        if (leaving.aborted) onLateFailure(message);
      }
    });

  // `here` is only an instruction to this function, so it is split off and never enters the
  // command. An unusable position comes back as an ordinary sentence before anything is sent; only
  // a throw reaches the catch in `save`.
  async function saved({ here, ...fence }: { enabled: boolean; radiusM: number; here?: boolean }) {
    const place = here ? await readClockPosition(true) : undefined;
    if (here && !place) {
      return 'Posizione non disponibile: attiva il GPS, consenti la posizione a ZEFO e riprova.';
    }
    // The comparison is strict, so 50 passes and 50.1 is refused; a larger number means a vaguer
    // reading.
    if (place && place.accuracy > worstAccuracy) {
      return 'Posizione poco precisa: attendi qualche secondo, meglio all’aperto, e riprova.';
    }
    const position = place && { latitude: place.latitude, longitude: place.longitude };
    // Spreading undefined adds nothing, so the `position` key is missing altogether when no
    // position was read, as after a press on a radius or the switch.
    const command = { action: 'clockGeofence', merchantId, ...fence, ...(position && { position }) };
    // The command is complete before this line, so any repeated call sends the same values without
    // reading the position again.
    await sentOnceMore(() => call(command));
    await onRefresh();
    // Reached only after both the call and the refresh have resolved, so success is never
    // announced early.
    if (position) return 'Posizione del locale salvata.';
    return fence.enabled ? 'Verifica posizione attivata.' : 'Verifica posizione disattivata.';
  }

  // Without a saved position the switch is closed in both directions; the position button and the
  // radius chips are closed only by `busy`.
  const isClosed = busy || !hasPosition;
  return (
    <View style={styles.fence}>
      <View style={styles.head}>
        <ShellIcon color={enabled ? '#34d399' : colours.muted} name="MapPin" />
        <Text message="Verifica posizione al timbro" style={styles.title} />
      </View>
      <Text
        message="Chi timbra deve avere il GPS dentro il raggio del locale. Serve se il QR è stampato su carta."
        style={smallPrint}
      />
      <Button
        accessibilityMessage="Usa la mia posizione"
        disabled={busy}
        kind="quiet"
        message={hasPosition ? 'Aggiorna con la mia posizione' : 'Usa la mia posizione'}
        onPress={() => save({ here: true })}
      />
      <Text
        message={
          hasPosition
            ? 'Posizione del locale salvata. Aggiorna solo se sei dentro il locale.'
            : 'Fallo stando dentro il locale.'
        }
        style={smallPrint}
      />
      <Text message="Raggio" style={styles.label} />
      <View style={styles.radii}>
        {radii.map((metres) => (
          <Chip
            disabled={busy}
            key={metres}
            message={`${metres} m`}
            onPress={() => save({ radiusM: metres })}
            selected={metres === radiusM}
          />
        ))}
      </View>
      <Pressable
        accessibilityMessage="Verifica posizione"
        accessibilityRole="switch"
        accessibilityState={{ checked: enabled, disabled: isClosed }}
        disabled={isClosed}
        onPress={() => save({ enabled: !enabled })}
        style={[styles.switch, enabled && styles.on, isClosed && styles.off]}
      >
        <Text
          message={enabled ? 'Verifica attiva · tocca per disattivare' : 'Attiva la verifica'}
          style={[styles.switchText, enabled && styles.onText]}
        />
      </Pressable>
      <Notice message={result} style={styles.result} />
    </View>
  );
}

const styles = StyleSheet.create({
  fence: { borderTopColor: colours.line, borderTopWidth: 1, gap: space.s, paddingTop: space.m },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  title: { color: colours.text, flexShrink: 1, fontSize: font.body, fontWeight: '700' },
  label: { color: colours.text, fontSize: font.small, fontWeight: '700' },
  radii: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  switch: {
    alignItems: 'center',
    ...quietGround,
    borderRadius: radius.medium,
    justifyContent: 'center',
    minHeight: 48,
    paddingHorizontal: space.l,
  },
  on: solid('#047857'),
  off: { opacity: 0.5 },
  switchText: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  onText: { color: '#ffffff' },
  result: { color: colours.text, fontSize: font.small, lineHeight: 19 },
});
