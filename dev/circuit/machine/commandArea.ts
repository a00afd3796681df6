import type { Person } from '../town/people';
import type { Circuit, Resource, SignedCall } from './call';
import { need } from './refusal';

/** What an action gets: somebody who is signed in, linked and acting for themselves, and what they sent. */
// biome-ignore lint/suspicious/noExplicitAny: each action reads what its own client sends
export type Command<Body = any> = { person: Person; body: Body; circuit: Circuit };

// biome-ignore lint/suspicious/noExplicitAny: as above
type Action = (command: Command<any>) => unknown;

/**
 * An address to which the app posts commands, `{ action, … }`. An action's result is the reply's body; `need`
 * refuses. From "context" the app learns for whom it acts: whatever else it asks must name that actor, except
 * for what `beforeContext` lists.
 */
export function commandArea(
  name: string,
  actions: Record<string, Action>,
  { beforeContext = [] }: { beforeContext?: string[] } = {},
): Resource {
  return {
    paths: [`/api/mobile/v1/${name}`],
    answer(call, circuit) {
      const { person, body } = call;
      const action = Object.hasOwn(actions, body?.action) && actions[body.action];
      need(action, 'NOT_FOUND');
      const isNamed = body.action === 'context' || namesActor(call, beforeContext.includes(body.action));
      need(isNamed, 'ACTOR_MISMATCH');
      return { body: action({ person, body, circuit }) };
    },
  };
}

/** An address that takes one kind of command, from members about themselves. */
export function memberCommand<Body extends { requestKey: string }>(
  name: string,
  perform: (command: Command<Body>) => unknown,
): Resource {
  const performOnce = once(perform);
  return {
    paths: [`/api/mobile/v1/${name}`],
    answer({ person, body }, circuit) {
      need(person.memberId, 'NETWORK_PROFILE_REQUIRED');
      return { body: performOnce({ person, body, circuit }) };
    },
  };
}

/** The app names its actor by the account or by the member. */
function namesActor({ headers, person }: SignedCall, mayBeUnnamed: boolean): boolean {
  const { 'x-zefo-actor': account, 'x-zefo-member': member } = headers;
  if (account === undefined && member === undefined) return mayBeUnnamed;
  return (account ?? person.userId) === person.userId && (member ?? person.memberId) === person.memberId;
}

/**
 * Does a command once by its `requestKey`: sent again it brings the same outcome, and with other data it is
 * refused.
 */
export function once<Body extends { requestKey: string }, Outcome>(
  perform: (command: Command<Body>) => Outcome,
  conflict = 'IDEMPOTENCY_CONFLICT',
) {
  return (command: Command<Body>): Outcome => {
    const { person, body, circuit } = command;
    need(body.requestKey, 'INVALID_REQUEST_KEY');
    const done = circuit.state('commands done', () => new Map<string, { data: string; outcome: unknown }>());
    const key = `${person.userId} ${body.requestKey}`;
    const data = JSON.stringify(body);
    const before = done.get(key);
    if (before) {
      need(before.data === data, conflict);
      return before.outcome as Outcome;
    }
    const outcome = perform(command);
    done.set(key, { data, outcome });
    spendKey(circuit, body.requestKey);
    return outcome;
  };
}

/** The key of the next command about something: the same at every read, until a command was done with it. */
export function nextKey(circuit: Circuit, about: string): string {
  const keys = keysOf(circuit);
  const key = keys.get(about) ?? crypto.randomUUID();
  keys.set(about, key);
  return key;
}

export function spendKey(circuit: Circuit, spent: string): void {
  const keys = keysOf(circuit);
  for (const [about, key] of keys) if (key === spent) keys.delete(about);
}

function keysOf(circuit: Circuit): Map<string, string> {
  return circuit.state('next keys', () => new Map());
}
