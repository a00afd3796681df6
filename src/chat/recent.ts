import type { GetToken } from '#/core/requests/exchange';
import type { ChatAction } from '#/member/chatClient';
import type { ChatListSection, ChatThread } from '#/member/sectionRecords';
import { readNetworkSection } from '#/member/sections';
import { pruneChatArchive, readChatArchive, saveChatArchive } from './archive';
import { changedThread } from './changedThread';
import { rememberRecent } from './threadRules';

/** Whose conversations they are. Without a member id nothing of them is kept on the phone. */
export type ChatMember = { origin: string; getToken: GetToken; memberId?: string };

/** What was on screen since the app started: it shows at once the next time. The keys name the member. */
const recentThreads = new Map<string, ChatThread>();
const recentLists = new Map<string, ChatListSection>();
const warmed = new Set<string>();

const scopeOf = ({ origin, memberId = '' }: ChatMember) => `${origin}|${memberId}`;
const keyOf = (member: ChatMember, conversationId: string) => `${scopeOf(member)}|${conversationId}`;

export const recentList = (member: ChatMember) => recentLists.get(scopeOf(member));
export const recentThread = (member: ChatMember, conversationId: string) =>
  recentThreads.get(keyOf(member, conversationId));

export async function readChatList(member: ChatMember, signal: AbortSignal): Promise<ChatListSection> {
  const { origin, getToken, memberId } = member;
  const list = await readNetworkSection(origin, getToken, 'chat', signal);
  if (signal.aborted || list.state !== 'ready') return list;
  rememberRecent(recentLists, scopeOf(member), list);
  if (memberId) {
    void warmArchive(
      { ...member, memberId },
      list.items.map(({ id }) => id),
    );
  }
  return list;
}

const mostWarmed = 15;

/** Once for each member: the conversations at the top of the list open at once. */
async function warmArchive(member: ChatMember & { memberId: string }, listed: string[]) {
  const scope = scopeOf(member);
  if (warmed.has(scope)) return;
  warmed.add(scope);
  void pruneChatArchive(member.memberId, listed);
  for (const id of listed.slice(0, mostWarmed)) await archivedThread(member, id);
}

/** The conversation as the phone keeps it, which counts as recent from then on. */
export async function archivedThread(
  member: ChatMember,
  conversationId: string,
): Promise<ChatThread | undefined> {
  const key = keyOf(member, conversationId);
  const { origin, memberId } = member;
  if (!memberId || recentThreads.has(key)) return recentThreads.get(key);
  const copy = await readChatArchive(origin, memberId, conversationId);
  if (copy && !recentThreads.has(key)) recentThreads.set(key, copy);
  return recentThreads.get(key);
}

/** The newest page of a conversation. It is sent only if it is another than the one held. */
export async function readNewestPage(
  member: ChatMember,
  conversationId: string,
  signal: AbortSignal,
): Promise<ChatThread> {
  const { origin, getToken } = member;
  const read = (known?: string) =>
    readNetworkSection(origin, getToken, 'thread', signal, conversationId, null, undefined, undefined, known);
  const held = recentThread(member, conversationId);
  const answer = await read(held?.version);
  const page = !answer.unchanged ? answer : held ? withPeer(held, answer) : await read();
  if (!signal.aborted && page.state === 'ready') keep(member, conversationId, page);
  return page;
}

function withPeer({ peer: _, ...held }: ChatThread, { peer }: ChatThread): ChatThread {
  return peer ? { ...held, peer } : held;
}

function keep(member: ChatMember, conversationId: string, page: ChatThread) {
  const { origin, getToken, memberId } = member;
  // Whether the other one is there holds only now.
  const { peer: _, ...lasting } = page;
  rememberRecent(recentThreads, keyOf(member, conversationId), lasting);
  // What ends after the sign-out must not bring back what that has cleared.
  if (memberId && !getToken.hasLeft?.()) void saveChatArchive(origin, memberId, conversationId, page);
}

/** What was deleted is gone from the phone too, even when the conversation is left at once. */
export function changeRecent(member: ChatMember, conversationId: string, action: ChatAction): void {
  const held = recentThread(member, conversationId);
  if (held) keep(member, conversationId, changedThread(held, action));
}

/** The member is in this conversation no more. */
export function forgetConversation(member: ChatMember, conversationId: string): void {
  recentThreads.delete(keyOf(member, conversationId));
  forgetList(member);
}

/** The next list is read before anything shows. */
export function forgetList(member: ChatMember): void {
  recentLists.delete(scopeOf(member));
}
