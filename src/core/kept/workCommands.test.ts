import type { FilePath } from '#/platform/filePath';
import { listFiles, readText, remove, writeText } from '#/platform/files';
import { keystore } from '#dev/testing/keystore';
import { workCommands } from './workCommands';

jest.mock('#/platform/files');

type Scope = { origin: string; actorId: string | null };
type Clocking = { requestKey: string; action: string };

const clock = workCommands<Scope, Clocking>({
  key: 'zefo.clock.',
  folder: 'zefo-clock-pending',
  scope: ['origin', 'actorId'],
  most: 300,
  otherKept: 'CLOCK_PENDING_EXISTS',
  check(command) {
    if ((command as Clocking).action !== 'in') throw new Error('INVALID_CLOCKING');
  },
});
const luca = clock({ origin: 'https://a.bcde', actorId: 'luca' });
const one = '10000000-0000-4000-8000-00000000000a';
const two = '20000000-0000-4000-8000-00000000000a';
const clocking = (requestKey: string, label = 'Entrata') => luca.record({ requestKey, action: 'in' }, label);

const spelled = Buffer.from('["https://a.bcde","luca"]', 'utf16le').swap16().toString('hex');
const key = `zefo.clock.${spelled}`;
const folder: FilePath = `documents/zefo-clock-pending/${spelled.slice(0, 96)}/005d`;
const file: FilePath = `${folder}/${one}.json`;
const files = async () => (await listFiles(folder)).map(({ name }) => name);

test('a command lies in a file of its scope, and a pointer in the keystore names it', async () => {
  await luca.persist(clocking(one));
  expect([...keystore]).toEqual([[key, `{"version":1,"id":"${one}","bytes":152}`]]);
  await expect(readText(file)).resolves.toBe(
    `{"version":1,"origin":"https://a.bcde","actorId":"luca","label":"Entrata","command":{"requestKey":"${one}","action":"in"}}`,
  );
  await expect(luca.restore()).resolves.toEqual(clocking(one));
  await expect(clock({ origin: 'https://a.bcde', actorId: null }).restore()).resolves.toBeNull();
});

test('of two at once the first is kept, until it is cleared', async () => {
  const outcomes = await Promise.allSettled([one, two, one].map((id) => luca.persist(clocking(id))));
  expect(outcomes.map(({ status }) => status)).toEqual(['fulfilled', 'rejected', 'fulfilled']);
  await expect(luca.clear(clocking(two))).rejects.toThrow('CLOCK_PENDING_EXISTS');
  await expect(luca.clear(clocking(one), () => false)).resolves.toBe(false);
  expect(await files()).toEqual([`${one}.json`]);

  await expect(luca.clear(clocking(one))).resolves.toBe(true);
  await expect(luca.persist(clocking(two), () => false)).resolves.toBe(false);
  expect([keystore.size, await files()]).toEqual([0, []]);
});

test.each([
  ['a command that may not be sent', luca.record({ requestKey: one, action: 'out' }, ''), 'INVALID_CLOCKING'],
  ['a key that names no file', clocking(one.toUpperCase()), 'INVALID_SAVED_COMMAND'],
  ['a label too long', clocking(one, 'x'.repeat(501)), 'INVALID_SAVED_COMMAND'],
  ['more bytes than the area allows', clocking(one, 'è'.repeat(90)), 'INVALID_SAVED_COMMAND'],
  ['a command of another person', { ...clocking(one), actorId: 'anna' }, 'INVALID_SAVED_COMMAND'],
])('never keeps %s', async (_case, record, code) => {
  await expect(luca.persist(record)).rejects.toThrow(code);
  expect([keystore.size, await files()]).toEqual([0, []]);
});

const point = (pointer: object) =>
  keystore.set(key, JSON.stringify({ version: 1, id: one, bytes: 152, ...pointer }));

test.each<[string, () => unknown]>([
  ['a pointer that is no JSON', () => keystore.set(key, '{')],
  ['a pointer with more in it', () => point({ more: 1 })],
  ['a pointer too long', () => keystore.set(key, `${keystore.get(key)}${' '.repeat(500)}`)],
  ['another size', () => point({ bytes: 151 })],
  ['another command in the file', () => writeText(file, JSON.stringify(clocking(two)))],
  ['no file', () => remove(file)],
])('%s blocks the scope, and nothing is deleted', async (_case, spoil) => {
  await luca.persist(clocking(one));
  await spoil();
  const before = [keystore.get(key), await files()];
  for (const attempt of [luca.restore(), luca.persist(clocking(one)), luca.clear(clocking(one))]) {
    await expect(attempt).rejects.toThrow('INVALID_SAVED_COMMAND');
  }
  expect([keystore.get(key), await files()]).toEqual(before);
});

test('what an interrupted operation left goes, and nothing else', async () => {
  await luca.persist(clocking(one));
  for (const name of [`${two}.json`, `${one}.json.tmp`, 'notes.txt'])
    await writeText(`${folder}/${name}`, '');
  await luca.restore();
  expect(await files()).toEqual([`${one}.json`, 'notes.txt']);
});
