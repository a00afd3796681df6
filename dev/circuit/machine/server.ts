import type { IncomingMessage, ServerResponse } from 'node:http';
import { text } from 'node:stream/consumers';
import type { Circuit } from './call';
import { inLanguageOf } from './pageLanguage';
import { wireForm } from './wire';

export function belongsToCircuit(address = '/'): boolean {
  return /^\/(api|circuit|pictures)\//.test(address);
}

/** Answers one HTTP request out of the circuit. */
export async function serveCircuit(circuit: Circuit, incoming: IncomingMessage, outgoing: ServerResponse) {
  const headers = Object.fromEntries(
    Object.entries(incoming.headers).map(([name, value]) => [name, String(value)]),
  );
  const { method = 'GET', url = '/' } = incoming;
  const reply = await circuit.receive({ method, address: url, headers, text: await text(incoming) });
  if (!reply) return breakOff(outgoing);
  if (reply.type?.startsWith('text/html') && url.startsWith('/circuit/')) {
    reply.body = inLanguageOf(headers['accept-language'], String(reply.body));
  }
  const answer = wireForm(reply);
  outgoing.writeHead(answer.status, answer.headers).end(answer.content);
}

/** Ends a reply after its first byte: a connection that breaks before would make the browser ask again. */
function breakOff(outgoing: ServerResponse) {
  outgoing.writeHead(200, { 'content-length': 2 }).write('{', () => outgoing.destroy());
}
