import { ApiError } from '#/core/requests/apiError';
import type { GetToken, HttpClient } from '#/core/requests/exchange';
import { viewText } from '#/core/requests/viewRequest';
import { type ControlDocument, controlDocument, type NetworkControlQuery } from './controlDocument';
import { validControlData } from './controlRecords';

/** Reads what the circuit has recorded of its network. Only administrators may, and nothing changes by it. */
export async function readNetworkControlDocument(
  origin: string,
  query: NetworkControlQuery,
  getToken: GetToken,
  signal: AbortSignal,
  request?: HttpClient,
): Promise<ControlDocument> {
  const text = await viewText({
    origin,
    path: 'network-control',
    parameters: query,
    getToken,
    signal,
    request,
  });
  const body: unknown = JSON.parse(text);
  if (!validControlData(body)) throw new ApiError(502);
  return controlDocument(body, query);
}
