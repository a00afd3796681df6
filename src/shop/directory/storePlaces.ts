import { also, type Checked, coordinates, list, nullable, object, text } from '#/core/checks/check';
import { ApiError } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { isHttpsUrl } from '#/core/requests/httpsUrl';
import { parsed } from '#/core/requests/parsed';
import { viewText } from '#/core/requests/viewRequest';

const storePlace = object({
  id: text(),
  name: text(),
  ...coordinates,
  imageUrl: nullable(also(text(2048), isHttpsUrl)),
});

/** A store's pin on the map. */
export type StorePlace = Checked<typeof storePlace>;

/** The pins that the home content carries; null while the circuit gives none. */
export const storePlaces = nullable(list(storePlace, 200));
const content = object({ stores: storePlaces });

export async function readStorePlaces(
  origin: string,
  getToken: GetToken,
  signal: AbortSignal,
): Promise<StorePlace[] | null> {
  const parameters = { view: 'content' };
  const reply = parsed(await viewText({ origin, path: 'me', parameters, getToken, signal }));
  if (!content(reply)) throw new ApiError(502);
  return reply.stores;
}
