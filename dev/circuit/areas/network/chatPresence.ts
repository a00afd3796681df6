import type { Circuit } from '../../machine/call';
import { type Conversation, conversationsOf } from '../../town/conversations';
import { type Member, memberById } from '../../town/members';

/** Whoever has the chat open asks every few seconds: who has not done so for longer is gone. */
const thereFor = 7_000;
const writesFor = 5_000;

type Seen = {
  /** When each member last had the chat open, and last wrote in a conversation. */
  at: Map<string, number>;
  writing: Map<string, Map<string, number>>;
  /** Who lets nobody see it, and so sees nobody. */
  hidden: Set<string>;
};

const seenIn = (circuit: Circuit) =>
  circuit.state<Seen>('chat presence', () => ({ at: new Map(), writing: new Map(), hidden: new Set() }));

export function seen({ id }: Member, circuit: Circuit): void {
  seenIn(circuit).at.set(id, circuit.now());
}

export function writes({ id }: Member, conversation: Conversation, circuit: Circuit): void {
  const { writing } = seenIn(circuit);
  writing.set(conversation.id, (writing.get(conversation.id) ?? new Map()).set(id, circuit.now()));
}

export function stopsWriting({ id }: Member, conversation: Conversation, circuit: Circuit): void {
  seenIn(circuit).writing.get(conversation.id)?.delete(id);
}

export const hidesPresence = ({ id }: Member, circuit: Circuit) => seenIn(circuit).hidden.has(id);

export function hidePresence({ id }: Member, hidden: boolean, circuit: Circuit): void {
  if (hidden) seenIn(circuit).hidden.add(id);
  else seenIn(circuit).hidden.delete(id);
}

/** Whether the other one of two is there; null when one of them doesn't want it known. */
export function peerOf(conversation: Conversation, member: Member, circuit: Circuit) {
  const other = memberById(conversation.memberIds.find((id) => id !== member.id) ?? null, circuit);
  if (conversation.name !== null || !other) return null;
  if (hidesPresence(member, circuit) || hidesPresence(other, circuit)) return null;
  const said = conversation.messages.findLast(({ senderId }) => senderId === other.id);
  const at = seenIn(circuit).at.get(other.id) ?? said?.at;
  const online = at !== undefined && seenIn(circuit).at.has(other.id) && circuit.now() - at < thereFor;
  return { online, lastSeenAt: at === undefined ? null : new Date(at).toISOString() };
}

/** Who writes and who is there, in all conversations of a member. */
export function liveFor(member: Member, circuit: Circuit) {
  const { writing } = seenIn(circuit);
  const typing: Record<string, string[]> = {};
  const online: Record<string, unknown> = {};
  for (const conversation of conversationsOf(member, circuit)) {
    const names = [...(writing.get(conversation.id) ?? [])]
      .filter(([id, at]) => id !== member.id && circuit.now() - at < writesFor)
      .flatMap(([id]) => memberById(id, circuit)?.name ?? []);
    if (names.length > 0) typing[conversation.id] = names;
    const peer = peerOf(conversation, member, circuit);
    if (peer) online[conversation.id] = peer;
  }
  return { typing, online, groups: true };
}
