import { useEffect, useRef, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { readDriverStatus } from '#/roles/driverClient';
import type { DriverView } from '#/roles/driverRecords';
import { stopDriverReportsOf } from '../locationTask';
import { type DriverCommandScope, useDriverCommand } from '../useDriverCommand';
import { declareOnline, goOnlineSteps } from './goingOnline';
import { useDisclosure } from './useDisclosure';
import { useDriverLocationSharing } from './useDriverLocationSharing';

const pendingEvery = 15_000;

/**
 * How a driver stands at one store, and the way online and offline there. A screen mounts anew for another driver or
 * store.
 */
export function useDriverOnline(scope: DriverCommandScope, getToken: GetToken) {
  const { origin, actorId, merchantId } = scope;
  const latest = useRef<DriverView>(undefined);
  const failure = useRef<unknown>(undefined);
  const [isPending, setPending] = useState(false);
  const disclosure = useDisclosure();
  const command = useDriverCommand(scope, getToken, refresh);
  const { pending, busy } = command;
  const reading = useReading({
    about: [origin, actorId, merchantId],
    read: readStatus,
    // Who waits for the store's decision sees it without a touch.
    every: isPending ? pendingEvery : undefined,
    enabled: !busy,
  });
  const status = reading.value;

  async function readStatus(): Promise<DriverView> {
    try {
      const view = await readDriverStatus(scope, getToken);
      latest.current = view;
      failure.current = undefined;
      setPending(view.status === 'pending');
      return view;
    } catch (error) {
      failure.current = error;
      throw error;
    }
  }

  /** A command ends only when what came of it could be read. */
  async function refresh() {
    await reading.refresh();
    if (failure.current) throw failure.current;
  }

  const isOnline = status?.declaredOnline ?? false;
  const hasRole = status?.status === 'approved' && status.roleEnabled;
  const sharing = useDriverLocationSharing(
    { origin, getToken, actorId },
    merchantId,
    hasRole && isOnline && disclosure.accepted === 'yes' && pending === null,
  );

  const isKnownOffline = status !== undefined && !(status.status === 'approved' && isOnline);
  useEffect(() => {
    if (isKnownOffline) stopDriverReportsOf({ origin, actorId, merchantId }).catch(() => {});
  }, [isKnownOffline, origin, actorId, merchantId]);

  const goOnline = () => command.sendSteps(goOnlineSteps(merchantId), () => latest.current);

  async function goOffline() {
    if (latest.current) await command.send(declareOnline(latest.current, merchantId, false));
  }

  /** Brings a kept command to its end; going online then goes on from where it stands. */
  async function resume() {
    const wasGoingOnline = pending?.action === 'setOnline' && pending.declaredOnline;
    if ((await command.settle()) && wasGoingOnline && !latest.current?.declaredOnline) await goOnline();
  }

  async function accept() {
    disclosure.accept();
    if (!isOnline && pending === null) await goOnline();
  }

  return {
    command,
    reading,
    status,
    sharing,
    isOnline,
    hasRole,
    accepted: disclosure.accepted,
    goOnline,
    goOffline,
    resume,
    accept,
  };
}

export type DriverOnline = ReturnType<typeof useDriverOnline>;
