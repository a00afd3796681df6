import { ApiError } from '#/core/requests/apiError';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { type ControlDocument, controlDocument } from './controlDocument';
import { type ControlData, validControlData } from './controlRecords';
import { inWords } from './inWords';
import { readNetworkControlDocument } from './readControl';

const id = (number: number) => `${10_000_000 + number}-0000-4000-8000-000000000000`;
const snapshotAt = '2027-01-01T12:00:00Z';
const person = {
  id: id(1),
  name: 'Anna',
  status: 'active',
  disabled: false,
  parentId: null,
  sponsorId: id(2),
  slot: null,
};
const chain = { items: [{ ...person, level: 1 }], cycle: true, truncated: true };
const member = {
  kind: 'member',
  snapshotAt,
  person,
  walletId: null,
  enrollment: null,
  activity: { exempt: true, overrideUntil: { by: 'x' } },
  issues: [],
  commissions: { items: [{ level: 1, points: '50', order_id: id(3) }], nextCursor: id(9) },
  unmatchedCommissions: { total: '0', items: [] },
  physical: chain,
  sponsors: { ...chain, items: Array(101).fill(person) },
};
const directory = { kind: 'directory', snapshotAt, items: [person], nextCursor: id(9) };
const settlement = {
  kind: 'settlement',
  snapshotAt,
  order: { id: id(3) },
  allocations: [],
  ledger: [{ direction: 'debit', points: 150, kind: 'commission' }],
  check: { state: 'consistent', issues: [] },
};
const decay = {
  kind: 'decay',
  data: {
    account: {},
    policies: {},
    balance: '5',
    unmatchedDebitCount: '0',
    ledgerBalance: '5',
    balanceVariance: '0',
    items: [],
    nextCursor: { id: id(9), kind: 'stock' },
  },
};
const whole = { ...member, sponsors: chain };

test('an answer is taken whole or not at all', () => {
  for (const body of [directory, whole, settlement, decay]) expect(validControlData(body)).toBe(true);
  const { slot: _, ...placeless } = person;
  const { walletId: __, ...walletless } = whole;
  const broken = [
    member,
    walletless,
    { ...directory, snapshotAt: undefined },
    { ...directory, items: [placeless] },
    { ...directory, items: Array(26).fill(person) },
    { ...settlement, check: { state: 'partial', issues: [] } },
    { ...settlement, kind: 'graph' },
    null,
  ];
  for (const body of broken) expect(validControlData(body)).toBe(false);
});

const lay = (data: unknown, query = {}): ControlDocument => controlDocument(data as ControlData, query);
const block = (document: ControlDocument, title: string) =>
  document.blocks.find((found) => found.title === title);

test('facts stand in words, and lead on to people and orders', () => {
  const document = lay(whole, { action: 'member', memberId: id(1) });
  expect(document.next).toEqual({ action: 'member', memberId: id(1), beforeId: id(9) });
  expect(block(document, 'Anna')).toMatchObject({
    lines: expect.arrayContaining(['Posizione: Non registrato', `Sponsor personale attuale: ${id(2)}`]),
    links: [{ title: 'Apri sponsor personale', params: { action: 'member', memberId: id(2) } }],
  });
  expect(block(document, 'Attività attuale')?.lines).toEqual([
    'Ultimo acquisto: Non registrato',
    'Deroga fino al: {"by":"x"}',
    'Esenzione: true',
  ]);
  expect(block(document, 'Catena fisica attuale')).toEqual({
    title: 'Catena fisica attuale',
    lines: ['Anomalia: ciclo rilevato.', `1. Anna · ${id(1)}`],
    links: [{ title: '1. Anna', params: { action: 'member', memberId: id(1) } }],
  });
  expect(block(document, 'Livello 1 · 50 punti')?.links).toEqual([
    { title: 'Verifica ordine e cinque livelli', params: { action: 'settlement', orderId: id(3) } },
  ]);
  expect(block(lay(settlement), '−150 · commission')).toBeTruthy();
});

test('the next page asks the same again, from another place', () => {
  const query = { action: 'directory', beforeId: id(5), query: 'an' };
  expect(Object.entries(lay(directory, query).next ?? {})).toEqual(
    Object.entries({ action: 'directory', beforeId: id(9), query: 'an' }),
  );
  expect(lay(decay, { action: 'decay' }).next).toEqual({ action: 'decay', beforeId: id(9), kind: 'stock' });
  expect(lay({ ...directory, nextCursor: null }).next).toBeNull();
});

test('another language has the words, and leaves the facts', () => {
  const french = new Map([
    ['Posizione', 'Position'],
    ['{first}: {second}', '{first} : {second}'],
  ]);
  const t = (text: string) => french.get(text) ?? text;
  expect(inWords('Posizione: 3', t)).toBe('Position : 3');
  expect(inWords('2027-01-01T12:00:00Z', t)).toBe('2027-01-01T12:00:00Z');
});

test('administrators alone read it, page by page', async () => {
  const circuit = createCircuit();
  const read = (name: string, query: Record<string, string>) => {
    const { origin, getToken } = signedIn(circuit, name);
    return readNetworkControlDocument(origin, query, getToken, new AbortController().signal);
  };
  const refused = await read('Giulia Ferrari', { action: 'directory' }).catch((failure) => failure);
  expect(refused).toEqual(new ApiError(403));
  const administrator = circuit.people.find(({ roles }) =>
    roles.some(({ kind }) => kind === 'administrator'),
  );
  const first = await read(administrator?.name ?? '', { action: 'directory' });
  expect(first.blocks).toHaveLength(27);
  expect(first.next).toMatchObject({ action: 'directory' });
});
