import { useRef } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { readMember } from '#/member/memberViews';
import { mergeNetworkPage, type NetworkDashboard } from '#/member/networkFormat';
import { onProfileSaved } from '#/onboarding/profileSaved';
import { onNetworkChanged } from './networkChanges';

/** Back in the foreground, what is older than a minute is read again. */
export const staleAfter = 60_001;

/** The member's network, kept fresh while it is on screen. */
export function useNetworkDashboard(origin: string, getToken: GetToken) {
  /** Where the next reading goes on in the list of invited people. */
  const further = useRef<string | null>(null);

  async function readNetwork(signal: AbortSignal, held?: NetworkDashboard) {
    const beforeId = further.current;
    further.current = null;
    const next = await readMember(
      origin,
      'network-dashboard',
      getToken,
      signal,
      beforeId,
      undefined,
      undefined,
      true,
    );
    return mergeNetworkPage(held, next, beforeId !== null, false);
  }

  const { value: dashboard, ...reading } = useReading<NetworkDashboard>({
    about: [origin, getToken],
    read: readNetwork,
    // Only a complete profile may invite.
    on: [onNetworkChanged, onProfileSaved],
    onReturn: staleAfter,
    afterFailure: 'drop',
    whenSilent: 'tell',
  });

  function readMoreInvited() {
    further.current = dashboard?.nextCursor ?? null;
    return reading.read();
  }

  return { ...reading, dashboard, readMoreInvited };
}

export type NetworkReading = ReturnType<typeof useNetworkDashboard>;
