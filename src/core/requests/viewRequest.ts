import { ApiError } from './apiError';
import { exchange, type GetToken, type HttpClient, within } from './exchange';
import { apiOrigin } from './origin';

type ViewRequest = {
  origin: string;
  /** Below "/api/mobile/v1/". */
  path: string;
  /** Form-encoded in this order; what has no value is left out. */
  parameters: Record<string, string | null | undefined>;
  getToken: GetToken;
  headers?: Record<string, string>;
  signal: AbortSignal;
  request?: HttpClient;
  /** How long an answer may take: 12 seconds unless told. */
  ms?: number;
};

/** Reads the text of one of the member's views. */
export async function viewText(view: ViewRequest): Promise<string> {
  const { origin, path, parameters, getToken, headers, signal, request, ms = 12_000 } = view;
  if (apiOrigin(origin) !== origin) throw new ApiError(400);
  const given = Object.entries(parameters).filter((entry): entry is [string, string] => entry[1] != null);
  const query = given.length > 0 ? `?${new URLSearchParams(given)}` : '';
  const limit = { ms, signal, failure: () => new ApiError(408) };
  return within(limit, async (cancelled) => {
    const token = await getToken();
    if (cancelled.aborted) throw limit.failure();
    if (!token) throw new ApiError(401);
    const url = `${origin}/api/mobile/v1/${path}${query}`;
    const answer = await exchange({ url, token, headers, signal: cancelled, request });
    if (!answer.ok) throw new ApiError(answer.status);
    return answer.text;
  });
}
