import { holding, object, text } from '#/core/checks/check';
import { inOrder } from '#/core/kept/inOrder';
import { parsed } from '#/core/requests/parsed';
import type { ChatThread } from '#/member/sectionRecords';
import { validateNetworkSection } from '#/member/sections';
import type { FilePath } from '#/platform/filePath';
import { listFiles, readText, remove, writeText } from '#/platform/files';
import type { ThreadMessage } from './threadRules';

/**
 * The newest page of each conversation, kept so that it can be read at once, and without a network. It is a cache:
 * whatever fails here counts as a page that is not there.
 */
const folder = 'cache/zefo-chat-archive';

export const chatArchiveVersion = 1;
/** In characters. */
export const chatArchiveMaxBytes = 400_000;
export const chatArchiveMaxAgeMs = 30 * 86_400_000;
/** What a member keeps after a prune. */
export const chatArchiveMaxChats = 40;

/** A phone's clock may have been set back a little. */
const mostAhead = 60_000;

const name = /^([A-Za-z0-9_-]{1,128})\.([A-Za-z0-9_-]{1,128})\.json$/;

export function chatArchiveName(memberId: string, conversationId: string): string | null {
  const made = `${memberId}.${conversationId}.json`;
  return name.test(made) ? made : null;
}

function fileOf(memberId: string, conversationId: string): FilePath | null {
  const made = chatArchiveName(memberId, conversationId);
  return made === null ? null : `${folder}/${made}`;
}

/** The text of an archive; null for a thread that is not archived. */
export function packChatArchive(
  origin: string,
  memberId: string,
  conversationId: string,
  { peer: _, ...thread }: ChatThread,
  now: Date | number,
): string | null {
  if (thread.state !== 'ready' || !chatArchiveName(memberId, conversationId)) return null;
  const items = thread.items.filter((message: ThreadMessage) => !message.pending);
  const packed = JSON.stringify({
    version: chatArchiveVersion,
    origin,
    memberId,
    conversationId,
    savedAt: new Date(now).toISOString(),
    thread: { ...thread, items },
  });
  return packed.length > chatArchiveMaxBytes ? null : packed;
}

const saved = object({ savedAt: text() });

/** The thread of an archive, held to every rule of a fresh reply. */
export function unpackChatArchive(
  packed: string,
  origin: string,
  memberId: string,
  conversationId: string,
  now: Date | number,
  validate: (thread: unknown) => ChatThread,
): ChatThread | null {
  if (packed.length > chatArchiveMaxBytes) return null;
  const archive = parsed(packed);
  const isAsked = holding({ version: chatArchiveVersion, origin, memberId, conversationId });
  if (!isAsked(archive) || !saved(archive)) return null;
  const age = new Date(now).getTime() - Date.parse(archive.savedAt);
  if (!(age >= -mostAhead && age <= chatArchiveMaxAgeMs)) return null;
  try {
    const thread = validate((archive as { thread?: unknown }).thread);
    return thread.state === 'ready' && !thread.unchanged ? thread : null;
  } catch {
    return null;
  }
}

/** What was last written of each file: a thread is saved every few seconds, and rarely has changed. */
const written = new Map<FilePath, string>();
let prunedMember = '';
/** Goes up when the archive is cleared: what was to be written before belongs to somebody who has left. */
let generation = 0;

export async function readChatArchive(
  origin: string,
  memberId: string,
  conversationId: string,
): Promise<ChatThread | null> {
  const file = fileOf(memberId, conversationId);
  const packed = file && (await readText(file).catch(() => null));
  if (!packed) return null;
  const validate = (thread: unknown) => validateNetworkSection('thread', thread);
  return unpackChatArchive(packed, origin, memberId, conversationId, Date.now(), validate);
}

export async function saveChatArchive(
  origin: string,
  memberId: string,
  conversationId: string,
  thread: ChatThread,
): Promise<void> {
  const file = fileOf(memberId, conversationId);
  if (!file || thread.state !== 'ready') return;
  const { peer: _, ...lasting } = thread;
  const copy = JSON.stringify(lasting);
  if (written.get(file) === copy) return;
  const packed = packChatArchive(origin, memberId, conversationId, thread, Date.now());
  if (packed === null) return;
  const begun = generation;
  await inTurn(async () => {
    if (begun !== generation) return;
    await writeText(file, packed);
    written.set(file, copy);
  });
}

/** Deletes the archive of a conversation that the member has left. */
export async function dropChatArchive(memberId: string, conversationId: string): Promise<void> {
  const file = fileOf(memberId, conversationId);
  if (file) await inTurn(() => forget(file));
}

/** The member's files that go, of their files from the newest to the oldest. */
export function chatArchiveStale(names: string[], memberId: string, listed: ReadonlySet<string>): string[] {
  const own = names.filter((file) => name.exec(file)?.[1] === memberId);
  const isListed = (file: string) => listed.has(name.exec(file)?.[2] ?? '');
  return [...own.filter((file) => !isListed(file)), ...own.filter(isListed).slice(chatArchiveMaxChats)];
}

/** Deletes what a member keeps of conversations that they have no more, and more than the newest ones. */
export async function pruneChatArchive(memberId: string, listedIds: Iterable<string>): Promise<void> {
  if (memberId === prunedMember) return;
  prunedMember = memberId;
  const listed = new Set(listedIds);
  await inTurn(async () => {
    const files = (await listFiles(folder)).sort((one, other) => other.changedAt - one.changedAt);
    const names = files.map((file) => file.name);
    for (const stale of chatArchiveStale(names, memberId, listed)) await forget(`${folder}/${stale}`);
  });
}

/** Deletes all chats kept on the phone: whoever signs in next finds nothing of them. */
export async function clearChatArchive(): Promise<void> {
  generation++;
  await inTurn(async () => {
    written.clear();
    prunedMember = '';
    await remove(folder);
  });
}

async function forget(file: FilePath): Promise<void> {
  written.delete(file);
  await remove(file);
}

/** Nothing here is worth a word when it fails. */
function inTurn(work: () => Promise<void>): Promise<void> {
  return inOrder('chat archive', work).catch(() => {});
}
