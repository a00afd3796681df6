/*
 * Tests the group client against a circuit with several people, and the photo parser and photo
 * store by themselves. The first test follows one group through its life, and each step needs the
 * ones before it. The store test replaces both the loading and the clock, so that the times can be
 * checked exactly.
 */
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import {
  type GroupFields,
  type GroupPhoto,
  parseGroupPhotoRead,
  readGroup,
  readGroupPhoto,
  sendGroup,
  sendGroupPhoto,
} from './groupClient';
import { createGroupPhotoStore, groupPhotoRetryMs, groupPhotoTtlMs } from './groupPhotos';

/**
 * Shared by all requests here and never aborted.
 */
const { signal } = new AbortController();
/**
 * Twelve characters, a whole number of base64 groups of four; one more character makes it invalid.
 */
const jpeg = `/9j/${'A'.repeat(8)}`;

/** A circuit in which each of its people sends about groups. */
function town() {
  const circuit = createCircuit();
  const idOf = (name: string) => circuit.person(name).memberId as string;
  const as = (name: string) => {
    const { origin, getToken } = signedIn(circuit, name);
    return {
      // The const parameter keeps the operation as a literal, so the answer to an invite is typed
      // with its code.
      send: <const F extends GroupFields>(fields: F, key?: string) =>
        sendGroup(origin, getToken, fields, signal, key),
      read: (id: string) => readGroup(origin, getToken, id, signal),
      sendPhoto: (id: string) => sendGroupPhoto(origin, getToken, id, jpeg, signal),
      readPhoto: (id: string) => readGroupPhoto(origin, getToken, id),
    };
  };
  return { circuit, idOf, as };
}

test('a group from its beginning until its administrator leaves', async () => {
  const { idOf, as } = town();
  const giulia = as('Giulia Ferrari');
  const create: GroupFields = { op: 'create', title: 'Briscola', memberIds: [idOf('Luca Moretti')] };
  const key = crypto.randomUUID();
  const { conversationId } = await giulia.send(create, key);
  // The same key again gives the same conversation, not a second group.
  expect(await giulia.send(create, key)).toMatchObject({ conversationId });

  const { code } = await giulia.send({ op: 'invite', conversationId, rotate: false });
  // Marco was not among the people chosen at the start and gets in by the code alone.
  expect(await as('Marco Esposito').send({ op: 'join', code })).toMatchObject({ conversationId });

  const luca = as('Luca Moretti');
  const rename = { op: 'rename', conversationId, title: 'Scopa' } as const;
  // Luca is still a plain member here, so the refusal names the missing right. The same command
  // succeeds when Giulia sends it.
  await expect(luca.send(rename)).rejects.toMatchObject({ causeCode: 'CHAT_GROUP_ADMIN_REQUIRED' });
  await giulia.send(rename);
  await giulia.sendPhoto(conversationId);
  expect(await luca.readPhoto(conversationId)).toEqual({ revision: 1, base64: jpeg });
  await giulia.send({ op: 'leave', conversationId });
  await expect(giulia.read(conversationId)).rejects.toMatchObject({ status: 403 });
  // With the only administrator gone, Luca has taken over the role, and Giulia is no longer
  // listed.
  expect(await luca.read(conversationId)).toMatchObject({
    title: 'Scopa',
    myRole: 'admin',
    participants: [{ name: 'Luca Moretti' }, { name: 'Marco Esposito' }],
  });
});

test('a photo is taken only as the circuit sends it', () => {
  // The conversation fits each time, so only the photo decides the outcome.
  const read = (photo: unknown) => parseGroupPhotoRead({ conversationId: 'g', photo }, 'g');
  expect(read(null)).toBeNull();
  expect(read({ revision: 1, base64: jpeg, size: 9 })).toEqual({ revision: 1, base64: jpeg });
  // In turn: no photo field, a revision below 1, a length not divisible by four, a wrong
  // beginning, and 270,004 characters, which divide by four but exceed the limit of 270,000.
  for (const photo of [
    undefined,
    { revision: 0, base64: jpeg },
    { revision: 1, base64: `${jpeg}A` },
    { revision: 1, base64: jpeg.replace('/', 'A') },
    { revision: 1, base64: jpeg.padEnd(270_004, 'A') },
  ]) {
    expect(() => read(photo)).toThrow('GROUP_PHOTO_INVALID');
  }
});

test('a photo is loaded once, grows old, and outlives a failure', async () => {
  let now = 0;
  const load = jest.fn<Promise<GroupPhoto | null>, [string]>(async () => ({ revision: 1, base64: jpeg }));
  const store = createGroupPhotoStore(load, () => now);
  // The second request comes while the first is under way and shares its promise.
  await Promise.all([store.request('g'), store.request('g')]);
  expect(load).toHaveBeenCalledTimes(1);
  // Exactly at the end of its time the photo is old: it was good until 300,000, and that is not
  // later than 300,000.
  now += groupPhotoTtlMs;
  expect(store.fresh('g')).toBe(false);

  load.mockRejectedValue(new Error('no network'));
  // The failure keeps the photo and puts off the next attempt: fresh now holds until 330,000,
  // which the clock reaches below.
  await store.request('g');
  expect(store.peek('g')).toEqual({ revision: 1, base64: jpeg });
  expect(store.fresh('g')).toBe(true);
  now += groupPhotoRetryMs;
  expect(store.fresh('g')).toBe(false);
});
