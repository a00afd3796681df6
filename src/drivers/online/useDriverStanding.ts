import { useRef, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { readDriverStatus } from '#/roles/driverClient';
import type { DriverView } from '#/roles/driverRecords';
import { useAwaitedReading } from '../useAwaitedReading';
import { type DriverCommandScope, useDriverCommand } from '../useDriverCommand';

const decisionEvery = 15_000;

/** How a driver stands at one store, and the commands that change it. */
export function useDriverStanding(scope: DriverCommandScope, getToken: GetToken) {
  const latest = useRef<DriverView>(undefined);
  const [isPending, setPending] = useState(false);
  const command = useDriverCommand(scope, getToken, refresh);
  const reading = useAwaitedReading({
    about: [scope.origin, scope.actorId, scope.merchantId],
    read: readStatus,
    // Who waits for the store's decision sees it without a touch.
    every: isPending ? decisionEvery : undefined,
    enabled: !command.busy,
  });

  async function readStatus(signal: AbortSignal): Promise<DriverView> {
    const view = await readDriverStatus(scope, getToken);
    // The late reply of an earlier reading would build the next command on what holds no more.
    if (signal.aborted) return view;
    latest.current = view;
    setPending(view.status === 'pending');
    return view;
  }

  function refresh() {
    return reading.refreshOrFail();
  }

  /** `latest` is there at once for the next command, before anything is drawn. */
  return { command, reading, status: reading.value, latest };
}
