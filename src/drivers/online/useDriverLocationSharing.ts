import { useEffect, useRef, useState } from 'react';
import { settings } from '#/core/settings';
import type { Position } from '#/platform/location';
import { isLocationOn, watchPosition } from '#/platform/locationUpdates';
import { clearPosition, type DriverLocationScope, reportPosition } from '../driverPositions';
import {
  LIVE_DISTANCE_M,
  LIVE_INTERVAL_MS,
  startDriverBackgroundLocation,
  stopDriverBackgroundLocation,
} from '../locationTask';

export type SharingState = 'off' | 'asking' | 'sharing' | 'foreground-only' | 'denied' | 'error';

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
    const show = (next: SharingState) => isCurrent && setState(next);

    async function begin() {
      show('asking');
      const clientId = settings.clientId;
      const target = { origin, clientId, actorId, merchantId };
      const started = clientId ? await startDriverBackgroundLocation(target) : 'unavailable';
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
      if (!isCurrent || now - lastFixAt.current < LIVE_INTERVAL_MS - 1000) return;
      lastFixAt.current = now;
      reportPosition(scope, merchantId, latitude, longitude, accuracy).then(
        () => show(working),
        () => show('error'),
      );
    }

    begin().catch(() => show('error'));
    return () => {
      isCurrent = false;
      endWatch();
    };
  }, [active, origin, actorId, merchantId]);

  return state;
}
