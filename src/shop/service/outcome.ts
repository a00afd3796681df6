import { codeOf } from '#/core/requests/errorText';
import { ShopRequestError } from '#/core/requests/shopRequest';

export function insist(holds: boolean, code: string): asserts holds {
  if (!holds) throw new Error(code);
}

/** Whether what was asked for may have been done all the same: the shop didn't refuse it, and it had been sent. */
export function leavesOutcomeOpen(error: unknown): boolean {
  const code = codeOf(error);
  if (error instanceof ShopRequestError) return code === 'RESULT_UNKNOWN';
  return code !== 'MEMBER_API_ERROR' && code !== 'INVALID_ORIGIN';
}
