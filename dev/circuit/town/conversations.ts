import type { Circuit } from '../machine/call';
import { type Member, memberOf } from './members';

export type Message = {
  id: string;
  senderId: string;
  content: string;
  at: number;
  media?: { mediaType: 'image' | 'audio'; base64: string; seconds: number | null };
  /** Tells what became of the group. */
  isNews?: boolean;
  replyToId?: string;
  mentioned?: string[];
  forwarded?: boolean;
  deleted?: boolean;
  /** Who has deleted it for themselves. */
  hiddenFrom?: string[];
  /** By member: one each. */
  reactions?: Record<string, string>;
};

/** Who talks with whom; a group has a name. */
export type Conversation = {
  id: string;
  name: string | null;
  memberIds: string[];
  /** Oldest first. */
  messages: Message[];
  /** Up to when each of them has read. */
  readAt: Map<string, number>;
  /** By member: "always", or until when. */
  muted: Map<string, string>;
  /** Who of two has blocked the other. */
  blockedBy: Set<string>;
  /** Who runs the group. */
  admins: Set<string>;
  invite?: { code: string; expiresAt: number };
  photo?: { revision: number; base64: string };
};

export function conversationsOf({ id }: Member, circuit: Circuit): Conversation[] {
  return allConversations(circuit)
    .filter(({ memberIds }) => memberIds.includes(id))
    .toSorted((one, other) => lastAt(other) - lastAt(one));
}

export function lastAt({ messages }: Conversation): number {
  return messages.at(-1)?.at ?? 0;
}

export function unreadBy({ id }: Member, { messages, readAt }: Conversation): Message[] {
  return messages.filter(({ at, senderId }) => senderId !== id && at > (readAt.get(id) ?? 0));
}

/** Adds a message at the end; who writes has read what was there. */
export function say(
  conversation: Conversation,
  sender: Member,
  circuit: Circuit,
  said: Partial<Message>,
): Message {
  const id = `${conversation.id}-${conversation.messages.length}`;
  const message: Message = { content: '', ...said, id, senderId: sender.id, at: circuit.now() };
  conversation.messages.push(message);
  conversation.readAt.set(sender.id, message.at);
  return message;
}

export function openGroup(name: string, founder: Member, others: Member[], circuit: Circuit): Conversation {
  const group: Conversation = {
    id: `gruppo-${crypto.randomUUID()}`,
    name,
    memberIds: [founder, ...others].map(({ id }) => id),
    messages: [],
    readAt: new Map(),
    muted: new Map(),
    blockedBy: new Set(),
    admins: new Set([founder.id]),
  };
  allConversations(circuit).push(group);
  return group;
}

export function allConversations(circuit: Circuit): Conversation[] {
  return circuit.state('conversations', () => talks.map((talk) => conversationFrom(talk, circuit)));
}

type Talk = {
  id: string;
  name?: string;
  /** The first one has read everything; the others still have the last ones to read. */
  people: string[];
  /** Who said what, and so many minutes ago. */
  said: [speaker: number, minutesAgo: number, text: string][];
  /** How many the second one has not read. */
  unread?: number;
};

const talks: Talk[] = [
  {
    id: 'chat-luca-moretti',
    people: ['Luca Moretti', 'Giulia Ferrari'],
    unread: 2,
    said: [
      [1, 2900, 'Hai lavorato sabato?'],
      [0, 2890, 'Sì, forno pieno fino alle undici.'],
      [1, 2885, 'Ti mando i punti della pizza, così siamo pari.'],
      [0, 2880, 'Arrivati, grazie!'],
      [0, 24, 'Stasera sono di turno.'],
      [0, 23, 'Ci vediamo alle otto?'],
    ],
  },
  {
    id: 'chat-sophie-lambert',
    people: ['Giulia Ferrari', 'Sophie Lambert'],
    said: [
      [1, 6100, 'Il tavolo sul fiume è libero venerdì.'],
      [0, 6080, 'Perfetto, siamo in quattro.'],
      [1, 6075, 'Segnato.'],
    ],
  },
  {
    id: 'chat-amici-della-pizza',
    name: 'Amici della pizza',
    people: ['Karim Benali', 'Giulia Ferrari', 'Luca Moretti', 'Emma Dubois'],
    unread: 1,
    said: [
      [3, 1500, 'Chi porta il dolce?'],
      [1, 1490, 'Io! Torta caprese.'],
      [0, 190, 'Arrivo dopo l’ultima consegna.'],
    ],
  },
];

function conversationFrom({ id, name = '', people, said, unread = 0 }: Talk, circuit: Circuit): Conversation {
  const memberIds = people.map((person) => memberOf(circuit.person(person), circuit)?.id as string);
  const messages = said.map(([speaker, minutesAgo, content], place) => ({
    id: `${id}-${place}`,
    senderId: memberIds[speaker] as string,
    content,
    at: circuit.now() - minutesAgo * 60_000,
  }));
  const lastRead = messages.at(-1 - unread)?.at ?? 0;
  const readAt = new Map(memberIds.map((member, place) => [member, place === 1 ? lastRead : circuit.now()]));
  return {
    id,
    name: name || null,
    memberIds,
    messages,
    readAt,
    muted: new Map(),
    blockedBy: new Set(),
    admins: new Set(name ? [memberIds[1] as string] : []),
  };
}
