import { useEffect, useState } from 'react';
import { useForeground } from '#/core/screen/useForeground';
import { askForNotifications, notificationPermission } from '#/platform/notifications';
import { Button } from '#/ui/Button';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, radius, space } from '#/ui/theme';

type State = 'checking' | 'active' | 'default' | 'denied' | 'unsupported';

const texts = {
  active: 'Notifiche push attive su questo telefono',
  default: 'Attiva gli avvisi per ordini, pagamenti e messaggi importanti',
  denied: 'Notifiche bloccate: abilita ZEFO nelle impostazioni del telefono',
};

/** Whether this phone shows ZEFO's notifications, with the way to allow them. */
export function PermissionBanner() {
  const [state, setState] = useState<State>('checking');
  const [asking, setAsking] = useState(false);
  const isForeground = useForeground();

  // biome-ignore lint/correctness/useExhaustiveDependencies: somebody may come back from the phone's settings
  useEffect(() => {
    notificationPermission().then(
      ({ granted, canAskAgain }) =>
        setState((now) => {
          if (granted) return 'active';
          return canAskAgain === false || now === 'denied' ? 'denied' : 'default';
        }),
      () => setState('unsupported'),
    );
  }, [isForeground]);

  async function ask() {
    setAsking(true);
    const granted = await askForNotifications().then(
      (permission) => permission.granted,
      () => false,
    );
    setState(granted ? 'active' : 'denied');
    setAsking(false);
  }

  if (state === 'checking' || state === 'unsupported') return null;
  return (
    <View style={[styles.banner, state === 'active' ? styles.good : styles.missing]}>
      <Text message={texts[state]} style={styles.text} />
      {state === 'default' ? (
        <Button disabled={asking} message={asking ? 'Verifica…' : 'Attiva'} onPress={ask} />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    alignItems: 'center',
    borderLeftWidth: 3,
    borderRadius: radius.small,
    flexDirection: 'row',
    gap: space.m,
    padding: space.m,
  },
  good: { backgroundColor: colours.goodGround, borderLeftColor: colours.good },
  missing: { backgroundColor: colours.accentGround, borderLeftColor: colours.accent },
  text: { color: colours.text, flex: 1, fontSize: font.small, lineHeight: 19 },
});
