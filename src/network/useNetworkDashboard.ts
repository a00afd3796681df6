import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { GetToken } from '#/core/exchange';
import { readMember } from '#/core/memberViews';
import type { NetworkDashboard } from '#/core/networkFormat';
import { AppState } from '#/ui/kit';
import { onNetworkChanged } from './networkChanges';

/** Back in the foreground, what is older than this is read again. */
const freshFor = 60_000;

type Reading = { dashboard?: NetworkDashboard; failure?: unknown; loading: boolean };

/** The member's network, kept fresh while it is on screen. A failed read leaves none. */
export function useNetworkDashboard(origin: string, getToken: GetToken) {
  const [reading, setReading] = useState<Reading>({ loading: true });
  const running = useRef<AbortController>(undefined);
  const lastRead = useRef(0);

  async function read() {
    running.current?.abort();
    const mine = new AbortController();
    running.current = mine;
    const end = (outcome: Omit<Reading, 'loading'>) => {
      if (!mine.signal.aborted) setReading({ ...outcome, loading: false });
    };
    setReading(({ dashboard }) => ({ dashboard, loading: true }));
    await readMember(
      origin,
      'network-dashboard',
      getToken,
      mine.signal,
      null,
      undefined,
      undefined,
      true,
    ).then(
      (dashboard) => {
        lastRead.current = Date.now();
        end({ dashboard });
      },
      (failure) => end({ failure }),
    );
  }

  const start = useEffectEvent(read);
  const refresh = useEffectEvent((state: string) => {
    if (state === 'active' && Date.now() - lastRead.current > freshFor) void read();
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: another account is read anew
  useEffect(() => {
    lastRead.current = 0;
    setReading({ loading: true });
    void start();
    return () => running.current?.abort();
  }, [origin, getToken]);

  useEffect(() => {
    const stopFollowing = onNetworkChanged(() => void start());
    const subscription = AppState.addEventListener('change', (state) => refresh(state));
    return () => {
      stopFollowing();
      subscription.remove();
    };
  }, []);

  return { ...reading, read };
}
