/*
 * Signs people in within a browser page and keeps their credentials in `localStorage`, so that
 * they outlast a reload. A sign-in shows the provider's page in a dialog, receives a code from it
 * and exchanges that for credentials. Inside the provider a ref holds the current ones and a state
 * holds the subject; `tokenWithoutScreen` needs no provider and reads the storage itself. Both
 * ways to a token go through `lasting`, which renews it shortly before its end.
 */
import { createContext, type ReactNode, useContext, useRef, useState } from 'react';
import type { IdentityClient } from './identityClient';
import { ownPlace } from './pageStorage';

/**
 * `expiresAt` is in milliseconds here, as it is compared with `Date.now()` directly; the phone's
 * client counts in seconds.
 */
type Credentials = { subject: string; accessToken: string; refreshToken: string; expiresAt: number };

const place = () => ownPlace('identity');
const Identity = createContext<IdentityClient | null>(null);

/** The preview's identity provider is played by the local circuit: its page lets you choose who you are. */
export function IdentityProvider(props: { domain: string; clientId: string; children: ReactNode }) {
  // A ref, so that an `accessToken` taken from an earlier render still sees a sign-in or sign-out
  // that came after it.
  const credentials = useRef(storedCredentials());
  const [subject, setSubject] = useState(credentials.current?.subject ?? null);

  // The one place that changes credentials: ref, storage and subject have to move together, or a
  // reload would show somebody else than the screen did.
  function keep(next: Credentials | null) {
    credentials.current = next;
    if (next) localStorage.setItem(place(), JSON.stringify(next));
    else localStorage.removeItem(place());
    setSubject(next?.subject ?? null);
  }

  const client: IdentityClient = {
    subject,
    loading: false,
    async signIn({ scope, audience, asksAnew }) {
      const query = new URLSearchParams({ client_id: props.clientId, scope, audience });
      if (asksAnew) query.set('prompt', 'login');
      // A closed page rejects here, so `keep` isn't reached and whoever was signed in stays so.
      const code = await hostedPage(`/circuit/sign-in?${query}`);
      keep(await exchangeToken({ code }));
    },
    closeBrowserSession: async () => void (await hostedPage('/circuit/sign-out')),
    async accessToken() {
      const held = credentials.current;
      if (!held) throw identityError('NO_CREDENTIALS', 'No credentials are stored.');
      // Gives back the very same object when nothing was renewed, so comparing identity is enough
      // to tell whether there is something new to keep.
      const current = await lasting(held);
      // Whoever signed out meanwhile stays signed out.
      if (current !== held && credentials.current === held) keep(current);
      return current.accessToken;
    },
    clearCredentials: async () => keep(null),
  };

  return <Identity value={client}>{props.children}</Identity>;
}

export function useIdentity(): IdentityClient {
  const client = useContext(Identity);
  if (!client) throw new Error('useIdentity needs an IdentityProvider above it.');
  return client;
}

export async function tokenWithoutScreen(
  _domain: string,
  _clientId: string,
  subject: string,
): Promise<string | null> {
  const held = storedCredentials();
  // Another person's credentials give null before any renewal is tried.
  return held?.subject === subject ? (await lasting(held)).accessToken : null;
}

/** Renewed in their last minute, as on a phone. Where that fails, they are good until their end. */
async function lasting(held: Credentials): Promise<Credentials> {
  // With 30 seconds left a renewal is tried, and its failure still returns the held credentials;
  // with none left the failure goes to the caller.
  const left = held.expiresAt - Date.now();
  if (left > 60_000) return held;
  return exchangeToken({ refreshToken: held.refreshToken }).catch((failure) => {
    if (left > 0) return held;
    throw failure;
  });
}

function storedCredentials(): Credentials | null {
  const stored = localStorage.getItem(place());
  return stored ? JSON.parse(stored) : null;
}

async function exchangeToken(grant: { code: string } | { refreshToken: string }): Promise<Credentials> {
  const reply = await fetch('/circuit/token', { method: 'POST', body: JSON.stringify(grant) });
  // Covers each reply outside the 2xx range, for a code as for a refresh token. A request that
  // gets no reply rejects with the error of `fetch` instead, which has no such `type`.
  if (!reply.ok) throw identityError('RENEW_FAILED', 'The provider refused the credentials.');
  return reply.json();
}

function identityError(type: string, message: string): Error {
  return Object.assign(new Error(message), { name: type, type });
}

/** Shows the provider's page over the app until it answers; closing it is a cancellation. */
function hostedPage(address: string): Promise<string> {
  return new Promise((resolve, reject) => {
    const dialog = document.createElement('dialog');
    dialog.style.cssText =
      'border:0;outline:0;padding:0;margin:0;width:100vw;height:100dvh;max-width:none;max-height:none';
    const page = document.createElement('iframe');
    page.src = address;
    page.title = 'Accesso';
    page.style.cssText = 'border:0;display:block;width:100%;height:100%';
    dialog.append(page);

    function answered(event: MessageEvent) {
      // Other windows and frames can post messages here too; theirs are ignored and the dialog
      // stays open.
      if (event.source !== page.contentWindow || event.origin !== location.origin) return;
      if (typeof event.data?.code === 'string') resolve(event.data.code);
      dialog.close();
    }
    // Runs after an answer as well as after Escape, so the cleanup stands only here. After an
    // answer with a code the promise is already resolved and the rejection does nothing; an answer
    // without one ends as a cancellation.
    dialog.addEventListener('close', () => {
      window.removeEventListener('message', answered);
      dialog.remove();
      reject(identityError('USER_CANCELLED', 'The sign-in page was closed.'));
    });
    window.addEventListener('message', answered);
    // The frame loads only once it is in the document, so the listener is there before any answer,
    // and `showModal` throws on a dialog outside the document.
    document.body.append(dialog);
    dialog.showModal();
    // Escape closes the page also while it loads: one that has the focus keeps its keys to itself.
    dialog.tabIndex = -1;
    dialog.focus();
    page.onload = () => page.focus();
  });
}
