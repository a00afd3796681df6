/*
 * Shows two driver panels to whoever is signed in. SignedIn sets up the identity and back
 * providers, and Gate inside them offers the sign-in, reads the driver context and only then calls
 * the children with an account. DriverSelfPanel takes that account as it is; StoreChat first looks
 * up the pizzeria's threads with it and opens the first.
 */
import type { ReactNode } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { settings } from '#/core/settings';
import { DriverChatPanel } from '#/drivers/chat/DriverChatPanel';
import { chatThreads } from '#/drivers/chat/driverChat';
import { readDriverContext } from '#/drivers/lifecycle/driverClient';
import { DriverSelfPanel } from '#/drivers/online/DriverSelfPanel';
import { IdentityProvider, useIdentity } from '#/platform/identity';
import { Button } from '#/ui/Button';
import { SafeAreaView, StyleSheet } from '#/ui/kit';
import { NativeBackProvider } from '#/ui/NativeBack';
import { colours } from '#/ui/theme';
import { pizzeria } from '../../circuit/town/stores';

/**
 * Gate hands this out only when the origin and the driver context are known, so the panels'
 * callers need no check of their own.
 */
type Account = { origin: string; getToken: GetToken; actorId: string };

const none = () => {};

/** Somebody's stores as a driver, for whoever is signed in. */
export function DriverSelfExample() {
  return <SignedIn>{(account) => <DriverSelfPanel {...account} onClose={none} />}</SignedIn>;
}

/** What the pizzeria's manager and its first driver write to each other. */
export function StoreChatExample() {
  return <SignedIn>{(account) => <StoreChat scope={account} />}</SignedIn>;
}

function StoreChat({ scope }: { scope: Account }) {
  const { value: driver } = useReading({
    about: [scope.actorId],
    // No thread gives null, so an empty list and a reading still under way both leave the screen
    // blank.
    read: async () => (await chatThreads(scope, pizzeria.id))[0] ?? null,
  });
  if (!driver) return null;
  return (
    <DriverChatPanel
      driverName={driver.name}
      driverUserId={driver.userId}
      merchantId={pizzeria.id}
      onClose={none}
      scope={scope}
      side="pv"
      title={driver.name}
    />
  );
}

function SignedIn({ children }: { children(account: Account): ReactNode }) {
  const { providerHost, clientId } = settings;
  return (
    <IdentityProvider clientId={clientId} domain={providerHost}>
      <NativeBackProvider>
        <SafeAreaView style={styles.page}>
          <Gate>{children}</Gate>
        </SafeAreaView>
      </NativeBackProvider>
    </IdentityProvider>
  );
}

/**
 * This must be a component below IdentityProvider, because useIdentity takes the identity from
 * there.
 */
function Gate({ children }: { children(account: Account): ReactNode }) {
  const { subject, signIn, accessToken } = useIdentity();
  // Object.assign puts the subject on the function accessToken itself and returns that same
  // function.
  const getToken = Object.assign(accessToken, { subject });
  const { audience, origin } = settings;
  // Until there is both a subject and an origin, read is undefined and there is nothing to ask
  // for.
  const { value } = useReading({
    about: [subject],
    read: subject && origin ? () => readDriverContext(origin, getToken) : undefined,
  });
  if (!subject) {
    return <Button message="Accedi" onPress={() => void signIn({ audience, scheme: '', scope: '' })} />;
  }
  return value && origin ? children({ origin, getToken, actorId: value.actorId }) : null;
}

const styles = StyleSheet.create({ page: { backgroundColor: colours.ground, flex: 1 } });
