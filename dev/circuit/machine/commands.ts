import { type Call, type Circuit, type Reply, refuse } from './call';

/** What the areas share that take commands from somebody who acts for a store or for themselves. */

/** Refuses whoever names another account than the one signed in. */
export function mistaken({ headers, person }: Call): Reply | null {
  const actor = headers['x-zefo-actor'];
  return actor && actor !== person?.userId ? refuse(403, 'ACTOR_MISMATCH') : null;
}

/** Does a command once: the same key brings the same reply again, and no other command. */
export function once({ path, person, body }: Call, circuit: Circuit, perform: () => Reply): Reply {
  const done = circuit.state('commands done', () => new Map<string, { command: string; reply: Reply }>());
  const key = `${path} ${person?.userId} ${body.requestKey}`;
  const command = JSON.stringify(body);
  const before = done.get(key);
  if (before) return before.command === command ? before.reply : refuse(409, 'IDEMPOTENCY_CONFLICT');

  const reply = perform();
  if (!reply.status) done.set(key, { command, reply });
  return reply;
}

/** The key of the next command about something: the same at every read, until it is used. */
export function nextKey(circuit: Circuit, about: string): string {
  const keys = circuit.state('next keys', () => new Map<string, string>());
  const key = keys.get(about) ?? crypto.randomUUID();
  keys.set(about, key);
  return key;
}

export function spendKey(circuit: Circuit, about: string): void {
  circuit.state('next keys', () => new Map<string, string>()).delete(about);
}
