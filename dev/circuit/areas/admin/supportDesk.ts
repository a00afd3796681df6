/*
 * Answers the staff's side of support conversations: a filtered list with counts, threads,
 * replies, internal notes, status and priority. The requests come from the member area; what the
 * staff know of them is kept apart, in a map in the circuit's state, and casesOf joins the two for
 * whichever command runs. Changes to one conversation go through command, which finds the case by
 * its id or refuses, and then alters the request or its file in place.
 */
import {
  deskPriorities,
  deskStatuses,
  type SupportDeskConversation,
  type SupportDeskMessage,
} from '#/admin/support/supportDesk';
import type { Circuit } from '../../machine/call';
import { type Command, once } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import type { Person } from '../../town/people';
import { message, type Request, requestsOf, takesMessages } from '../member/support';
import { adminArea } from './adminArea';

/**
 * Caps the conversations sent, after filtering and sorting. The stats still count what lies beyond
 * it, and truncated tells that something was cut.
 */
const mostListed = 100;

type OfConversation = { requestKey: string; conversationId: string };

/** What the staff know of a request, and its member doesn't. */
type File = { priority: string; readUpTo: number; notes: SupportDeskMessage[] };
type Case = { request: Request; person: Person; file: File };

/** Where the administrators answer what members ask the service's staff. */
export const supportDesk = adminArea('admin-support', 'SUPPORT_FORBIDDEN', {
  list,
  thread: ({ body, circuit }: Command<OfConversation>) => {
    const { request, file } = caseOf(body, circuit);
    // The spread makes a new array, so sorting mixes the notes in without putting them among the
    // request's own items. The times are compared as text, so both lists must write them in the
    // same sortable form.
    const messages = [...request.items, ...file.notes].sort((one, other) =>
      one.createdAt.localeCompare(other.createdAt),
    );
    return { messages };
  },
  markRead: command(({ request, file }) => {
    // A count, not an index: with 5 items it becomes 5, and slice(5) leaves nothing unread.
    file.readUpTo = request.items.length;
  }),
  reply: command<{ content: string }>(({ request, file }, { body, person, circuit }) => {
    need(takesMessages(request), 'SUPPORT_CLOSED');
    // A reply is signed with the first name, up to the first space; a note keeps the full name.
    const name = `${person.name.split(' ')[0]}, assistenza`;
    request.items.push(message('support', name, contentOf(body), circuit.now()));
    request.status = 'waiting_customer';
    // Set after the push, so the mark also covers the reply itself.
    file.readUpTo = request.items.length;
  }),
  note: command<{ content: string }>(({ file }, { body, person, circuit }) => {
    // Kept in the file and not in the items, so a note changes neither the unread count, the last
    // message nor the status.
    file.notes.push({ ...message('support', person.name, contentOf(body), circuit.now()), internal: true });
  }),
  setStatus: command<{ status: Request['status'] }>(({ request }, { body }) => {
    need(Object.hasOwn(deskStatuses, body.status), 'INVALID_SUPPORT');
    // Once the member has rated the request, closed is the one status still accepted.
    need(request.rating === null || body.status === 'closed', 'SUPPORT_RATED_LOCKED');
    request.status = body.status;
  }),
  setPriority: command<{ priority: string }>(({ file }, { body }) => {
    need(Object.hasOwn(deskPriorities, body.priority), 'INVALID_SUPPORT');
    file.priority = body.priority;
  }),
  closeAll: once(({ body, circuit }: Command<{ requestKey: string; customerUserId: string }>) => {
    const theirs = casesOf(circuit).filter(({ person }) => person.userId === body.customerUserId);
    // Requests that take no more messages keep the status they have.
    for (const { request } of theirs) if (takesMessages(request)) request.status = 'closed';
    return {};
  }),
});

/** Does something about one conversation, once for each key. */
function command<Body>(perform: (found: Case, command: Command<Body & OfConversation>) => void) {
  return once((given: Command<Body & OfConversation>) => {
    perform(caseOf(given.body, given.circuit), given);
    return {};
  });
}

function contentOf({ content }: { content: string }): string {
  // The length is measured before trimming, so surrounding spaces count towards the 4,000.
  need(typeof content === 'string' && content.trim() && content.length <= 4_000, 'INVALID_SUPPORT');
  return content.trim();
}

function casesOf(circuit: Circuit): Case[] {
  const files = circuit.state('support files', () => new Map<string, File>());
  return circuit.people.flatMap((person) =>
    requestsOf(person, circuit).map((request) => {
      // The first sight of a request fixes its mark just after the last message not from the
      // customer. For customer, support, customer that is index 1 + 1 = 2, leaving one unread;
      // with no answer it is -1 + 1 = 0, and everything is unread.
      const file = files.get(request.id) ?? {
        priority: 'normal',
        readUpTo: answeredUpTo(request),
        notes: [],
      };
      files.set(request.id, file);
      return { request, person, file };
    }),
  );
}

/** Whoever answered has read what came before. */
const answeredUpTo = ({ items }: Request) =>
  items.findLastIndex(({ senderType }) => senderType !== 'customer') + 1;

function caseOf({ conversationId }: OfConversation, circuit: Circuit): Case {
  const found = casesOf(circuit).find(({ request }) => request.id === conversationId);
  need(found, 'SUPPORT_NOT_FOUND');
  return found;
}

function list({ body, circuit }: Command<{ status: string; priority: string; query: string }>) {
  const all = casesOf(circuit).map(shown);
  // An empty query matches whatever has a name, since every text includes the empty one.
  const words = body.query.toLowerCase();
  const found = all
    .filter(({ status }) => body.status === 'all' || status === body.status)
    .filter(({ priority }) => body.priority === 'all' || priority === body.priority)
    .filter(({ customerName, customerEmail, subject }) =>
      [customerName, customerEmail, subject].some((text) => text?.toLowerCase().includes(words)),
    )
    .sort((one, other) => (other.lastAt ?? '').localeCompare(one.lastAt ?? ''));
  // Counts over all conversations, so the filters don't change the figures.
  const count = (code: string) => all.filter(({ status }) => status === code).length;
  return {
    conversations: found.slice(0, mostListed),
    stats: {
      open: count('open'),
      inProgress: count('in_progress'),
      unread: all.reduce((total, { unread }) => total + unread, 0),
    },
    truncated: found.length > mostListed,
  };
}

function shown({ request, person, file }: Case): SupportDeskConversation {
  const { id, subject, status, items } = request;
  const last = items.at(-1);
  return {
    id,
    subject,
    customerName: person.name,
    customerEmail: person.email,
    customerUserId: person.userId,
    status,
    priority: file.priority,
    unread: items.slice(file.readUpTo).filter(({ senderType }) => senderType === 'customer').length,
    lastMessage: last?.content ?? '',
    lastAt: last?.createdAt ?? request.createdAt,
  };
}
