import { PROFILE_INCOMPLETE } from '#/onboarding/profileGate';
import { shopMessage } from '../shopMessage';
import type { Panel } from './panel';

export const codeOf = (error: unknown) => (error instanceof Error ? error.message : '');

export function insist(holds: boolean, code: string): asserts holds {
  if (!holds) throw new Error(code);
}

/** Says why something failed. A profile that lacks a name or a phone is asked for instead. */
export function showFailure(panel: Panel, error: unknown, text = shopMessage(error)): void {
  if (panel.closed) return;
  const lacksProfile = codeOf(error) === PROFILE_INCOMPLETE;
  panel.change({ error: lacksProfile ? '' : text });
  if (lacksProfile) panel.host.requireProfile();
}
