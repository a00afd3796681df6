import { setTimeout as sleep } from 'node:timers/promises';
import type { Device } from '../device';
import type { Run } from '../run';

type Credentials = { accessToken: string; idToken: string; expiresAt: number };

const failure = (code: string) => Object.assign(new Error(code), { code });

/**
 * The sign-in provider: its client on the phone, after A0Auth0Module.kt, and its page in the phone's browser, which
 * remembers who signed in.
 */
export function createProvider({ circuit, run, show, behind }: Device) {
  let stored: Credentials | null = null;
  let remembered: string | null = null;
  /** What the page answered while there was no app to hear it. */
  let unheard: Credentials | null = null;
  let page: { choose(name: string): Promise<void>; leave(): void } | undefined;

  async function credentialsOf(name: string): Promise<Credentials> {
    const { subject } = circuit.person(name);
    const init = { method: 'POST', body: JSON.stringify({ code: subject }) };
    const reply = await circuit.fetch('https://circuit.zefo.test/circuit/token', init);
    const { accessToken, expiresAt } = await reply.json();
    const claims = Buffer.from(JSON.stringify({ sub: subject })).toString('base64url');
    return { accessToken, idToken: `e30.${claims}.`, expiresAt: expiresAt / 1000 };
  }

  function signIn(caller: Run, asksAnew: boolean): Promise<Credentials> {
    return new Promise((resolve, reject) => {
      async function choose(name: string) {
        page = undefined;
        remembered = name;
        const credentials = await credentialsOf(name);
        if (run() === caller) return resolve(credentials);
        unheard = credentials;
        show();
      }
      page = { choose, leave: () => reject(failure('a0.session.browser_terminated')) };
      if (remembered && !asksAnew) void choose(remembered);
    });
  }

  /** That page closes by itself once it is loaded. Whoever leaves it before gets no answer at all. */
  function signOut(): Promise<void> {
    return new Promise((resolve) => {
      const loading = setTimeout(() => {
        page = undefined;
        remembered = null;
        resolve();
      }, 1000);
      page = { choose: async () => {}, leave: () => clearTimeout(loading) };
    });
  }

  const client = (caller: Run) => ({
    hasValidAuth0InstanceWithConfiguration: async () => true,
    getBundleIdentifier: async () => 'eu.zefo.app',
    hasValidCredentials: async () => stored !== null,
    async getCredentials() {
      if (!stored) throw failure('NO_CREDENTIALS');
      return stored;
    },
    async saveCredentials(credentials: Credentials) {
      stored = credentials;
    },
    async clearCredentials() {
      stored = null;
    },
    webAuth: (...given: { prompt?: string }[]) => behind(() => signIn(caller, given[13]?.prompt === 'login')),
    webAuthLogout: () => behind(signOut),
    async resumeWebAuthSession() {
      if (!unheard) await sleep(5000);
      const credentials = unheard;
      unheard = null;
      return credentials;
    },
  });

  return { client, page: () => page };
}
