import { useIdentity } from '#/platform/identity';
import { Shell } from '../shell/Shell';
import { useSession } from './useSession';

/** The shell of a build that can sign people in. */
export function ConnectedShell() {
  const client = useIdentity();
  const session = useSession(client);
  return (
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
  );
}
