import {
  type SupportChatList,
  type SupportCommand,
  type SupportConversation,
  type SupportThread,
  type SupportThreadItem,
  supportCommand,
} from '#/account/support/support';
import type { Circuit } from '../../machine/call';
import { type Command, memberCommand } from '../../machine/commandArea';
import { need, needSound } from '../../machine/refusal';
import { viewArea } from '../../machine/viewArea';
import type { Person } from '../../town/people';

export type Request = Pick<
  SupportConversation,
  'id' | 'kind' | 'subject' | 'merchantName' | 'status' | 'rating'
> & {
  createdAt: string;
  items: SupportThreadItem[];
  readUpTo: number;
  /** Waits for an administrator: nobody else answers it. */
  isForDesk?: boolean;
};

const mostOpen = 10;
const minute = 60_000;
/** How long the staff take to answer. */
const thinking = 4000;

/** What the members ask the service's staff, who do answer. */
export const supportViews = viewArea('me', {
  supportChat: ({ person, circuit }): SupportChatList => {
    const isReady = person.memberId !== null;
    return {
      accountId: person.userId,
      state: isReady ? 'ready' : 'not_provisioned',
      items: isReady ? requestsOf(person, circuit).map(summary) : [],
      merchants: isReady ? circuit.stores.map(({ id, name }) => ({ id, name })) : [],
    };
  },
  supportThread: ({ person, query, circuit }): SupportThread => {
    const request = requestOf(person, circuit, query.get('conversationId'));
    const { id, subject, status, rating, items } = request;
    return {
      conversationId: id,
      state: 'ready',
      subject,
      status,
      rating,
      canReply: takesMessages(request),
      items: items.slice(-200),
    };
  },
});

export const personalSupport = memberCommand('personal-support', change);

function change({ person, body, circuit }: Command<SupportCommand>) {
  const command = needSound(() => supportCommand(body), 'INVALID_SUPPORT');
  const { action } = command;
  if (command.action === 'create') return { action, conversationId: begin(command, person, circuit).id };

  const request = requestOf(person, circuit, command.conversationId);
  if (command.action === 'send') {
    need(takesMessages(request), 'SUPPORT_CLOSED');
    request.items.push(message('customer', person.name, command.content, circuit.now()));
    request.status = 'open';
  }
  if (command.action === 'close') {
    need(takesMessages(request), 'SUPPORT_CLOSED');
    request.status = 'closed';
  }
  if (command.action === 'rate') {
    need(request.status === 'resolved' && request.rating === null, 'SUPPORT_NOT_RATABLE');
    request.rating = command.rating;
  }
  request.readUpTo = request.items.length;
  return { action, conversationId: request.id };
}

function begin(
  command: Extract<SupportCommand, { action: 'create' }>,
  person: Person,
  circuit: Circuit,
): Request {
  const requests = requestsOf(person, circuit);
  need(requests.filter(takesMessages).length < mostOpen, 'SUPPORT_LIMIT');
  const store = command.type === 'pv_specific' && circuit.stores.find(({ id }) => id === command.merchantId);
  need(store !== undefined, 'INVALID_SUPPORT');
  const request: Request = {
    id: crypto.randomUUID(),
    kind: command.type,
    subject: command.subject,
    merchantName: store ? store.name : null,
    status: 'open',
    rating: null,
    createdAt: new Date(circuit.now()).toISOString(),
    items: [],
    readUpTo: 0,
  };
  requests.unshift(request);
  return request;
}

export const takesMessages = ({ status }: Pick<Request, 'status'>) =>
  status !== 'resolved' && status !== 'closed';

function summary({ items, readUpTo, isForDesk: _, ...request }: Request): SupportConversation {
  const last = items.at(-1);
  return {
    ...request,
    lastMessage: last?.content ?? null,
    lastMessageAt: last?.createdAt ?? null,
    lastMessageFrom: last ? (last.senderType === 'customer' ? 'customer' : 'support') : null,
    unreadCustomer: items.slice(readUpTo).filter(({ senderType }) => senderType !== 'customer').length,
  };
}

function requestOf(person: Person, circuit: Circuit, id: string | null): Request {
  const request = requestsOf(person, circuit).find((one) => one.id === id);
  need(request, 'SUPPORT_NOT_FOUND');
  return request;
}

export function requestsOf(person: Person, circuit: Circuit): Request[] {
  const requests = circuit.state(`support ${person.userId}`, () =>
    person.phone ? firstRequests(person, circuit.now()) : [],
  );
  for (const request of requests) answer(request, circuit.now());
  return requests;
}

const answers = [
  'Buongiorno, grazie per averci scritto. Stiamo verificando: può indicarci il giorno e l’importo?',
  'Grazie, abbiamo trovato il movimento e lo abbiamo corretto. Lo vedrà nel wallet entro un’ora.',
];

function answer(request: Request, now: number): void {
  const last = request.items.at(-1);
  if (last?.senderType !== 'customer' || !takesMessages(request) || request.isForDesk) return;
  const at = Date.parse(last.createdAt) + thinking;
  if (now < at) return;
  const given = request.items.filter(({ senderType }) => senderType === 'support').length;
  request.items.push(message('support', 'Elena, assistenza', answers[given] ?? answers[1] ?? '', at));
  request.status = given === 0 ? 'waiting_customer' : 'resolved';
}

export function message(
  senderType: SupportThreadItem['senderType'],
  senderName: string,
  content: string,
  at: number,
): SupportThreadItem {
  return { id: crypto.randomUUID(), senderType, senderName, content, createdAt: new Date(at).toISOString() };
}

/** What some of the circuit's people have just asked, and nobody has answered yet. */
const waiting: Record<string, [subject: string, question: string, minutes: number]> = {
  'Luca Moretti': [
    'Il trasferimento non arriva',
    'Buongiorno, ieri ho mandato 500 punti a Emma e non li vede ancora. Potete controllare?',
    35,
  ],
  'Emma Dubois': [
    'Changer mon adresse e-mail',
    'Bonjour, comment puis-je changer l’adresse e-mail de mon compte ?',
    190,
  ],
  'Sophie Lambert': [
    'Rapport du mois de décembre',
    'Bonjour, le relevé de décembre de la Trattoria indique un achat de points en double.',
    1300,
  ],
};

function firstRequests(person: Person, now: number): Request[] {
  const asked = waiting[person.name];
  if (!asked) return person.name === 'Giulia Ferrari' ? pastRequests(person, now) : [];
  const [subject, question, minutes] = asked;
  const at = now - minutes * minute;
  const items = [message('customer', person.name, question, at)];
  const told = { kind: 'general', subject, merchantName: null, status: 'open' } as const;
  return [request(at, { ...told, items, readUpTo: 1, isForDesk: true })];
}

function request(at: number, rest: Omit<Request, 'id' | 'createdAt' | 'rating'>): Request {
  return { id: crypto.randomUUID(), createdAt: new Date(at).toISOString(), rating: null, ...rest };
}

function pastRequests(person: Person, now: number): Request[] {
  const day = 1440 * minute;
  const yesterday = now - day;
  const lastWeek = now - 7 * day;
  return [
    request(yesterday, {
      kind: 'order',
      subject: 'Manca una bibita nell’ordine di ieri sera',
      merchantName: null,
      status: 'waiting_customer',
      items: [
        message('customer', person.name, 'Buonasera, nella consegna mancava una limonata.', yesterday),
        message(
          'support',
          'Elena, assistenza',
          'Ci dispiace! Preferisce il rimborso in punti o una bibita con il prossimo ordine?',
          yesterday + 12 * minute,
        ),
      ],
      readUpTo: 1,
    }),
    request(lastWeek, {
      kind: 'pv_specific',
      subject: 'Punti della cena non accreditati',
      merchantName: 'Pizzeria Vesuvio',
      status: 'resolved',
      items: [
        message('customer', person.name, 'Ho pagato 38,50 € ma non vedo i punti.', lastWeek),
        message(
          'support',
          'Tommaso, assistenza',
          'Il locale ha chiuso la cassa dopo mezzanotte: i punti sono stati accreditati stamattina.',
          lastWeek + 40 * minute,
        ),
        message('system', 'ZEFO', 'Richiesta risolta.', lastWeek + 41 * minute),
      ],
      readUpTo: 3,
    }),
  ];
}
