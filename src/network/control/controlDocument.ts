import { controlFields } from './controlFields';
import type { ControlAnswer, ControlChain, ControlData, ControlPerson } from './controlRecords';

/** What the audit is asked for, as the parameters of its address. */
export type NetworkControlQuery = Record<string, string>;

type ControlLink = { title: string; params: NetworkControlQuery };
export type ControlBlock = { title: string; lines: string[]; links: ControlLink[] };
export type ControlDocument = {
  title: string;
  blocks: ControlBlock[];
  /** The next page. */
  next: NetworkControlQuery | null;
};

type Facts = Record<string, unknown>;

const titles: Record<ControlData['kind'], string> = {
  directory: 'Controllo rete',
  member: 'Persona e commissioni',
  settlement: 'Ordine e commissioni',
  decay: 'Scadenze e sottrazioni',
};

/** An answer of the audit, laid out to be read. */
export function controlDocument(data: ControlData, query: NetworkControlQuery): ControlDocument {
  const { snapshotAt } = data as Facts;
  const snapshot = typeof snapshotAt === 'string' ? [block('Snapshot della lettura', [snapshotAt])] : [];
  return { title: titles[data.kind], blocks: [...snapshot, ...blocksOf(data)], next: nextPage(data, query) };
}

function blocksOf(data: ControlData): ControlBlock[] {
  switch (data.kind) {
    case 'directory':
      return directory(data);
    case 'member':
      return member(data);
    case 'settlement':
      return settlement(data);
    case 'decay':
      return expiries(data);
  }
}

function nextPage(data: ControlData, query: NetworkControlQuery): NetworkControlQuery | null {
  if (data.kind === 'settlement') return null;
  if (data.kind === 'decay') {
    const { nextCursor } = data.data;
    return nextCursor && { ...query, beforeId: nextCursor.id, kind: nextCursor.kind };
  }
  const cursor = data.kind === 'member' ? data.commissions.nextCursor : data.nextCursor;
  return cursor ? { ...query, beforeId: cursor } : null;
}

function directory({ items }: ControlAnswer<'directory'>): ControlBlock[] {
  const people = items.map((person) =>
    block(person.name, fields('person', person), [personLink('Apri persona', person.id)]),
  );
  return [
    block('Controllo amministrativo', ['Lettura dei fatti registrati. Nessuna operazione sui punti.']),
    ...(people.length > 0 ? people : [block('Persone', ['Nessun risultato.'])]),
  ];
}

function member(data: ControlAnswer<'member'>): ControlBlock[] {
  const { person, activity, issues, commissions, unmatchedCommissions, walletId } = data;
  return [
    block(person.name, fields('person', person), [
      personLink('Apri genitore fisico', person.parentId),
      personLink('Apri sponsor personale', person.sponsorId),
    ]),
    registration(data.enrollment),
    block('Attività attuale', fields('activity', activity)),
    chain('Catena fisica attuale', data.physical),
    chain('Catena sponsor attuale', data.sponsors),
    block(
      'Riscontro registrazione',
      issues.length > 0 ? issues.map(shown) : ['Nessuna differenza rilevata nei fatti disponibili.'],
    ),
    ...(commissions.items.length > 0
      ? commissions.items.map(assignment)
      : [block('Commissioni', ['Nessuna assegnazione registrata per questo membro.'])]),
    block('Commissioni senza assegnazione collegata', [
      line('Totale', unmatchedCommissions.total),
      'Finestra: fino a 25 movimenti recenti. Lo storico senza ricevuta non prova una nuova assegnazione.',
    ]),
    ...unmatchedCommissions.items.map((movement) =>
      block('Movimento da riconciliare', fields('unmatched', movement), [
        link('Verifica ordine', 'settlement', 'orderId', movement.order_id),
      ]),
    ),
    ...(walletId
      ? [
          block(
            'Scadenze del conto',
            ['Progressi nominali e sottrazioni effettive restano distinti.'],
            [link('Apri registro scadenze', 'decay', 'walletId', walletId)],
          ),
        ]
      : []),
  ];
}

function registration(enrollment: Facts | null): ControlBlock {
  const title = 'Posizione alla registrazione';
  if (!enrollment) {
    return block(title, [
      'Ricevuta storica non disponibile. I legami attuali non ricostruiscono quelli originali.',
    ]);
  }
  return block(title, fields('registration', enrollment), [
    personLink('Apri genitore assegnato', enrollment.parentId),
    personLink('Apri sponsor richiesto', enrollment.requestedSponsorId),
  ]);
}

function chain(title: string, { items, cycle, truncated }: ControlChain): ControlBlock {
  const end = truncated ? 'Finestra di 100 antenati raggiunta.' : 'Fine della catena.';
  const ancestors = items.map((person: ControlPerson & { level?: unknown }) => ({
    id: person.id,
    name: `${shown(person.level)}. ${person.name}`,
  }));
  return block(
    title,
    [cycle ? 'Anomalia: ciclo rilevato.' : end, ...ancestors.map(({ id, name }) => `${name} · ${id}`)],
    ancestors.map(({ id, name }) => personLink(name, id)),
  );
}

function assignment(facts: Facts): ControlBlock {
  return block(shareTitle(facts), fields('assignment', facts), [
    link('Verifica ordine e cinque livelli', 'settlement', 'orderId', facts.order_id),
    ...recipients(facts),
  ]);
}

const shareTitle = ({ level, points }: Facts) => `Livello ${shown(level)} · ${shown(points)} punti`;

const recipients = ({ physical_recipient_id, paid_recipient_id }: Facts) => [
  personLink('Apri destinatario fisico', physical_recipient_id),
  personLink('Apri destinatario pagato', paid_recipient_id),
];

function settlement({ check, allocations, ledger, ...data }: ControlAnswer<'settlement'>): ControlBlock[] {
  const order: Facts = data.order;
  return [
    block(
      'Verifica contabile ordine',
      [...fields('order', order), line('Esito', check.state), ...check.issues.map(shown)],
      [
        personLink('Apri cliente', order.customer_member_id),
        link('Registro scadenze stock PV', 'decay', 'merchantId', order.merchant_id),
      ],
    ),
    block('Ambito del controllo', [
      'Confronto indipendente di ricevuta, cinque livelli, ledger, fonti, audit e outbox. Non certifica eventi omessi, conferma del provider o consegna delle notifiche.',
    ]),
    ...allocations.map((share) => block(shareTitle(share), fields('allocation', share), recipients(share))),
    ...ledger.map((movement) => {
      const { direction, points, kind } = movement;
      const sign = direction === 'credit' ? '+' : '−';
      return block(`${sign}${shown(points)} · ${shown(kind)}`, fields('ledger', movement));
    }),
  ];
}

function expiries({ data }: ControlAnswer<'decay'>): ControlBlock[] {
  return [
    block('Registro scadenze', fields('register', data)),
    block('Policy registrate', [
      ...fields('policy', data.policies),
      'Il registro non avvia scadenze automatiche né modifica le policy.',
    ]),
    block('Ambito del riscontro', [
      'Verifica i collegamenti dei fatti presenti. Non ricostruisce eventi omessi o il residuo di ogni singola fonte.',
    ]),
    ...data.items.flatMap((receipt) => [
      block(`${receipt.kind} · sottratti ${receipt.debitedPoints} punti`, [
        ...fields('receipt', receipt),
        ...receipt.issues.map(shown),
      ]),
      ...receipt.sources.map((source) => block('Fonte', fields('source', source))),
      ...receipt.movements.map((movement) => block('Movimento di sottrazione', fields('movement', movement))),
    ]),
    ...(data.items.length === 0
      ? [block('Ricevute', ['Nessuna scadenza elaborata registrata per questo conto.'])]
      : []),
  ];
}

/** Links that lead nowhere are left out. */
function block(title: string, lines: string[], links: (ControlLink | null)[] = []): ControlBlock {
  return { title, lines, links: links.filter((found) => found !== null) };
}

function fields(table: keyof typeof controlFields, facts: Facts): string[] {
  return Object.entries(controlFields[table]).map(([name, label]) => line(label, facts[name]));
}

const line = (label: string, value: unknown) => `${label}: ${shown(value)}`;

function shown(value: unknown): string {
  if (value === null || value === undefined) return 'Non registrato';
  return typeof value === 'object' ? JSON.stringify(value) : String(value);
}

const personLink = (title: string, id: unknown) => link(title, 'member', 'memberId', id);

/** To what has this id, if there is one. */
function link(title: string, action: string, key: string, id: unknown): ControlLink | null {
  return typeof id === 'string' ? { title, params: { action, [key]: id } } : null;
}
