import { type ReactNode, useEffect } from 'react';
import { Auth0Provider, useAuth0 } from 'react-native-auth0';
import type { IdentityClient } from './identityClient';

export function IdentityProvider(props: { domain: string; clientId: string; children: ReactNode }) {
  return (
    <Auth0Provider domain={props.domain} clientId={props.clientId}>
      {props.children}
    </Auth0Provider>
  );
}

export function useIdentity(): IdentityClient {
  const client = useAuth0();
  useStartWithoutNetwork(client);
  return {
    subject: client.user?.sub ?? null,
    loading: client.isLoading,
    async signIn({ scope, audience, scheme }) {
      await client.authorize({ scope, audience }, { customScheme: scheme });
    },
    closeBrowserSession: (scheme) => client.clearSession({}, { customScheme: scheme }),
    accessToken: async () => (await client.getCredentials()).accessToken,
    clearCredentials: () => client.clearCredentials(),
  };
}

const lookAgainMs = 5000;

/**
 * When the app starts without a network and the token has run out, the client knows nobody, though the
 * credentials are there: they are asked for again until the network answers.
 */
function useStartWithoutNetwork(client: ReturnType<typeof useAuth0>) {
  const { user, isLoading, hasValidCredentials, getCredentials } = client;
  useEffect(() => {
    if (user || isLoading) return;
    const looking = setInterval(async () => {
      try {
        if (await hasValidCredentials()) await getCredentials();
      } catch (failure) {
        if ((failure as { type?: string }).type === 'NO_NETWORK') return;
      }
      clearInterval(looking);
    }, lookAgainMs);
    return () => clearInterval(looking);
  }, [user, isLoading, hasValidCredentials, getCredentials]);
}
