import { StatusBar } from 'expo-status-bar';
import { settings } from '#/core/settings';
import { PermissionsWelcome } from '#/onboarding/PermissionsWelcome';
import { ProfileRequiredProvider } from '#/onboarding/ProfileRequired';
import { useFirstRun } from '#/onboarding/useFirstRun';
import { usePermissionsWelcome } from '#/onboarding/usePermissionsWelcome';
import { WelcomeProfile } from '#/onboarding/WelcomeProfile';
import { useAppPreferences } from '#/ui/AppPreferences';
import { SafeAreaView, StyleSheet, View } from '#/ui/kit';
import { Spinner } from '#/ui/Spinner';
import { colours, widest } from '#/ui/theme';
import { TabShell } from './TabShell';
import { type Session, useShell } from './useShell';

/** The one screen that holds the whole app. */
export function Shell({ signedIn = false, loading = false, ...session }: Partial<Session>) {
  const { scheme } = useAppPreferences();
  return (
    <SafeAreaView edges={['top', 'left', 'right']} style={styles.screen}>
      <StatusBar style={scheme === 'light' ? 'dark' : 'light'} />
      <View style={styles.app}>
        <Gates {...session} loading={loading} signedIn={signedIn} />
      </View>
    </SafeAreaView>
  );
}

/** A new person passes two welcomes before the tabs. */
function Gates(session: Session) {
  const shell = useShell(session);
  const { origin, operations, referral, onLogout } = shell;
  const getToken = session.signedIn ? session.getToken : undefined;
  const identity = session.signedIn ? session.identity : undefined;
  const firstRun = useFirstRun(origin, getToken, identity, settings.enrollmentEnabled);
  const permissions = usePermissionsWelcome(identity);

  if (firstRun.state === 'needs' && getToken && origin && identity) {
    return (
      <WelcomeProfile
        getToken={getToken}
        hasInvite={!!referral.entry}
        onDone={() => {
          firstRun.finish();
          operations.pressTab(referral.entry ? 'Rete' : 'Home');
        }}
        onLogout={() => onLogout?.()}
        origin={origin}
        subject={identity}
      />
    );
  }
  if (identity && permissions.show !== false) {
    // A build without enrolment never learns more of a first run: there the welcome need not wait.
    const welcomed = firstRun.state === 'done' || !settings.enrollmentEnabled;
    if (permissions.show && welcomed) return <PermissionsWelcome onDone={permissions.finish} />;
    return (
      <View style={styles.centred}>
        <Spinner accessibilityMessage="Accesso in corso" />
      </View>
    );
  }
  return (
    <ProfileRequiredProvider onJoin={operations.toNetwork} onOpenProfile={operations.openProfile}>
      <TabShell shell={shell} />
    </ProfileRequiredProvider>
  );
}

const styles = StyleSheet.create({
  screen: { backgroundColor: colours.ground, flex: 1 },
  app: { ...widest, flex: 1 },
  centred: { flex: 1, justifyContent: 'center' },
});
