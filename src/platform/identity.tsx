import { type ReactNode, useEffect, useState } from 'react';
import { AppState } from 'react-native';
import Auth0, { Auth0Provider, useAuth0 } from 'react-native-auth0';
import type { IdentityClient } from './identityClient';
import { deleteItem, getItem, setItem } from './secureStorage';

/** The circuit takes plain bearer tokens. Unless told so, the client gets some that are bound to a key. */
export function IdentityProvider(props: { domain: string; clientId: string; children: ReactNode }) {
  return (
    <Auth0Provider clientId={props.clientId} domain={props.domain} useDPoP={false}>
      {props.children}
    </Auth0Provider>
  );
}

export function useIdentity(): IdentityClient {
  const client = useAuth0();
  const isStarting = useStart(client);
  return {
    subject: client.user?.sub ?? null,
    loading: client.isLoading || isStarting,
    async signIn({ scope, audience, scheme, asksAnew }) {
      const additionalParameters = asksAnew ? { prompt: 'login' } : undefined;
      await setItem(signInPlace, 'open').catch(() => {});
      await client
        .authorize({ scope, audience, additionalParameters }, { customScheme: scheme })
        .finally(() => deleteItem(signInPlace).catch(() => {}));
    },
    closeBrowserSession: (scheme) => beforeReturn(client.clearSession({}, { customScheme: scheme })),
    accessToken: async () => (await renewing(lasting(client))).accessToken,
    async clearCredentials() {
      await Promise.allSettled(renewals);
      await client.clearCredentials();
    },
  };
}

const answerAfterReturnMs = 3000;

/**
 * What the provider's page answers. Whoever comes back by the app's icon ends that page: a sign-in then fails, but
 * a sign-out would be waited for without end.
 */
function beforeReturn<T>(answer: Promise<T>): Promise<T> {
  let stop = () => {};
  const left = new Promise<never>((_, reject) => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const giveUp = () => reject(new Error('The provider’s page was left.'));
    const subscription = AppState.addEventListener('change', (state) => {
      clearTimeout(timer);
      if (state === 'active') timer = setTimeout(giveUp, answerAfterReturnMs);
    });
    stop = () => {
      clearTimeout(timer);
      subscription.remove();
    };
  });
  return Promise.race([answer, left]).finally(stop);
}

/** Only another sign-in gives a token again. */
const signInOver = ['NO_CREDENTIALS', 'NO_REFRESH_TOKEN', 'RENEW_FAILED'];

/**
 * One person's current access token, for work that runs without any screen; null once their sign-in is over, whoever is
 * signed in by then.
 */
export async function tokenWithoutScreen(
  domain: string,
  clientId: string,
  subject: string,
): Promise<string | null> {
  const { credentialsManager } = new Auth0({ domain, clientId, useDPoP: false });
  const held = await renewing(lasting(credentialsManager)).catch((failure) => {
    if (signInOver.includes(failure?.type)) return null;
    throw failure;
  });
  return held && subjectOf(held.idToken) === subject ? held.accessToken : null;
}

function subjectOf(idToken: string): unknown {
  const [, payload = ''] = idToken.replaceAll('-', '+').replaceAll('_', '/').split('.');
  return JSON.parse(atob(payload.padEnd(Math.ceil(payload.length / 4) * 4, '='))).sub;
}

const leastSeconds = 60;

/** A token in its last minute is renewed: it could run out on its way. Where that fails, it is good until its end. */
async function lasting(client: Pick<ReturnType<typeof useAuth0>, 'getCredentials'>) {
  const held = await client.getCredentials();
  if (held.expiresAt - Date.now() / 1000 > leastSeconds) return held;
  return client.getCredentials(undefined, leastSeconds).catch(() => held);
}

/** Tokens being asked for. A renewal that ends after the credentials were cleared would store new ones. */
const renewals = new Set<Promise<unknown>>();

function renewing<T>(renewal: Promise<T>): Promise<T> {
  const ended = () => renewals.delete(renewal);
  renewals.add(renewal);
  renewal.then(ended, ended);
  return renewal;
}

/** Holds something while the provider's page is open: the phone may end the app behind it. */
const signInPlace = 'zefo.sign-in';
const lookAgainMs = 5000;

/**
 * Finds who is signed in where the client alone finds nobody at a start, and tells whether it still looks:
 * somebody whose sign-in went on in the browser while the phone had ended the app, and somebody whose token
 * ran out and can't be renewed before there is a network.
 */
function useStart(client: ReturnType<typeof useAuth0>): boolean {
  const { user, isLoading, resumeSession, hasValidCredentials, getCredentials } = client;
  const [isOver, setIsOver] = useState(false);

  useEffect(() => {
    if (isLoading || isOver) return;
    if (user) return setIsOver(true);
    let timer: ReturnType<typeof setTimeout>;
    let isCurrent = true;

    async function resume() {
      const wasOpen = await getItem(signInPlace).catch(() => null);
      if (!wasOpen) return;
      await deleteItem(signInPlace).catch(() => {});
      await resumeSession().catch(() => {});
    }

    async function look() {
      const failure = await hasValidCredentials()
        .then((areThere) => (areThere ? getCredentials() : null))
        .then(
          () => null,
          ({ type }: { type?: string }) => type,
        );
      if (!isCurrent) return;
      if (failure === 'NO_NETWORK') timer = setTimeout(look, lookAgainMs);
      else setIsOver(true);
    }

    void resume().then(look);
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [user, isLoading, isOver, resumeSession, hasValidCredentials, getCredentials]);

  return !isOver && !user;
}
