import { createCircuit } from './circuit';
import type { Fault } from './faults';
import { accessToken } from './tokens';

const inbox = 'https://circuit.zefo.test/api/mobile/v1/notifications';

function ask(circuit: ReturnType<typeof createCircuit>, name: string, redirect?: RequestRedirect) {
  const headers = { Authorization: `Bearer ${accessToken(circuit.person(name))}` };
  return circuit.fetch(inbox, { method: 'POST', headers, redirect, body: '{"action":"context"}' });
}

test('people and stores have ids of their own, as the app accepts them', () => {
  const { people, stores } = createCircuit();
  const ids = [
    ...people.flatMap(({ userId, memberId }) => [userId, memberId]),
    ...stores.map(({ id }) => id),
  ];
  const given = ids.filter((id) => id !== null);
  expect(new Set(given).size).toBe(given.length);
  for (const id of given)
    expect(id).toMatch(/^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/);
});

test('only a linked person gets in, and a token ends', async () => {
  let now = Date.now();
  const circuit = createCircuit({ now: () => now });
  expect((await ask(circuit, 'Giulia Ferrari')).status).toBe(200);
  expect(await (await ask(circuit, 'Davide Conti')).json()).toMatchObject({ error: 'IDENTITY_NOT_LINKED' });
  now += 3_600_000;
  expect((await ask(circuit, 'Giulia Ferrari')).status).toBe(401);
});

test('a fault hits one request', async () => {
  const circuit = createCircuit();
  const broken = async (fault: Fault) => {
    circuit.fail(fault);
    const outcome = await ask(circuit, 'Giulia Ferrari', 'error').then(
      async (reply) => `${reply.status} ${(await reply.text()).slice(0, 9)}`,
      (error: Error) => error.name,
    );
    expect((await ask(circuit, 'Giulia Ferrari')).status).toBe(200);
    return outcome;
  };
  expect(await broken({ kind: 'lost' })).toBe('TypeError');
  expect(await broken({ kind: 'redirected' })).toBe('TypeError');
  expect(await broken({ kind: 'malformed' })).toBe('200 <!doctype');
  expect(await broken({ kind: 'refused', status: 503, code: 'X', action: 'context' })).toBe('503 {"error":');
});
