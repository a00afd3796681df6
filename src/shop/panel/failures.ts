import { codeOf } from '#/core/requests/errorText';
import { PROFILE_INCOMPLETE } from '#/onboarding/profileGate';
import { shopMessage } from '../service/shopMessage';
import type { Panel } from './panel';

/** Says why something failed. A profile that lacks a name or a phone is asked for instead. */
export function showFailure(panel: Panel, error: unknown, text = shopMessage(error)): void {
  if (panel.closed) return;
  const lacksProfile = codeOf(error) === PROFILE_INCOMPLETE;
  panel.change({ error: lacksProfile ? '' : text });
  if (lacksProfile) panel.host.requireProfile();
}
