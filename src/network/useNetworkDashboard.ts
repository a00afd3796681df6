import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { readNetworkPresentation } from '#/member/memberViews';
import { onNetworkChanged } from './networkChanges';

/** Back in the foreground, what is older than a minute is read again. */
const staleAfter = 60_001;

/** The member's network, kept fresh while it is on screen. */
export function useNetworkDashboard(origin: string, getToken: GetToken) {
  const { value: dashboard, ...reading } = useReading({
    about: [origin, getToken],
    read: (signal) => readNetworkPresentation(origin, getToken, signal),
    on: onNetworkChanged,
    onReturn: staleAfter,
    afterFailure: 'drop',
    whenSilent: 'tell',
  });
  return { ...reading, dashboard };
}
