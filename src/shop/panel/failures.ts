import { codeOf } from '#/core/requests/errorText';
import { PROFILE_INCOMPLETE } from '#/onboarding/profileGate';
import { shopMessage } from '../service/shopMessage';
import { ShopRequestError } from '../service/shopRequest';
import type { Panel } from './panel';

export function insist(holds: boolean, code: string): asserts holds {
  if (!holds) throw new Error(code);
}

/** Whether what was asked for may have been done all the same: the shop didn't refuse it, and it had been sent. */
export function leavesOutcomeOpen(error: unknown): boolean {
  const code = codeOf(error);
  if (error instanceof ShopRequestError) return code === 'RESULT_UNKNOWN';
  return code !== 'MEMBER_API_ERROR' && code !== 'INVALID_ORIGIN';
}

/** Says why something failed. A profile that lacks a name or a phone is asked for instead. */
export function showFailure(panel: Panel, error: unknown, text = shopMessage(error)): void {
  if (panel.closed) return;
  const lacksProfile = codeOf(error) === PROFILE_INCOMPLETE;
  panel.change({ error: lacksProfile ? '' : text });
  if (lacksProfile) panel.host.requireProfile();
}
