import { cashUuid } from './commands';
import { exchange, type GetToken, refusalCode, within } from './exchange';
import { apiOrigin } from './origin';

export type ShopRequestBody = { action: string; [field: string]: unknown };

/** The shop service answered and refused. Every other failure leaves the outcome of a write open. */
export class ShopRequestError extends Error {
  override name = 'ShopRequestError';
  requestId?: string;

  constructor(code: string, requestId?: unknown) {
    super(code);
    if (cashUuid(requestId)) this.requestId = requestId;
  }
}

/** Sends one action to the shop service. Gives the reply unchecked: each caller checks its own. */
export async function shopRequest(
  origin: string,
  getToken: GetToken,
  body: ShopRequestBody,
  actorId?: string,
  signal?: AbortSignal,
  timeoutMs = 15_000,
): Promise<unknown> {
  if (apiOrigin(origin) !== origin) throw new Error('INVALID_ORIGIN');
  const limit = { ms: timeoutMs, failure: () => new Error('RESULT_UNKNOWN') };
  return within(limit, async (timeUp) => {
    const token = await getToken();
    // Before sending a cancellation is certain; later it ends as the transport says.
    if (timeUp.aborted || signal?.aborted) throw limit.failure();
    const answer = await exchange({
      url: `${origin}/api/mobile/v1/shop`,
      token,
      headers: actorId ? { 'X-Zefo-Actor': actorId } : undefined,
      body,
      signal: signal ? AbortSignal.any([timeUp, signal]) : timeUp,
    });
    const reply: unknown = JSON.parse(answer.text);
    if (answer.ok) return reply;
    const requestId = (reply as { requestId?: unknown } | null)?.requestId;
    throw new ShopRequestError(refusalCode(reply, 'SERVICE_UNAVAILABLE'), requestId);
  });
}
