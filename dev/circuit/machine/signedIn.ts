import type { Circuit } from './call';
import { accessToken } from './tokens';
import { circuitOrigin } from './wire';

/** What a client needs to act as one of the seeded people, with this circuit behind the global `fetch`. */
export function signedIn(circuit: Circuit, name: string) {
  const person = circuit.person(name);
  globalThis.fetch = circuit.fetch;
  return {
    origin: circuitOrigin,
    actorId: person.userId,
    getToken: Object.assign(async () => accessToken(person, circuit.now()), { subject: person.subject }),
  };
}
