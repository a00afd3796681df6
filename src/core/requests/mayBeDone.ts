import { ApiError } from './apiError';
import { codeOf } from './errorText';
import { isRefusal } from './refusal';

const unsent = ['UNAUTHENTICATED', 'INVALID_ORIGIN'];

/**
 * Whether the circuit may have done what failed: it was sent, and got no answer, or none that tells. Without a network
 * the session gives no token (an `ApiError` too), and nothing was sent.
 */
export function mayBeDone(failure: unknown): boolean {
  if (failure instanceof ApiError) return failure.status === 408 || failure.status >= 500;
  return !isRefusal(failure) && !unsent.includes(codeOf(failure));
}
