import { useEffect, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useForeground } from '#/core/screen/useForeground';
import { useReading } from '#/core/screen/useReading';
import { Pressable, StyleSheet, Text } from '#/ui/kit';
import { InkIcon } from '../look/ShopIcon';
import { shopColors, shopTones } from '../look/shopColors';
import { shopStyles } from '../look/shopStyles';
import { createOrderRing } from './orderRing';
import {
  isSoundOff,
  type ObservedOrder,
  type OrderSoundPreferences,
  orderAlertQuiet,
  orderAlertSession,
  readOrderSoundPreferences,
} from './orderSound';

type Props = {
  origin: string;
  getToken: GetToken;
  actorId: string;
  storeId: string;
  /** Each new list starts the sound anew. */
  orders: readonly ObservedOrder[];
  /** The caller wants silence; what comes meanwhile rings afterwards. */
  paused?: boolean;
};

const retryDelay = 20_000;

/** Rings while new orders wait at a store's desk. Stands in a row that wraps, and says below it why it is silent. */
export function PVOrderAlert(props: Props) {
  const scope = JSON.stringify([props.origin, props.actorId, props.storeId]);
  return <ScopedAlert {...props} key={scope} scope={scope} />;
}

function ScopedAlert({ scope, orders, paused = false, ...store }: Props & { scope: string }) {
  const session = orderAlertSession(scope);
  const [enabled, setEnabled] = useState(session.enabled);
  const [failed, setFailed] = useState(false);
  const [ring] = useState(() => createOrderRing(session, () => setFailed(true)));
  const {
    value: preferences,
    failure: unreadable,
    refresh,
  } = useReading({
    read: (signal) => readOrderSoundPreferences(store, signal),
    afterFailure: 'drop',
    whenSilent: 'tell',
  });
  const isForeground = useForeground();
  const isAway = paused || !isForeground;
  const isQuiet = useQuietHours(preferences);

  // An answer that got lost must not leave a busy desk silent until somebody notices.
  useEffect(() => {
    if (!unreadable || !isForeground) return;
    const timer = setTimeout(refresh, retryDelay);
    return () => clearTimeout(timer);
  }, [unreadable, isForeground, refresh]);

  useEffect(() => {
    ring.follow({ orders, paused: isAway, enabled, preferences, failed });
  }, [ring, orders, isAway, enabled, preferences, failed]);
  useEffect(() => () => ring.close(), [ring]);

  function toggle() {
    orderAlertSession(scope).enabled = !enabled;
    setEnabled(!enabled);
  }

  function retry() {
    setFailed(false);
    void refresh();
  }

  return (
    <>
      <SoundSwitch enabled={enabled} isQuiet={isQuiet} onPress={toggle} preferences={preferences} />
      {failed || unreadable ? (
        <Pressable
          accessibilityLabel="Riprova suono ordini"
          accessibilityRole="button"
          onPress={retry}
          style={styles.retry}
        >
          <Text message="Suono non disponibile · Riprova" style={styles.retryText} />
        </Pressable>
      ) : (
        <Silence isQuiet={isQuiet} preferences={preferences} />
      )}
    </>
  );
}

type SilenceProps = { isQuiet: boolean; preferences?: OrderSoundPreferences };
type SwitchProps = SilenceProps & { enabled: boolean; onPress(): void };

function SoundSwitch({ enabled, isQuiet, preferences, onPress }: SwitchProps) {
  const isSilent = !enabled || isQuiet || (preferences && isSoundOff(preferences));
  return (
    <Pressable
      accessibilityLabel={enabled ? 'Disattiva suono ordini' : 'Attiva suono ordini'}
      accessibilityRole="button"
      accessibilityState={{ disabled: !preferences, selected: enabled }}
      disabled={!preferences}
      onPress={onPress}
      style={({ pressed }) => [styles.switch, pressed && styles.pressed]}
    >
      <InkIcon color={shopColors.muted} name={isSilent ? 'volumeOff' : 'volume'} size={24} />
    </Pressable>
  );
}

function Silence({ isQuiet, preferences }: SilenceProps) {
  if (!preferences) return null;
  const reason = isQuiet
    ? 'Orario silenzioso'
    : isSoundOff(preferences) && 'Suono disattivato nelle impostazioni del PV · Gestione › Impostazioni';
  return reason ? <Text message={reason} style={[shopStyles.muted, styles.caption]} /> : null;
}

/** Looks at the clock itself: on a calm evening nothing else draws the desk anew. */
function useQuietHours(preferences?: OrderSoundPreferences): boolean {
  const [isQuiet, setQuiet] = useState(false);
  useEffect(() => {
    const look = () => setQuiet(preferences !== undefined && orderAlertQuiet(preferences));
    look();
    const timer = setInterval(look, 10_000);
    return () => clearInterval(timer);
  }, [preferences]);
  return isQuiet;
}

const styles = StyleSheet.create({
  switch: {
    alignItems: 'center',
    backgroundColor: shopTones.inner,
    borderRadius: 999,
    height: 48,
    justifyContent: 'center',
    width: 48,
  },
  pressed: { opacity: 0.7 },
  caption: { width: '100%' },
  retry: { justifyContent: 'center', minHeight: 48, width: '100%' },
  retryText: { color: '#e4bd68', fontSize: 15, fontWeight: '700' },
});
