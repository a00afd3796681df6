import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { AppState } from 'react-native';
import type { DeliveryDesk } from '../useDeliveryDesk';

const lookEvery = 4_000;
const patience = 180_000;

type Watch = {
  /** The run that was sent. */
  id: string;
  /** Null when any driver may take it. */
  driverId: string | null;
  driverName: string;
  isOverdue: boolean;
};

/** Follows a new run until it is on a driver's phone. */
export function useDispatchWatch(desk: DeliveryDesk) {
  const [watch, setWatch] = useState<Watch>();
  const { queue } = desk;
  const run = queue?.deliveries.find(({ id }) => id === watch?.id);
  const driverId = run?.driver_user_id;
  const isTaken = watch?.driverId === null && Boolean(driverId);
  const isConfirmed = run !== undefined && (Boolean(run.received_at) || run.state !== 'pending' || isTaken);
  const waitingFor = isConfirmed ? undefined : watch?.id;

  const isLooking = useRef(false);
  const look = useEffectEvent(async () => {
    // On a slow line a new look would drop the one under way, and none would ever bring anything.
    if (AppState.currentState !== 'active' || isLooking.current) return;
    isLooking.current = true;
    await desk.refresh().finally(() => {
      isLooking.current = false;
    });
  });
  useEffect(() => {
    if (!waitingFor) return;
    const looking = setInterval(() => void look(), lookEvery);
    const end = setTimeout(() => {
      clearInterval(looking);
      setWatch((now) => now && { ...now, isOverdue: true });
    }, patience);
    return () => {
      clearInterval(looking);
      clearTimeout(end);
    };
  }, [waitingFor]);

  return {
    watch: watch && {
      ...watch,
      isConfirmed,
      /** As the queue knows the run's driver, or else as it was sent; "" for nobody known. */
      driver: queue?.drivers.find(({ user_id }) => user_id === driverId)?.display_name || watch.driverName,
    },
    start: (sent: Omit<Watch, 'isOverdue'>) => setWatch({ ...sent, isOverdue: false }),
    end: () => setWatch(undefined),
  };
}

export type DispatchWatch = ReturnType<typeof useDispatchWatch>;
