import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { clearChatArchive } from '#/chat/archive';
import { ApiError, tokenNotRenewed } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { useLatest } from '#/core/screen/useLatest';
import { settings } from '#/core/settings';
import { remove } from '#/platform/files';
import type { IdentityClient } from '#/platform/identityClient';
import { deleteItem, getItem, setItem } from '#/platform/secureStorage';
import { resumeRegistrations, signInExpired, unregisterDeliveryNotifications } from '../pushes/registration';

const scope = 'openid profile offline_access read:member write:chat write:cash email enroll:network';
const scheme = 'zarorevo';

const expiredWords = [
  'no_refresh_token',
  'renew_failed',
  'no_credentials',
  'invalid_credentials',
  'expired',
  'refresh',
];

/**
 * Kept while the provider's page in the browser may still know who was signed in, and would let the next person in
 * as them: "leaving" until their credentials are cleared, "open" from then on.
 */
const browserSession = 'zefo.browser-session';

/**
 * What exports may have left, and pickers, cameras and recorders behind which the phone ended the app. It is full of
 * people's data, and says where pictures were taken.
 */
const leftovers = [
  'cache/exports',
  'cache/ImagePicker',
  'cache/ImageManipulator',
  'cache/Camera',
  'cache/Audio',
] as const;

/** Whether the stored credentials can't be renewed any more, as opposed to a passing failure. */
function hasExpired(failure: unknown): boolean {
  const { type, message } = (failure ?? {}) as { type?: unknown; message?: unknown };
  const text = `${type ?? ''} ${message ?? ''}`.toLowerCase();
  return expiredWords.some((word) => text.includes(word));
}

/** Signs a person in and out through the provider's client, and hands out access tokens. */
export function useSession(client: IdentityClient) {
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState('');
  /** The last sign-out left the provider's page signed in, and can be tried again. */
  const [canLeaveAgain, setCanLeaveAgain] = useState(false);
  const current = useLatest(client);
  const leaving = useRef(false);
  const expiredShown = useRef(false);

  function expire() {
    if (expiredShown.current) return;
    expiredShown.current = true;
    if (!leaving.current) {
      setError('Sessione scaduta: accedi di nuovo per continuare. Ordini e carrello sono conservati.');
    }
    current.current.clearCredentials().catch(() => {});
  }

  /** The tokens of one person. What they left under way gets none of the next person's. */
  function tokensOf(subject: string | null): GetToken {
    const hasLeft = () => subject === null || current.current.subject !== subject;
    async function getToken() {
      let token: string | undefined;
      try {
        if (!hasLeft()) token = await current.current.accessToken();
      } catch (failure) {
        if (!hasExpired(failure)) throw new ApiError(401, tokenNotRenewed);
        if (!hasLeft()) expire();
      }
      if (token === undefined || hasLeft()) throw new ApiError(401, signInExpired);
      return token;
    }
    return Object.assign(getToken, { hasLeft, subject });
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: the same for as long as a person is signed in
  const getToken = useMemo(() => tokensOf(client.subject), [client.subject]);

  async function signIn() {
    setBusy(true);
    setError('');
    expiredShown.current = false;
    try {
      // What can't be read may have been kept.
      const asksAnew = (await getItem(browserSession).catch(() => 'open')) !== null;
      if (asksAnew) await setItem(browserSession, 'open').catch(() => {});
      await client.signIn({ scope, audience: settings.audience, scheme, asksAnew });
      setCanLeaveAgain(false);
      if (asksAnew) await deleteItem(browserSession).catch(() => {});
    } catch {
      setError('Accesso non completato. Puoi riprovare.');
    }
    setBusy(false);
  }

  /**
   * An account that was erased is left whatever happens: there is nothing to stay signed in to. A sign-out that was
   * cut short doesn't open the provider's page a second time.
   */
  async function signOut({ isErased = false, wasCutShort = false } = {}) {
    if (leaving.current) return;
    leaving.current = true;
    setBusy(true);
    setError('');
    if (await withdrawPushes(isErased)) {
      const isClosed = !wasCutShort && (await closeBrowserSession());
      await clear();
      await (isClosed ? deleteItem(browserSession) : setItem(browserSession, 'open')).catch(() => {});
    }
    leaving.current = false;
    setBusy(false);
  }

  async function withdrawPushes(isErased: boolean): Promise<boolean> {
    try {
      await unregisterDeliveryNotifications(getToken);
      return true;
    } catch {
      if (!isErased) {
        setError('Impossibile disattivare gli avvisi. Verifica la connessione e riprova a uscire.');
      }
      return isErased;
    }
  }

  async function closeBrowserSession(): Promise<boolean> {
    await setItem(browserSession, 'leaving').catch(() => {});
    const isClosed = await client.closeBrowserSession(scheme).then(
      () => true,
      () => false,
    );
    if (!isClosed) setError('Sessione del browser non chiusa. Riprova a uscire.');
    setCanLeaveAgain(!isClosed);
    return isClosed;
  }

  async function clear() {
    try {
      await client.clearCredentials();
    } catch {
      setError('Impossibile cancellare le credenziali. Riprova a uscire.');
      // Whoever is still signed in still gets their pushes.
      resumeRegistrations();
    }
    await clearChatArchive();
    await Promise.allSettled(leftovers.map(remove));
  }

  // The phone may end the app behind the provider's page: whoever was leaving isn't signed in again.
  const finishLeaving = useEffectEvent(async () => {
    const step = await getItem(browserSession).catch(() => null);
    if (step === 'leaving') await signOut({ wasCutShort: true });
  });
  useEffect(() => {
    if (client.subject !== null) void finishLeaving();
  }, [client.subject]);

  return { busy, error, canLeaveAgain, getToken, signIn, signOut };
}
