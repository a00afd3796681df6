import { currentPosition, type Position, type Precision, switchLocationOn } from '#/platform/location';
import { within } from './requests/exchange';

type Wanted = {
  precision?: Precision;
  /** Indoors a phone may look for its satellites for ever. */
  longest?: number;
  /** Nobody has just asked for it: with its location switched off, the phone opens no window then. */
  silent?: boolean;
};

/** What a position fails with that didn't come in time. */
export const positionTimeout = 'POSITION_TIMEOUT';

/** Where the phone is now; the permission must be granted. */
export async function positionNow({ precision, longest = 15_000, silent }: Wanted = {}): Promise<Position> {
  // However long that question stands there, the position has its whole time.
  if (!silent) await switchLocationOn();
  return within({ ms: longest, failure: () => new Error(positionTimeout) }, () => currentPosition(precision));
}
