import { useForeground } from '#/core/screen/useForeground';
import { useIdentity } from '#/platform/identity';
import { StyleSheet, View } from '#/ui/kit';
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
      <Shell
        canLeaveAgain={session.canLeaveAgain}
        error={session.error}
        getToken={session.getToken}
        identity={client.subject ?? undefined}
        loading={client.loading || session.busy}
        onErased={() => void session.signOut({ isErased: true })}
        onLogin={() => void session.signIn()}
        onLogout={() => void session.signOut()}
        signedIn={client.subject !== null}
      />
      {active ? null : <Cover />}
    </View>
  );
}

/**
 * Keeps what is on screen out of the system's list of recent apps. It lies over the shell: of views that are
 * not displayed the phone forgets how far they were scrolled.
 */
function Cover() {
  return (
    <View style={[StyleSheet.absoluteFill, styles.cover]}>
      <Logo size={40} />
    </View>
  );
}

const styles = StyleSheet.create({
  whole: { flex: 1 },
  cover: { alignItems: 'center', backgroundColor: colours.ground, justifyContent: 'center' },
});
