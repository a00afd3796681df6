import { cashUuid } from './commands';
import type { GetToken, HttpClient } from './exchange';
import { post } from './post';
import { Refusal, refusalCode, supportId } from './refusal';

export type ShopRequestBody = { action: string; [field: string]: unknown };

/** The shop service answered, and didn't do what it was asked. */
export class ShopRequestError extends Refusal {
  override name = 'ShopRequestError';
  requestId?: string;

  constructor(code: string, requestId?: unknown, status?: number) {
    super(code, status);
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
  const { ok, status, reply } = await post({
    origin,
    path: '/api/mobile/v1/shop',
    async getToken() {
      const token = await getToken();
      // Before sending a cancellation is certain; later it ends as the transport says.
      if (signal?.aborted) throw new Error('RESULT_UNKNOWN');
      return token;
    },
    actorId,
    body,
    ms: timeoutMs,
    request: signal && cancelledBy(signal),
  });
  if (ok) return reply;
  throw new ShopRequestError(refusalCode(reply), supportId(reply), status);
}

function cancelledBy(signal: AbortSignal): HttpClient {
  return (url, init) =>
    fetch(url, { ...init, signal: init.signal ? AbortSignal.any([init.signal, signal]) : signal });
}
