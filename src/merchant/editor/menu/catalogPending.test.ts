/*
 * Checks how a catalogue command that is still pending is kept on the phone, restored and cleared.
 * Short commands lie in the keystore as they are, while one with a photo goes to a file and leaves
 * a small pointer in the keystore. The tests work on mocked files and an in-memory keystore, and
 * compare both after each failure, so that neither a stray file nor a lost command goes unnoticed.
 */
import type { FilePath } from '#/platform/filePath';
import { listFiles, readText, remove, writeText } from '#/platform/files';
import { getItem, setItem } from '#/platform/secureStorage';
import { keystore } from '#dev/testing/keystore';
import type { CatalogChange, CatalogCommand } from './catalogCommand';
import {
  catalogPendingKey,
  clearCatalogPending,
  persistCatalogPending,
  restoreCatalogPending,
} from './catalogPending';
import { productFields } from './productFields';

jest.mock('#/platform/files');

/**
 * The line break in actorId shows that odd characters get through: JSON writes it as a backslash
 * and an n before the scope is spelled in hex.
 */
const scope = { origin: 'https://a.be', actorId: 'anna\n', storeId: 'vesuvio' };
const key = catalogPendingKey(scope);
const requestKey = '10000000-0000-4000-8000-00000000000A';
const product = { ...productFields(), name: 'Napoli' };
const photo = { base64: Buffer.from([0xff, 0xd8, 0xff, 1, 2, 3]).toString('base64') };

/**
 * The fields in own are spread last, so a test can replace or add any field, even with values that
 * the types would refuse.
 */
const commandOf = ({ operation, ...fields }: CatalogChange, own: object = {}) =>
  ({
    action: 'manageCatalog',
    storeId: 'vesuvio',
    requestKey,
    operation,
    expectedRevision: 3,
    ...fields,
    ...own,
  }) as CatalogCommand;
const removal = commandOf({ operation: 'remove', itemId: 'napoli' });
const withPhoto = commandOf({ operation: 'create', product, photo });

/**
 * The scope as JSON in big-endian UTF-16, written in hex. Node writes only little-endian, hence
 * the swap. Each character takes four digits: "[" becomes 005b.
 */
const spelled = Buffer.from('["https://a.be","anna\\n","vesuvio"]', 'utf16le').swap16().toString('hex');
/**
 * The digits are cut into folder names of at most 96, which is 24 characters of the scope for each
 * level.
 */
const folder: FilePath = `documents/zefo-catalog-pending/${spelled.match(/.{1,96}/g)?.join('/')}`;
const files = async () => (await listFiles(folder)).map(({ name }) => name);

test('a short command lies in the keystore, and one with a photo in a file that it points to', async () => {
  // The key drops the leading 00 of each character, so "[" is 5b here and 005b in the folder's
  // path.
  expect(key).toBe(`zefo.catalog.${spelled.replace(/00(..)/g, '$1')}`);
  await persistCatalogPending(scope, removal);
  await persistCatalogPending(scope, removal);
  // Saving the same command again is accepted without a second write.
  expect(setItem).toHaveBeenCalledTimes(1);
  expect(keystore.get(key)).toBe(JSON.stringify(removal));
  await expect(persistCatalogPending(scope, withPhoto)).rejects.toThrow('CATALOG_PENDING_EXISTS');
  // Clearing takes the command that is actually kept; another one is refused and the kept one
  // stays.
  await expect(clearCatalogPending(scope, withPhoto)).rejects.toThrow('INVALID_SAVED_COMMAND');
  await clearCatalogPending(scope, removal);

  // Deliberately not awaited: a restore that starts during the save must still find the whole
  // command.
  const saving = persistCatalogPending(scope, withPhoto);
  await expect(restoreCatalogPending(scope)).resolves.toEqual(withPhoto);
  await saving;
  // The content is plain ASCII, so its length in characters equals the number of bytes that the
  // pointer states.
  const content = JSON.stringify(withPhoto);
  expect(keystore.get(key)).toBe(
    `{"kind":"catalog-photo-file","version":1,"requestKey":"${requestKey}","bytes":${content.length}}`,
  );
  await expect(readText(`${folder}/${requestKey}.json`)).resolves.toBe(content);
  await clearCatalogPending(scope, withPhoto);
  expect([keystore.size, await files()]).toEqual([0, []]);
});

test('a photo whose pointer could not be written leaves no file, and one whose pointer stands keeps it', async () => {
  // Fails before anything is stored, so no pointer exists and the photo file must go too.
  jest.mocked(setItem).mockRejectedValueOnce(new Error('full'));
  await expect(persistCatalogPending(scope, withPhoto)).rejects.toThrow('full');
  expect([keystore.size, await files()]).toEqual([0, []]);
  // Stores the pointer and then fails. The save still rejects, but the file must stay because the
  // stored pointer leads to it.
  jest.mocked(setItem).mockImplementationOnce(async (place, value) => {
    keystore.set(place, value);
    throw new Error('full');
  });
  await expect(persistCatalogPending(scope, withPhoto)).rejects.toThrow('full');
  await expect(restoreCatalogPending(scope)).resolves.toEqual(withPhoto);
});

const file: FilePath = `${folder}/${requestKey}.json`;

// Each case spoils a sound save in one way. The added space leaves the JSON readable and only
// makes the file one byte longer than the pointer says.
test.each<[string, () => unknown]>([
  ['no file', () => remove(file)],
  ['a file of another size', () => writeText(file, `${JSON.stringify(withPhoto)} `)],
  ['a photo in the keystore', () => keystore.set(key, JSON.stringify(withPhoto))],
  ['a pointer with more in it', () => keystore.set(key, keystore.get(key)?.replace('{', '{"a":1,') ?? '')],
])('%s blocks the menu’s changes, and nothing is deleted', async (_case, spoil) => {
  await persistCatalogPending(scope, withPhoto);
  await spoil();
  const before = [keystore.get(key), await files()];
  await expect(restoreCatalogPending(scope)).rejects.toThrow('INVALID_SAVED_COMMAND');
  // A new command must not overwrite what can't be read, so saving is refused as well as
  // restoring.
  await expect(persistCatalogPending(scope, removal)).rejects.toThrow('INVALID_SAVED_COMMAND');
  expect([keystore.get(key), await files()]).toEqual(before);
});

test('what the phone can’t read just now is not called unreadable', async () => {
  await persistCatalogPending(scope, removal);
  // Fails a single read. The storage's own error has to come through, not INVALID_SAVED_COMMAND,
  // and the next read finds the command intact.
  jest.mocked(getItem).mockRejectedValueOnce(new Error('asleep'));
  await expect(restoreCatalogPending(scope)).rejects.toThrow('asleep');
  await expect(restoreCatalogPending(scope)).resolves.toEqual(removal);
});

// The name toString exists on every plain object by inheritance, so it shows that operations are
// looked up among own keys only. The last case has 50,000 letters that take two bytes each in
// UTF-8, so the size must be judged by its 100,000 bytes.
test.each<[string, CatalogCommand, string]>([
  ['for another store', commandOf(removal, { storeId: 'mosa' }), 'INVALID_SAVED_COMMAND'],
  ['with a field of another one', commandOf(removal, { percent: '5' }), 'INVALID_SAVED_COMMAND'],
  ['of no known kind', commandOf(removal, { operation: 'toString' }), 'INVALID_SAVED_COMMAND'],
  [
    'that names a product twice',
    commandOf({ operation: 'reorder', itemIds: ['a', 'a'] }),
    'INVALID_SAVED_COMMAND',
  ],
  [
    'with a photo and an address',
    commandOf({ operation: 'create', product: { ...product, imageUrl: 'https://a.be/a.jpg' }, photo }),
    'INVALID_SAVED_COMMAND',
  ],
  [
    'that changes prices by nothing',
    commandOf({ operation: 'prices', itemIds: ['a'], percent: '0' }),
    'INVALID_CATALOG',
  ],
  [
    'of too many bytes',
    commandOf({ operation: 'remove', itemId: 'è'.repeat(50_000) }),
    'CATALOG_COMMAND_TOO_LARGE',
  ],
])('a command %s is never kept', async (_case, command, code) => {
  await expect(persistCatalogPending(scope, command)).rejects.toThrow(code);
  // Rejecting is not enough: the refusal has to come before anything is written to the keystore.
  expect(keystore.size).toBe(0);
});
