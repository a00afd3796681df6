import { codeOf } from '#/core/requests/errorText';
import { isRefusal } from '#/core/requests/refusal';

export function insist(holds: boolean, code: string): asserts holds {
  if (!holds) throw new Error(code);
}

const unsent = ['MEMBER_API_ERROR', 'UNAUTHENTICATED', 'INVALID_ORIGIN'];

/** Whether what was asked for may have been done all the same: the shop didn't refuse it, and it had been sent. */
export function leavesOutcomeOpen(error: unknown): boolean {
  return !isRefusal(error) && !unsent.includes(codeOf(error));
}
