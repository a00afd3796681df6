import { happenings, resources } from '../areas';
import { people } from '../town/people';
import { stores } from '../town/stores';
import { type Call, type Circuit, type Reply, type Request, refuse, type SignedCall } from './call';
import { type Fault, spoil } from './faults';
import { Refusal } from './refusal';
import { bearer } from './tokens';
import { circuitOrigin, fetchFrom } from './wire';

/** A whole circuit in memory, as its stores and members left it; each one is a world of its own. */
export function createCircuit(options: { now?: () => number } = {}): Circuit {
  const states = new Map<string, unknown>();
  const faults: Fault[] = [];

  const circuit: Circuit = {
    people: structuredClone(people),
    stores: structuredClone(stores),
    requests: [],
    now: options.now ?? Date.now,
    state<T>(key: string, make: () => T): T {
      if (!states.has(key)) states.set(key, make());
      return states.get(key) as T;
    },
    has: (key) => states.has(key),
    person(name) {
      const found = circuit.people.find((person) => person.name === name);
      if (!found) throw new Error(`Nobody here is called ${name}.`);
      return found;
    },
    fail: (fault) => void faults.push(fault),
    async answer(call) {
      const stranger = turnAway(call);
      for (const resource of resources) {
        if (!resource.paths.some((path) => fits(path, call.path))) continue;
        if (!resource.open && stranger) return stranger;
        if (!resource.open) for (const happen of happenings) happen(circuit);
        const reply = await resource.answer(call as SignedCall, circuit);
        if (reply) return reply;
      }
      if (stranger) return stranger;
      console.error(`Nobody in dev/circuit/areas.ts answers ${call.method} ${call.path}.`);
      return refuse(404, 'NOT_FOUND');
    },
    async receive(request) {
      remember(request, circuit.requests);
      const call = readCall(request, circuit);
      const fault = takeFault(faults, call);
      const answer = () => circuit.answer(call).catch(failure);
      return fault ? spoil(fault, answer) : answer();
    },
    fetch: (input, init) => fetchFrom(circuit, input, init),
  };
  return circuit;
}

/** A refusal, or what is wrong with the circuit itself: whoever works on it must see that, and can go on. */
function failure(error: Error): Reply {
  if (error instanceof Refusal) return refuse(error.status, error.message);
  console.error(error);
  return { status: 500, body: { error: String(error) } };
}

/** The page that shows the requests asks for them all the time: those are of no interest. */
function remember(request: Request, requests: Request[]) {
  if (request.address === '/circuit/requests') return;
  requests.push(request);
  if (requests.length > 1000) requests.shift();
}

function fits(pattern: string, path: string): boolean {
  return pattern.endsWith('*') ? path.startsWith(pattern.slice(0, -1)) : path === pattern;
}

function turnAway({ person }: Call): Reply | null {
  if (!person) return refuse(401, 'UNAUTHENTICATED');
  return person.linked ? null : refuse(403, 'IDENTITY_NOT_LINKED');
}

function readCall({ method, address, headers, text }: Request, circuit: Circuit): Call {
  const { pathname, searchParams } = new URL(address, circuitOrigin);
  const subject = bearer(headers.authorization, circuit.now());
  const person = circuit.people.find((candidate) => candidate.subject === subject) ?? null;
  return { method, path: pathname, query: searchParams, headers, body: readBody(text), person };
}

function readBody(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

function takeFault(faults: Fault[], call: Call): Fault | undefined {
  const isOfApi = call.path.startsWith('/api/');
  const index = faults.findIndex(
    ({ path, action }) =>
      (path ? call.path.endsWith(path) : isOfApi) && (!action || call.body?.action === action),
  );
  return index < 0 ? undefined : faults.splice(index, 1)[0];
}
