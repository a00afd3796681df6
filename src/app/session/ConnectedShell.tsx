import { useEffect, useState } from 'react';
import { useIdentity } from '#/platform/identity';
import { AppState, StyleSheet, View } from '#/ui/kit';
import { Logo } from '#/ui/Logo';
import { colours } from '#/ui/theme';
import { Shell } from '../shell/Shell';
import { useSession } from './useSession';

/** The shell of a build that can sign people in. */
export function ConnectedShell() {
  const client = useIdentity();
  const session = useSession(client);
  const active = useForeground();
  return (
    <View style={styles.whole}>
      <View style={active ? styles.whole : styles.hidden}>
        <Shell
          error={session.error}
          getToken={session.getToken}
          identity={client.subject ?? undefined}
          loading={client.loading || session.busy}
          onLogin={() => void session.signIn()}
          onLogout={() => void session.signOut()}
          signedIn={client.subject !== null}
        />
      </View>
      {active ? null : <Cover />}
    </View>
  );
}

function useForeground(): boolean {
  const [active, setActive] = useState(() => AppState.currentState === 'active');
  useEffect(() => {
    const subscription = AppState.addEventListener('change', (state) => setActive(state === 'active'));
    return () => subscription.remove();
  }, []);
  return active;
}

/** Keeps what is on screen out of the system's list of recent apps. */
function Cover() {
  return (
    <View style={styles.cover}>
      <Logo size={40} />
    </View>
  );
}

const styles = StyleSheet.create({
  whole: { flex: 1 },
  hidden: { display: 'none' },
  cover: { alignItems: 'center', backgroundColor: colours.ground, flex: 1, justifyContent: 'center' },
});
