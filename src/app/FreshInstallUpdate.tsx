import { type ReactNode, useEffect, useState } from 'react';
import { getItem, setItem } from '#/platform/secureStorage';
import { fetchUpdate, launch, reloadApp, updateAvailable } from '#/platform/updates';
import { ActivityIndicator, StyleSheet, Text, View } from '#/ui/kit';
import { Logo } from '#/ui/Logo';
import { colours, font, space } from '#/ui/theme';
import { freshUpdateKey, freshUpdateWaitMs, shouldFetchFreshUpdate } from './freshUpdate';

/** Gives the first start of an installed package a short while to take a newer version. */
export function FreshInstallUpdate({ children }: { children: ReactNode }) {
  const [waiting, setWaiting] = useState(() => launch.embedded && launch.enabled && !__DEV__);

  useEffect(() => {
    if (!waiting) return;
    let over = false;
    const finish = () => {
      over = true;
      clearTimeout(timer);
      setWaiting(false);
    };
    const timer = setTimeout(finish, freshUpdateWaitMs);
    takeUpdate(() => over).then((restarting) => restarting || finish(), finish);
    return () => {
      over = true;
      clearTimeout(timer);
    };
  }, [waiting]);

  return waiting ? <Splash /> : children;
}

/** Tells whether the app is about to restart on a newer version. */
async function takeUpdate(over: () => boolean): Promise<boolean> {
  const lastTried = await getItem(freshUpdateKey).catch(() => null);
  const { embedded, enabled } = launch;
  const now = Date.now();
  if (!shouldFetchFreshUpdate({ embedded, enabled, development: false, lastTried, now })) return false;
  if (!(await updateAvailable())) return false;
  await fetchUpdate();
  if (over()) return false;
  await setItem(freshUpdateKey, String(Date.now())).catch(() => {});
  await reloadApp();
  return true;
}

function Splash() {
  return (
    <View accessibilityRole="progressbar" style={styles.splash}>
      <Logo />
      <ActivityIndicator size="large" />
      <Text message="Sto preparando l’ultima versione…" style={styles.text} />
    </View>
  );
}

const styles = StyleSheet.create({
  splash: {
    alignItems: 'center',
    // Black stays black under the light theme too, as the system's own splash before it.
    backgroundColor: '#000',
    flex: 1,
    gap: space.xl,
    justifyContent: 'center',
  },
  text: { color: colours.muted, fontSize: font.body, textAlign: 'center' },
});
