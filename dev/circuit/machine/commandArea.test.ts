import type { Circuit, Reply } from './call';
import { createCircuit } from './circuit';
import { commandArea, nextKey, once } from './commandArea';
import { accessToken } from './tokens';

jest.mock('../areas', () => ({ resources: [], happenings: [] }));

let booked: string[] = [];

const area = commandArea('bench', {
  context: ({ circuit }) => ({ requestKey: nextKey(circuit, 'bench') }),
  book: once(({ body }) => {
    booked.push(body.name);
    return { place: booked.length };
  }),
  break: () => (undefined as unknown as string).length,
});

function caller(circuit: Circuit, name = 'Giulia Ferrari') {
  const person = circuit.person(name);
  const post = async (body: unknown, headers: object = { 'x-zefo-actor': person.userId }) => {
    const authorization = `Bearer ${accessToken(person, circuit.now())}`;
    const request = { method: 'POST', address: '/api/mobile/v1/bench', text: JSON.stringify(body) };
    const reply = (await circuit.receive({ ...request, headers: { authorization, ...headers } })) as Reply;
    return [reply.status ?? 200, (reply.body as { error?: string }).error ?? reply.body];
  };
  return { person, post };
}

beforeEach(() => {
  booked = [];
  jest.requireMock('../areas').resources = [area];
});

test('only people who act for themselves get in, with an action that exists', async () => {
  const circuit = createCircuit();
  const { person, post } = caller(circuit);
  const stranger = { 'x-zefo-actor': circuit.person('Marco Esposito').userId };
  expect((await post({ action: 'context' }, {}))[0]).toBe(200);
  expect(await post({ action: 'book', requestKey: 'a' }, {})).toEqual([403, 'ACTOR_MISMATCH']);
  expect(await post({ action: 'book', requestKey: 'a' }, stranger)).toEqual([403, 'ACTOR_MISMATCH']);
  expect((await post({ action: 'book', requestKey: 'a' }, { 'x-zefo-member': person.memberId }))[0]).toBe(
    200,
  );
  for (const body of [null, 'text', {}, { action: 'constructor' }, { action: 'other' }])
    expect(await post(body)).toEqual([404, 'NOT_FOUND']);
  expect(await caller(circuit, 'Davide Conti').post({ action: 'context' })).toEqual([
    403,
    'IDENTITY_NOT_LINKED',
  ]);
});

test('a command is done once by its key, which then makes way for the next', async () => {
  const { post } = caller(createCircuit());
  const [, { requestKey }] = (await post({ action: 'context' })) as [number, { requestKey: string }];
  const command = { action: 'book', requestKey, name: 'one' };
  expect(await post(command)).toEqual([200, { place: 1 }]);
  expect(await post(command)).toEqual([200, { place: 1 }]);
  expect(await post({ ...command, name: 'two' })).toEqual([409, 'IDEMPOTENCY_CONFLICT']);
  expect(booked).toEqual(['one']);
  expect((await post({ action: 'context' }))[1]).not.toEqual({ requestKey });
});

test('a fault in an area is printed and answered, and the circuit goes on', async () => {
  const { post } = caller(createCircuit());
  const printed = jest.spyOn(console, 'error').mockImplementation();
  expect(await post({ action: 'break' })).toEqual([500, expect.stringMatching(/^TypeError/)]);
  expect(printed).toHaveBeenCalledTimes(1);
  expect((await post({ action: 'context' }))[0]).toBe(200);
});
