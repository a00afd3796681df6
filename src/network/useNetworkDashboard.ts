import { useEffect, useEffectEvent } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { readNetworkPresentation } from '#/member/memberViews';
import { AppState } from '#/ui/kit';
import { onNetworkChanged } from './networkChanges';

/** Back in the foreground, what is older than this is read again. */
const freshFor = 60_000;

/** The member's network, kept fresh while it is on screen. */
export function useNetworkDashboard(origin: string, getToken: GetToken) {
  const { value: dashboard, readAt, ...reading } = useReading(readNetworkPresentation, origin, getToken);

  const readAgain = useEffectEvent(() => void reading.read());
  const refresh = useEffectEvent((state: string) => {
    if (state === 'active' && Date.now() - readAt > freshFor) void reading.read();
  });
  useEffect(() => {
    const stopFollowing = onNetworkChanged(() => readAgain());
    const subscription = AppState.addEventListener('change', (state) => refresh(state));
    return () => {
      stopFollowing();
      subscription.remove();
    };
  }, []);

  return { ...reading, dashboard };
}
