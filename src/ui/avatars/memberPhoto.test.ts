import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { failuresOnMutations } from '#dev/testing/mutations';
import {
  AVATAR_MAX_BASE64,
  type AvatarCommand,
  avatarMessage,
  isJpegBase64,
  readAvatar,
  readPeerAvatar,
  sendAvatarCommand,
  validateAvatarView,
} from './memberPhoto';

const origin = 'https://api.zefo.test';
const getToken = async () => 'token';
const id = '5A1C0D3E-7b42-4f19-8e60-2c9d4b7a1f05';
const photo = (length: number) => `/9j/${'A'.repeat(length - 4)}`;

test.each([
  [photo(8), true],
  ['/9j/AA==', true],
  [photo(7), false],
  [photo(10), false],
  [photo(AVATAR_MAX_BASE64), true],
  [photo(AVATAR_MAX_BASE64 + 4), false],
  ['/9j/A=AA', false],
  ['/9j/A===', false],
  ['iVBORw0K', false],
])('a text is a photo by its form (%#)', (text, passes) => {
  expect(isJpegBase64(text)).toBe(passes);
});

test('a view is taken whole or not at all', () => {
  const view = { accountId: id, state: 'ready', avatar: { revision: 1, base64: photo(8) } };
  expect(validateAvatarView({ ...view, other: 1 })).toEqual(view);
  expect(validateAvatarView({ ...view, avatar: null }).avatar).toBeNull();
  for (const wrong of [{ state: 'unavailable' }, { avatar: undefined }, { accountId: '1' }]) {
    expect(() => validateAvatarView({ ...view, ...wrong })).toThrow('INVALID_AVATAR_RESPONSE');
  }
  expect(failuresOnMutations(view, validateAvatarView)).toEqual(['Error: INVALID_AVATAR_RESPONSE']);
});

const set: AvatarCommand = { action: 'set', base64: photo(8), requestKey: id };

test.each([
  ['an address with a path', `${origin}/`, set, 'INVALID_ORIGIN'],
  ['a key too many', origin, { ...set, extra: 1 }, 'INVALID_SAVED_COMMAND'],
  ['a removal with a photo', origin, { ...set, action: 'remove' }, 'INVALID_SAVED_COMMAND'],
])('%s is refused and nothing is sent', async (_, to, command, message) => {
  const request = jest.fn();
  const sent = sendAvatarCommand(to, getToken, command as AvatarCommand, request);
  await expect(sent).rejects.toMatchObject({ name: 'AvatarError', message, retryable: false });
  const { signal } = new AbortController();
  await expect(readPeerAvatar(origin, getToken, signal, '1', request)).rejects.toThrow('INVALID_AVATAR');
  expect(request).not.toHaveBeenCalled();
});

test.each([
  ['another action', 200, { action: 'remove' }, 'RESULT_UNKNOWN', true],
  ['a refusal', 413, { error: 'INVALID_AVATAR' }, 'INVALID_AVATAR', false],
  ['a service that timed out', 504, {}, 'RESULT_UNKNOWN', true],
  ['a service without photos', 404, undefined, 'PERSONAL_AVATAR_UNAVAILABLE', false],
])('%s', async (_, status, body, message, retryable) => {
  const request = async () => new Response(JSON.stringify(body), { status });
  const sent = sendAvatarCommand(origin, getToken, set, request);
  await expect(sent).rejects.toMatchObject({ message, retryable });
  await sent.catch((error) => expect(avatarMessage(error)).not.toBe('Servizio non disponibile. Riprova.'));
});

test('a member changes their photo, and others see it', async () => {
  const circuit = createCircuit();
  const emma = signedIn(circuit, 'Emma Dubois');
  const marco = signedIn(circuit, 'Marco Esposito');
  const { signal } = new AbortController();
  const memberId = circuit.person('Emma Dubois').memberId as string;
  const seen = async () => (await readPeerAvatar(marco.origin, marco.getToken, signal, memberId)).avatar;

  await expect(seen()).resolves.toBeNull();
  await sendAvatarCommand(emma.origin, emma.getToken, set);
  await expect(seen()).resolves.toMatchObject({ base64: photo(8) });
  const removal = { action: 'remove', requestKey: crypto.randomUUID() } as const;
  await sendAvatarCommand(emma.origin, emma.getToken, removal);
  await expect(readAvatar(emma.origin, emma.getToken, signal)).resolves.toMatchObject({ avatar: null });
});
