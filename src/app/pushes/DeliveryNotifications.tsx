import './presentation';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { ShellDestination } from '#/core/destination';
import type { GetToken } from '#/core/requests/exchange';
import { lastTappedPush, onDevicePushToken, onPushReceived, onPushTapped } from '#/platform/notifications';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { AppState, StyleSheet, Text } from '#/ui/kit';
import { useLeaving } from '#/ui/NativeBack';
import { colours, font } from '#/ui/theme';
import { dispatchPush } from './dispatch';
import { pushOpener } from './opening';
import { onRegistrationsResumed, registerDevice, resumeRegistrations } from './registration';

type Props = {
  origin: string;
  getToken: GetToken;
  /** Another one once the person has gone on: then a push that they tapped before doesn't open any more. */
  place?: unknown;
  onDestination(destination: ShellDestination): void;
  onOpenInbox(): void;
  showStatus?: boolean;
};

const outcomes = {
  registered: 'Telefono registrato per le notifiche ZEFO.',
  refused: 'Abilita gli avvisi per ricevere notifiche ZEFO.',
};

/** Keeps the phone registered for the signed-in person's pushes, and hands on what they bring. */
export function DeliveryNotifications({
  origin,
  getToken,
  place,
  onDestination,
  onOpenInbox,
  showStatus = true,
}: Props) {
  const { language } = useAppPreferences().preferences;
  const [registered, setRegistered] = useState(false);
  const [busy, setBusy] = useState(false);
  const [status, setStatus] = useState('Verifica notifiche…');
  const request = useRef({ open: false });

  async function register(forced = false) {
    setBusy(true);
    try {
      const outcome = await registerDevice({ origin, getToken, language, forced, request: request.current });
      if (outcome) {
        setRegistered(outcome === 'registered');
        setStatus(outcomes[outcome]);
      }
    } catch {
      setRegistered(false);
      setStatus('Registrazione notifiche non completata. Riprova.');
    }
    setBusy(false);
  }

  const registerAgain = useEffectEvent(() => void register());
  const where = useEffectEvent(() => place);
  const leaving = useLeaving();
  const open = useEffectEvent((destination: ShellDestination | null) =>
    leaving(() => (destination ? onDestination(destination) : onOpenInbox())),
  );

  // Somebody signed in, whatever the sign-out before them left behind.
  useEffect(() => resumeRegistrations(), []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another language registers the phone anew
  useEffect(() => {
    const opener = pushOpener({
      origin,
      getToken,
      where: () => where(),
      open: (destination) => open(destination),
    });
    const undo = [
      onDevicePushToken(() => registerAgain()),
      onRegistrationsResumed(() => registerAgain()),
      onForeground(() => registerAgain()),
      onPushReceived((data) => dispatchPush(data, origin, getToken)),
      onPushTapped(opener.tapped),
      opener.close,
    ];
    registerAgain();
    lastTappedPush().then(
      (push) => push && opener.tapped(push),
      () => {},
    );
    return () => {
      for (const end of undo) end();
    };
  }, [origin, getToken, language]);

  if (!showStatus) return null;
  return (
    <Card>
      <Text message={status} style={styles.status} />
      {registered ? null : (
        <Button
          disabled={busy}
          message={busy ? 'Attendi…' : 'Attiva notifiche ZEFO'}
          onPress={() => void register(true)}
        />
      )}
    </Card>
  );
}

function onForeground(returned: () => void): () => void {
  const subscription = AppState.addEventListener('change', (state) => state === 'active' && returned());
  return () => subscription.remove();
}

const styles = StyleSheet.create({ status: { color: colours.text, fontSize: font.body } });
