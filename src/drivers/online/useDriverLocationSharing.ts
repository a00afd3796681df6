import { useEffect, useRef, useState } from 'react';
import { AppState } from 'react-native';
import { ageOf } from '#/core/ageOf';
import { settings } from '#/core/settings';
import type { Position } from '#/platform/location';
import { isLocationOn, locationReach, watchPosition } from '#/platform/locationUpdates';
import { clearPosition, type DriverLocationScope, reportPosition } from '../driverPositions';
import {
  LIVE_DISTANCE_M,
  LIVE_INTERVAL_MS,
  startDriverBackgroundLocation,
  stopDriverBackgroundLocation,
} from '../locationTask';

export type SharingState = 'off' | 'asking' | 'sharing' | 'foreground-only' | 'denied' | 'error';

/** How much can be shared just now. The system lets no task begin behind another app, whatever it allows. */
const reachNow = async () => (AppState.currentState === 'background' ? -1 : locationReach());

const pace = { milliseconds: LIVE_INTERVAL_MS, meters: LIVE_DISTANCE_M };

/**
 * Shares the driver's position with the store while `active`, from this screen and, with the permission for it, from
 * a task that goes on when the screen has closed. It ends only when `active` turns false on an open screen.
 */
export function useDriverLocationSharing(
  { origin, getToken, actorId }: DriverLocationScope,
  merchantId: string,
  active: boolean,
): SharingState {
  const [state, setState] = useState<SharingState>('off');
  const wasActive = useRef(false);
  const lastFixAt = useRef(0);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another function for the same person's token changes nothing
  useEffect(() => {
    const scope = { origin, getToken, actorId };
    if (!active) {
      if (wasActive.current) {
        void stopDriverBackgroundLocation();
        clearPosition(scope, merchantId).catch(() => {});
      }
      wasActive.current = false;
      setState('off');
      return;
    }
    wasActive.current = true;
    let isCurrent = true;
    let endWatch = () => {};
    /** What sharing comes to when it works. */
    let working: SharingState = 'foreground-only';
    /** What could be shared when the task didn't start. Once it is more, sharing begins anew. */
    let reach = Number.POSITIVE_INFINITY;
    const show = (next: SharingState) => isCurrent && setState(next);

    async function begin() {
      reach = Number.POSITIVE_INFINITY;
      show('asking');
      const { clientId } = settings;
      const { subject } = getToken;
      const target = subject && clientId && { origin, clientId, subject, actorId, merchantId };
      const started = target ? await startDriverBackgroundLocation(target) : 'unavailable';
      if (started !== 'started') reach = await reachNow();
      if (!isCurrent) return;
      if (started === 'foreground-denied') return show('denied');
      if (started === 'started') working = 'sharing';
      show(working);
      const end = await watchPosition(pace, report);
      if (!isCurrent) return end();
      endWatch = end;
      if (!(await isLocationOn())) show('error');
    }

    function report({ latitude, longitude, accuracy }: Position) {
      const now = Date.now();
      if (!isCurrent || ageOf(lastFixAt.current, now) < LIVE_INTERVAL_MS - 1000) return;
      lastFixAt.current = now;
      reportPosition(scope, merchantId, latitude, longitude, accuracy).then(
        () => show(working),
        () => show('error'),
      );
    }

    /** The driver may come from the phone's settings, where the status line sends them. */
    async function returned() {
      const isMore = (await reachNow()) > reach;
      if (!isMore || !isCurrent) return;
      endWatch();
      await begin();
    }

    const fail = () => show('error');
    const subscription = AppState.addEventListener('change', (now) => {
      if (now === 'active') returned().catch(fail);
    });
    begin().catch(fail);
    return () => {
      isCurrent = false;
      subscription.remove();
      endWatch();
    };
  }, [active, origin, actorId, merchantId]);

  return state;
}
