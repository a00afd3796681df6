/*
 * Runs `useIdentity` and `tokenWithoutScreen` through the real client library, down to a native
 * module played by plain functions. Those functions read and write the one `phone` object, so a
 * test sets the phone's situation there, moves fake time forward and looks at the hook's result or
 * at what is stored. A new `start()` over the same `phone` counts as the app being opened again.
 * Delays in the native half leave room for something to happen while a request is under way.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { AppState, NativeModules } from 'react-native';

jest.unmock('react-native-auth0');
jest.mock('./secureStorage');

const part = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');
/**
 * The ID token needs three parts between dots, since the subject is read from the middle one; the
 * last is only filler. `expiresAt` is in seconds, not milliseconds.
 */
const credentials = (subject: string) => ({
  accessToken: `${subject}’s`,
  idToken: `${part({ alg: 'RS256' })}.${part({ sub: subject })}.x`,
  expiresAt: 2_000_000_000,
  tokenType: 'Bearer',
});
type Credentials = ReturnType<typeof credentials>;

/** What the phone keeps, and how things are there. */
const phone = {
  stored: null as Credentials | null,
  hasExpired: false,
  isOnline: true,
  /** The provider takes the stored credentials for no new token. */
  isRevoked: false,
  /** A sign-in that the phone finished after it had ended the app. */
  recovered: null as Credentials | null,
  plainTokens: false,
};

/** The phone's half of the sign-in client, answering as its Android code does. */
NativeModules.A0Auth0 = {
  // Answering no makes the client initialise the native half, which is where the test learns which
  // kind of token was asked for.
  hasValidAuth0InstanceWithConfiguration: async () => false,
  async initializeAuth0WithConfiguration(
    _client: string,
    _domain: string,
    _options: unknown,
    bound: boolean,
  ) {
    phone.plainTokens = !bound;
  },
  getBundleIdentifier: async () => 'eu.zefo.app',
  // True for expired credentials as well: whether they can be renewed shows only in
  // `getCredentials`.
  hasValidCredentials: async () => phone.stored !== null,
  async getCredentials(_scope: unknown, leastSeconds: number) {
    const { stored } = phone;
    if (!stored) throw { code: 'NO_CREDENTIALS', message: 'No Credentials were previously set.' };
    // With 30 seconds left, a minimum of 0 returns the stored token at once, while 60 goes on to
    // the renewal. `hasExpired` forces a renewal whatever the date says.
    if (!phone.hasExpired && stored.expiresAt - Date.now() / 1000 > leastSeconds) return stored;
    // The flags below are read after this second, so a network that returns during it still
    // counts.
    await new Promise((resolve) => setTimeout(resolve, 1000));
    if (!phone.isOnline) throw { code: 'NO_NETWORK', message: 'Failed to execute the network request.' };
    if (phone.isRevoked) throw { code: 'RENEW_FAILED', message: 'Failed to renew the credentials.' };
    // Built from the copy taken before the wait, so it stores credentials again even if they were
    // cleared meanwhile. The access token stays the same; only the new expiry shows that a renewal
    // took place.
    phone.stored = { ...stored, expiresAt: 2_000_000_000 };
    phone.hasExpired = false;
    return phone.stored;
  },
  async saveCredentials(saved: Credentials) {
    phone.stored = saved;
  },
  async clearCredentials() {
    phone.stored = null;
  },
  // The app ends behind the provider's page.
  webAuth: jest.fn(() => new Promise(() => {})),
  // Whoever comes back by the app's icon ends the page, and this with it.
  webAuthLogout: () => new Promise(() => {}),
  resumeWebAuthSession: () =>
    new Promise((resolve) => setTimeout(resolve, phone.recovered ? 100 : 5000, phone.recovered)),
};

// The client takes its native half as it loads.
const { IdentityProvider, tokenWithoutScreen, useIdentity } =
  require('./identity') as typeof import('./identity');

const wrapper = ({ children }: { children: ReactNode }) => (
  <IdentityProvider clientId="app" domain="accesso.test">
    {children}
  </IdentityProvider>
);
const start = () => renderHook(useIdentity, { wrapper });
/**
 * `wait(0)` moves no clock time, but lets pending promises and the state changes after them
 * finish.
 */
const wait = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));

// All tests share `phone`, so what one of them stored must not sign somebody in at the next start.
beforeEach(() => {
  jest.useFakeTimers();
  Object.assign(phone, {
    stored: null,
    hasExpired: false,
    isOnline: true,
    isRevoked: false,
    recovered: null,
  });
});
afterEach(() => jest.useRealTimers());

test('somebody who never signed in isn’t kept waiting', async () => {
  const { result } = start();
  expect(result.current.loading).toBe(true);
  await wait(0);
  expect(result.current).toMatchObject({ loading: false, subject: null });
  expect(phone.plainTokens).toBe(true);
});

test('without a network a signed-in person waits, and is signed in when it is back', async () => {
  Object.assign(phone, { stored: credentials('giulia'), hasExpired: true, isOnline: false });
  const { result } = start();
  await wait(60_000);
  expect(result.current).toMatchObject({ loading: true, subject: null });
  phone.isOnline = true;
  // A failed look takes one second and the next begins five seconds later. Wherever in that round
  // the network returns, an answer comes within six seconds, so seven are enough.
  await wait(7000);
  expect(result.current).toMatchObject({ loading: false, subject: 'giulia' });
  await act(() => result.current.clearCredentials());
  expect(result.current).toMatchObject({ loading: false, subject: null });
});

test('a sign-in goes on after the phone ended the app behind the browser', async () => {
  const before = start();
  await wait(0);
  // This never settles, as the page never answers. The marker that `signIn` stored beforehand
  // therefore stays, and tells the second start to resume.
  void before.result.current.signIn({ scope: '', audience: '', scheme: 'zarorevo' });
  await wait(0);
  before.unmount();

  phone.recovered = credentials('marco');
  const { result } = start();
  // The recovered sign-in arrives after 100 ms: at 50 the hook must still be loading, at 150 it
  // must be done.
  await wait(50);
  expect(result.current).toMatchObject({ loading: true, subject: null });
  await wait(100);
  expect(result.current).toMatchObject({ loading: false, subject: 'marco' });
  expect(phone.stored?.accessToken).toBe('marco’s');
});

test('a token renewed during a sign-out signs nobody in again', async () => {
  phone.stored = credentials('giulia');
  const { result } = start();
  await wait(0);
  phone.hasExpired = true;
  // The order matters: `accessToken` registers its renewal before it first waits, so
  // `clearCredentials` finds it and lets it end before clearing. The other way round there would
  // be nothing to wait for.
  void result.current.accessToken();
  void result.current.clearCredentials();
  await wait(2000);
  expect(result.current.subject).toBeNull();
  expect(phone.stored).toBeNull();
});

test('a token in its last minute is renewed, and still serves without a network', async () => {
  phone.stored = { ...credentials('giulia'), expiresAt: Date.now() / 1000 + 30 };
  const { result } = start();
  await wait(0);
  // Offline comes first, because a successful renewal moves the expiry far ahead and the second
  // round would have nothing left to renew.
  for (const isOnline of [false, true]) {
    phone.isOnline = isOnline;
    const token = result.current.accessToken();
    await wait(1000);
    expect(await token).toBe('giulia’s');
    expect(phone.stored.expiresAt === 2_000_000_000).toBe(isOnline);
  }
});

test('work without a screen gets the token of its own person, and of nobody else', async () => {
  const tokenOf = (subject: string) => tokenWithoutScreen('accesso.test', 'app', subject);
  phone.stored = credentials('giulia');
  expect([await tokenOf('giulia'), await tokenOf('marco')]).toEqual(['giulia’s', null]);
  Object.assign(phone, { hasExpired: true, isRevoked: true });
  // Not awaited at once: the refusal comes after a second of fake time, which passes only in the
  // next line.
  const last = tokenOf('giulia');
  await wait(1000);
  expect(await last).toBeNull();
  phone.stored = null;
  expect(await tokenOf('giulia')).toBeNull();
});

test('a sign-out whose page was left without an answer fails soon after the return', async () => {
  let change = (_state: string) => {};
  // Keeps the listener that was registered last, which is the one from `closeBrowserSession`, so
  // that the test can play leaving and returning.
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_event, listener) => {
    change = listener as typeof change;
    return { remove() {} } as ReturnType<typeof AppState.addEventListener>;
  });
  const { result } = start();
  await wait(0);
  const failed = jest.fn();
  result.current.closeBrowserSession('zarorevo').catch(failed);
  await wait(0);
  change('background');
  // Time in the background doesn't count, however long: the three seconds start with the return to
  // `active`.
  await wait(600_000);
  expect(failed).not.toHaveBeenCalled();
  change('active');
  await wait(3000);
  expect(failed).toHaveBeenCalled();
});

test('the provider’s page is told to ask who is there', async () => {
  const { result } = start();
  await wait(0);
  const request = { scope: '', audience: '', scheme: 'zarorevo' };
  for (const asksAnew of [true, false]) void result.current.signIn({ ...request, asksAnew });
  await wait(0);
  // The mock also remembers the sign-in of an earlier test, so only the last two calls are looked
  // at. The additional parameters are the argument at index 13.
  const pages = NativeModules.A0Auth0.webAuth.mock.calls.slice(-2);
  expect(pages.map((given: unknown[]) => given[13])).toEqual([{ prompt: 'login' }, {}]);
});
