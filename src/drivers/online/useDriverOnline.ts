import { useEffect, useEffectEvent, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { stopDriverReportsOf } from '../locationTask';
import type { DriverCommandScope } from '../useDriverCommand';
import { declareOnline, goOnlineSteps } from './goingOnline';
import { useDisclosure } from './useDisclosure';
import { useDriverLocationSharing } from './useDriverLocationSharing';
import { useDriverStanding } from './useDriverStanding';

/** The way online and offline at one store. A screen mounts anew for another driver or store. */
export function useDriverOnline(scope: DriverCommandScope, getToken: GetToken) {
  const { origin, actorId, merchantId } = scope;
  const disclosure = useDisclosure();
  /** Whether the disclosure was asked for, or put off. */
  const [isAsked, setAsked] = useState<boolean>();
  const { command, reading, status, standing, sendSteps } = useDriverStanding(scope, getToken, 0);
  const { pending } = command;

  const isOnline = status?.declaredOnline ?? false;
  const hasRole = status?.status === 'approved' && status.roleEnabled;
  const sharing = useDriverLocationSharing(
    { origin, getToken, actorId },
    merchantId,
    hasRole && isOnline && disclosure.accepted === 'yes' && pending === null,
  );

  // A store refuses the position of whoever is no driver there any more, and a bad line may have been first.
  const isFailing = sharing === 'error';
  const lookAgain = useEffectEvent(() => void reading.refresh());
  useEffect(() => {
    if (!isFailing) return;
    lookAgain();
    const timer = setInterval(lookAgain, 60_000);
    return () => clearInterval(timer);
  }, [isFailing]);

  const isKnownOffline = status !== undefined && !(hasRole && isOnline);
  useEffect(() => {
    if (isKnownOffline) stopDriverReportsOf({ origin, actorId, merchantId }).catch(() => {});
  }, [isKnownOffline, origin, actorId, merchantId]);

  const goOnline = () => sendSteps(goOnlineSteps(merchantId));
  const goOffline = () => sendSteps([(view) => declareOnline(view, merchantId, false)]);

  /** Brings a kept command to its end; going online then goes on from where it stands. */
  async function resume() {
    const wasGoingOnline = pending?.action === 'setOnline' && pending.declaredOnline;
    if (!(await command.settle()) || !wasGoingOnline) return;
    if (!(await standing())?.declaredOnline) await goOnline();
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
    /** Who went online with another phone has to accept it on this one before anything is shared. */
    isDisclosing: disclosure.accepted === 'no' && (isAsked ?? (hasRole && isOnline)),
    disclose: setAsked,
    goOnline,
    goOffline,
    resume,
    accept,
  };
}

export type DriverOnline = ReturnType<typeof useDriverOnline>;
