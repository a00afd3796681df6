import { act, renderHook } from '@testing-library/react-native';
import { useState } from 'react';
import { clearChatArchive } from '#/chat/archive';
import { ApiError, apiMessage, unread } from '#/core/requests/apiError';
import { listFiles, writeText } from '#/platform/files';
import type { SignInRequest } from '#/platform/identityClient';
import { resumeRegistrations, signInExpired, unregisterDeliveryNotifications } from '../pushes/registration';
import { useSession } from './useSession';

jest.mock('#/chat/archive');
jest.mock('#/platform/files');
jest.mock('#/platform/secureStorage');
jest.mock('../pushes/registration', () => ({
  signInExpired: 'SIGN_IN_EXPIRED',
  unregisterDeliveryNotifications: jest.fn(),
  resumeRegistrations: jest.fn(),
}));
const withdraw = jest.mocked(unregisterDeliveryNotifications);

/** A provider's client that nobody but `useSession` uses, with Giulia signed in. */
function use() {
  let show = (_subject: string | null) => {};
  const provider = {
    loading: false,
    signIn: jest.fn(async (_request: SignInRequest) => show('giulia')),
    closeBrowserSession: jest.fn(async () => {}),
    accessToken: jest.fn(async () => 'token'),
    clearCredentials: jest.fn(async () => show(null)),
  };
  const { result: session, unmount } = renderHook(() => {
    const [subject, setSubject] = useState<string | null>('giulia');
    show = setSubject;
    return useSession({ ...provider, subject });
  });
  return { provider, session, unmount, show: (subject: string) => show(subject) };
}

const expired = 'Sessione scaduta: accedi di nuovo per continuare. Ordini e carrello sono conservati.';

beforeEach(() => {
  jest.clearAllMocks();
  withdraw.mockResolvedValue(undefined);
});

test('a sign-in that can’t be renewed is told once, and again after the next sign-in', async () => {
  const { provider, session } = use();
  provider.accessToken.mockRejectedValue(Object.assign(new Error('Refresh failed'), { type: 'x' }));
  const ask = () => act(() => session.current.getToken().catch((failure) => failure));
  expect(await ask()).toEqual(new ApiError(401, signInExpired));
  expect(session.current.error).toBe(expired);
  await ask();
  expect(provider.clearCredentials).toHaveBeenCalledTimes(1);
  await act(() => session.current.signIn());
  expect(session.current.error).toBe('');
  await ask();
  expect(session.current.error).toBe(expired);
});

test('a passing failure of the token says nothing', async () => {
  const { provider, session } = use();
  provider.accessToken.mockRejectedValue(new Error('Network is down'));
  const failure = await act(() => session.current.getToken().catch((error) => error));
  expect(apiMessage(failure)).toBe(unread);
  expect(session.current.error).toBe('');
  expect(provider.clearCredentials).not.toHaveBeenCalled();
});

test('a token belongs to one person, also when it comes late', async () => {
  const { provider, session, show } = use();
  const { getToken } = session.current;
  await expect(getToken()).resolves.toBe('token');
  expect(session.current.getToken).toBe(getToken);

  let answer = (_token: string) => {};
  provider.accessToken.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  const late = getToken();
  await act(() => session.current.signOut());
  expect(getToken.hasLeft?.()).toBe(true);
  provider.signIn.mockImplementation(async () => show('marco'));
  await act(() => session.current.signIn());
  answer('marco’s');
  await expect(late).rejects.toEqual(new ApiError(401, signInExpired));
  await expect(getToken()).rejects.toEqual(new ApiError(401, signInExpired));
  await expect(session.current.getToken()).resolves.toBe('token');
});

test('a sign-out clears nothing while the pushes can’t be withdrawn', async () => {
  withdraw.mockRejectedValue(new Error('Network is down'));
  const { provider, session } = use();
  await act(() => session.current.signOut());
  expect(session.current.error).toBe(
    'Impossibile disattivare gli avvisi. Verifica la connessione e riprova a uscire.',
  );
  expect(provider.closeBrowserSession).not.toHaveBeenCalled();
  expect(provider.clearCredentials).not.toHaveBeenCalled();
  expect(clearChatArchive).not.toHaveBeenCalled();
  expect(session.current.busy).toBe(false);
});

test('an erased account is left even while the pushes can’t be withdrawn', async () => {
  withdraw.mockRejectedValue(new Error('Network is down'));
  const { provider, session } = use();
  await act(() => session.current.signOut({ isErased: true }));
  expect(provider.clearCredentials).toHaveBeenCalled();
  expect(clearChatArchive).toHaveBeenCalled();
  expect(session.current.error).toBe('');
});

test('a sign-out goes on past its later steps, and says what matters most', async () => {
  const { provider, session } = use();
  await writeText('cache/exports/members.csv', 'Giulia');
  provider.closeBrowserSession.mockRejectedValue(new Error('closed'));
  provider.clearCredentials.mockRejectedValue(new Error('locked'));
  await act(() => session.current.signOut());
  expect(session.current.error).toBe('Impossibile cancellare le credenziali. Riprova a uscire.');
  expect(clearChatArchive).toHaveBeenCalled();
  expect(await listFiles('cache/exports')).toEqual([]);
  expect(resumeRegistrations).toHaveBeenCalled();
});

test('a token that runs out during a sign-out shows no notice', async () => {
  const { provider, session } = use();
  provider.accessToken.mockRejectedValue(new Error('expired'));
  withdraw.mockImplementation(async (getToken) => void (await getToken().catch(() => {})));
  await act(() => session.current.signOut());
  expect(session.current.error).toBe('');
});

test('a request that outlives the sign-out neither shows a notice nor clears what comes next', async () => {
  const { provider, session } = use();
  await act(() => session.current.signOut());
  provider.accessToken.mockRejectedValue(Object.assign(new Error('none'), { type: 'NO_CREDENTIALS' }));
  await act(() => session.current.getToken().catch(() => {}));
  expect(session.current.error).toBe('');
  expect(provider.clearCredentials).toHaveBeenCalledTimes(1);
});

test('a second press of the sign-out waits for the first', async () => {
  const { provider, session } = use();
  await act(() => Promise.all([session.current.signOut(), session.current.signOut()]));
  expect(provider.closeBrowserSession).toHaveBeenCalledTimes(1);
});

test('after a sign-out that left the provider’s page signed in, the next sign-in asks who is there', async () => {
  const { provider, session } = use();
  const signIn = async () => {
    await act(() => session.current.signIn());
    return provider.signIn.mock.lastCall;
  };
  provider.closeBrowserSession.mockRejectedValueOnce(new Error('closed'));
  await act(() => session.current.signOut());
  expect(session.current.canLeaveAgain).toBe(true);
  provider.signIn.mockRejectedValueOnce(new Error('cancelled'));
  await signIn();
  expect(await signIn()).toMatchObject([{ asksAnew: true }]);
  expect(await signIn()).toMatchObject([{ asksAnew: false }]);

  provider.closeBrowserSession.mockRejectedValueOnce(new Error('closed'));
  await act(() => session.current.signOut());
  await act(() => session.current.signOut());
  expect(session.current.canLeaveAgain).toBe(false);
  expect(await signIn()).toMatchObject([{ asksAnew: false }]);
});

test('a sign-out that the phone cut short, ending the app behind the provider’s page, is finished', async () => {
  const before = use();
  before.provider.closeBrowserSession.mockReturnValue(new Promise(() => {}));
  await act(async () => void before.session.current.signOut());
  expect(before.provider.clearCredentials).not.toHaveBeenCalled();
  before.unmount();

  const { provider, session } = use();
  await act(async () => {});
  expect(provider.clearCredentials).toHaveBeenCalledTimes(1);
  expect(provider.closeBrowserSession).not.toHaveBeenCalled();
  await act(() => session.current.signIn());
  expect(provider.signIn).toHaveBeenCalledWith(expect.objectContaining({ asksAnew: true }));
  expect(provider.clearCredentials).toHaveBeenCalledTimes(1);
});
