import { ApiError } from '#/core/requests/apiError';

/** Whether the circuit may have done what failed: it gave no answer, or none that tells. */
export function mayBeDone(failure: unknown): boolean {
  return !(failure instanceof ApiError) || failure.status === 408 || failure.status >= 500;
}
