/*
 * Plays a fetch call through the circuit in memory. A request's origin is checked, its parts go to
 * `circuit.receive`, and the wait ends early if the signal aborts. A redirect starts the same path
 * again; any other reply takes its final shape in `wireForm` and becomes a Response.
 */
import type { Circuit, Reply } from './call';

/** The origin that the preview's build is configured with; every request to it ends in the circuit. */
export const circuitOrigin = 'https://circuit.zefo.test';

export function wireForm({ status = 200, body, bytes, type = 'application/json', headers }: Reply) {
  // Bytes win over a body; a JSON reply without one becomes `{}`, so that it still parses.
  const content = bytes ?? (type === 'application/json' ? JSON.stringify(body ?? {}) : String(body));
  return { status, content, headers: { 'content-type': type, 'cache-control': 'no-store', ...headers } };
}

/** `fetch` against a circuit without a network, with the redirect and abort rules of the real one. */
export async function fetchFrom(
  circuit: Circuit,
  input: Parameters<typeof fetch>[0],
  init: RequestInit = {},
): Promise<Response> {
  const url = new URL(input instanceof URL || typeof input === 'string' ? input : input.url);
  if (url.origin !== circuitOrigin) throw new TypeError(`Nothing answers at ${url.origin}.`);
  const received = circuit.receive({
    method: init.method ?? 'GET',
    address: url.pathname + url.search,
    headers: Object.fromEntries([...new Headers(init.headers)]),
    text: typeof init.body === 'string' ? init.body : '',
  });
  const reply = await unlessAborted(received, init.signal);
  // No reply counts as a lost connection: it rejects, as fetch does, instead of resolving with an
  // error status.
  if (!reply) throw new TypeError('Network request failed');

  const target = reply.headers?.location;
  if (target && init.redirect === 'error') throw new TypeError('Network request failed');
  // A relative target resolves against the current address, and the origin is checked again.
  if (target && init.redirect !== 'manual') return fetchFrom(circuit, new URL(target, url), init);
  const { status, content, headers } = wireForm(reply);
  return new Response(content as BodyInit, { status, headers });
}

function unlessAborted<T>(work: Promise<T>, signal?: AbortSignal | null): Promise<T> {
  if (!signal) return work;
  return new Promise((resolve, reject) => {
    const abort = () => reject(new DOMException('Aborted', 'AbortError'));
    // An already aborted signal fires no further event.
    if (signal.aborted) abort();
    signal.addEventListener('abort', abort);
    work.then(resolve, reject);
  });
}
