import type { ReactNode } from 'react';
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
