import { anyUuid, exactObject, oneOf, whole } from '#/core/checks/check';
import { hexadecimal } from '#/core/kept/hexadecimal';
import { isSame, type Kept, keptAt } from '#/core/kept/kept';
import { keptCommand } from '#/core/kept/keptCommand';
import { parsed } from '#/core/requests/parsed';
import type { FilePath } from '#/platform/filePath';
import { fileSize, readText, remove, writeText } from '#/platform/files';
import { deleteItem, getItem, setItem } from '#/platform/secureStorage';
import { type CatalogCommand, validateCatalogPending } from './catalogCommand';

/** One change of a menu is kept for each person and store. */
export type CatalogScope = { origin: string; actorId: string; storeId: string };

const longestText = 100_000;
/** With a photo it takes a file. */
const longestFile = 800_000;

const invalid = () => new Error('INVALID_SAVED_COMMAND');
const bytesOf = (value: string) => new TextEncoder().encode(value).length;

const hasPhoto = (command: CatalogCommand) => 'photo' in command && Boolean(command.photo);

/** What the keystore holds for a command that lies in a file. */
const pointer = exactObject({
  kind: oneOf('catalog-photo-file'),
  version: oneOf(1),
  requestKey: anyUuid,
  bytes: whole(1, longestFile),
});

const spelled = ({ origin, actorId, storeId }: CatalogScope, digits?: number) =>
  hexadecimal(JSON.stringify([origin, actorId, storeId]), digits);

export function catalogPendingKey(scope: CatalogScope): string {
  return `zefo.catalog.${spelled(scope)}`;
}

/** A command with a photo is too long for the keystore: that holds a pointer to its file, and others whole. */
function keptFor(scope: CatalogScope): Kept<CatalogCommand> {
  const key = catalogPendingKey(scope);
  const levels = spelled(scope, 4).match(/.{1,96}/g) ?? [];
  const folder: FilePath = `documents/zefo-catalog-pending/${levels.join('/')}`;
  const fileOf = (requestKey: string): FilePath => `${folder}/${requestKey}.json`;

  function soundCommand(value: unknown): CatalogCommand {
    try {
      return validateCatalogPending(value, scope.storeId);
    } catch {
      throw invalid();
    }
  }

  async function pointedAt(stored: unknown): Promise<CatalogCommand> {
    if (!pointer(stored)) throw invalid();
    const file = fileOf(stored.requestKey);
    if ((await fileSize(file)) !== stored.bytes) throw invalid();
    const content = await readText(file);
    if (bytesOf(content) !== stored.bytes) throw invalid();
    const command = soundCommand(parsed(content));
    if (command.requestKey !== stored.requestKey || !hasPhoto(command)) throw invalid();
    return command;
  }

  async function writeFile(requestKey: string, content: string): Promise<void> {
    const file = fileOf(requestKey);
    try {
      await writeText(file, content);
      if ((await readText(file)) !== content) throw new Error('STORAGE_UNAVAILABLE');
      const named = { kind: 'catalog-photo-file', version: 1, requestKey, bytes: bytesOf(content) };
      await setItem(key, JSON.stringify(named));
    } catch (failure) {
      // A pointer may stand though its writing failed: it needs its file.
      const stored = parsed((await getItem(key)) ?? '') as { requestKey?: unknown } | undefined;
      if (stored?.requestKey !== requestKey) await remove(file).catch(() => {});
      throw failure;
    }
  }

  return keptAt<CatalogCommand>(key, {
    async read() {
      const stored = await getItem(key);
      if (!stored) return null;
      if (bytesOf(stored) > longestText) throw invalid();
      const value: unknown = parsed(stored);
      if ((value as { kind?: unknown } | null)?.kind === 'catalog-photo-file') return pointedAt(value);
      const command = soundCommand(value);
      if (hasPhoto(command)) throw invalid();
      return command;
    },

    check(command) {
      const most = hasPhoto(validateCatalogPending(command, scope.storeId)) ? longestFile : longestText;
      if (bytesOf(JSON.stringify(command)) > most) throw new Error('CATALOG_COMMAND_TOO_LARGE');
      return command;
    },

    async write(command) {
      const content = JSON.stringify(command);
      if (hasPhoto(command)) await writeFile(command.requestKey, content);
      else await setItem(key, content);
    },

    async remove() {
      await deleteItem(key);
      // Also what an interrupted writing left there.
      await remove(folder).catch(() => {});
    },
  });
}

export function restoreCatalogPending(scope: CatalogScope): Promise<CatalogCommand | null> {
  return keptFor(scope).read();
}

export function persistCatalogPending(scope: CatalogScope, command: CatalogCommand): Promise<boolean> {
  return keptCommand(keptFor(scope), 'CATALOG_PENDING_EXISTS').persist(command);
}

/** Lets go the command that is kept, if it is this one. */
export async function clearCatalogPending(scope: CatalogScope, command: CatalogCommand): Promise<boolean> {
  await keptFor(scope).change((kept) => {
    if (kept && !isSame(kept, command)) throw invalid();
    return null;
  });
  return true;
}

/** Lets go of whatever is kept, also of what can't be read. */
export function discardCatalogPending(scope: CatalogScope): Promise<void> {
  return keptFor(scope).clear();
}
