import type { Person } from '../town/people';
import type { Store } from '../town/stores';
import type { Fault } from './faults';

export type Call = {
  method: string;
  path: string;
  query: URLSearchParams;
  headers: Record<string, string>;
  // biome-ignore lint/suspicious/noExplicitAny: a resource reads what its own client sends
  body: any;
  /** Whoever the token belongs to. */
  person: Person | null;
};

export type Reply = {
  status?: number;
  body?: unknown;
  bytes?: Uint8Array;
  type?: string;
  headers?: Record<string, string>;
};

/** From somebody whose sign-in belongs to an account. */
export type SignedCall = Call & { person: Person };

type Answering<C> = {
  /** Whole paths; one that ends in "*" stands for all that begin so. */
  paths: string[];
  /** Null leaves the call to the next resource of the same path. */
  answer(call: C, circuit: Circuit): Reply | null | Promise<Reply | null>;
};

export type Resource =
  | (Answering<SignedCall> & { open?: false })
  /** Answers without a token too, and for a sign-in that has no account yet. */
  | (Answering<Call> & { open: true });

/** A request as it came over the wire; its address begins at the path. */
export type Request = { method: string; address: string; headers: Record<string, string>; text: string };

export type Circuit = {
  people: Person[];
  stores: Store[];
  /** The last thousand that arrived, oldest first. */
  requests: Request[];
  now(): number;
  /** What a resource keeps between calls: made at the first call, then always the same. */
  state<T>(key: string, make: () => T): T;
  /** Whether that was ever asked for. */
  has(key: string): boolean;
  person(name: string): Person;
  /** Makes the next fitting request go wrong. */
  fail(fault: Fault): void;
  answer(call: Call): Promise<Reply>;
  /** Answers a request; null when the answer gets lost on the way. */
  receive(request: Request): Promise<Reply | null>;
  /** Stands behind the global `fetch` in unit tests. */
  fetch: typeof fetch;
};

export function refuse(status: number, code: string): Reply {
  return { status, body: { error: code, requestId: crypto.randomUUID() } };
}
