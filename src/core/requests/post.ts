import { type Answer, exchange, type GetToken, type HttpClient, within } from './exchange';
import { apiOrigin } from './origin';

/** Why a request has no answer. After "RESULT_UNKNOWN" it may have arrived all the same. */
export type Unanswered = 'INVALID_ORIGIN' | 'UNAUTHENTICATED' | 'RESULT_UNKNOWN';

export type ServiceRequest = {
  origin: string;
  /** From the origin on: "/api/mobile/v1/…". */
  path: string;
  getToken: GetToken;
  /** For whom it acts, where one person can be several. */
  actorId?: string;
  headers?: Record<string, string>;
  body?: unknown;
  /** How long all of it may take, the token included. */
  ms?: number;
  /** The caller's own cancellation. */
  signal?: AbortSignal;
  request?: HttpClient;
  /** The area's own error for a request without an answer. */
  unanswered?: (why: Unanswered) => Error;
};

const plainly = (why: Unanswered) => new Error(why);

/** Asks the circuit's service as the signed-in person, and gives its answer as it came. */
export function answerTo(asked: ServiceRequest): Promise<Answer> {
  const { origin, path, getToken, actorId, body, ms, signal, request, unanswered = plainly } = asked;
  const headers = { ...(actorId && { 'X-Zefo-Actor': actorId }), ...asked.headers };
  const limit = { ms, signal, failure: () => unanswered('RESULT_UNKNOWN') };
  return within(limit, async (cancelled) => {
    if (apiOrigin(origin) !== origin) throw unanswered('INVALID_ORIGIN');
    const token = await getToken();
    if (cancelled.aborted) throw limit.failure();
    if (!token) throw unanswered('UNAUTHENTICATED');
    return exchange({ url: `${origin}${path}`, token, headers, body, signal: cancelled, request });
  });
}

export type Reply = Pick<Answer, 'ok' | 'status'> & { reply: unknown };

/** Sends a command and reads the answer. One that is no JSON fails as such, whatever its status. */
export async function post(command: ServiceRequest & { body: object }): Promise<Reply> {
  const { ok, status, text } = await answerTo(command);
  return { ok, status, reply: JSON.parse(text) };
}
