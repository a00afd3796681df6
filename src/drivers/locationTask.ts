import { type Checked, holding, list, nullable, number, object, optional, text } from '#/core/checks/check';
import { inOrder } from '#/core/kept/inOrder';
import { parsed } from '#/core/requests/parsed';
import { settings } from '#/core/settings';
import { defineBackgroundTask } from '#/platform/backgroundTask';
import { tokenWithoutScreen } from '#/platform/identity';
import { askForLocation } from '#/platform/location';
import { askForBackgroundLocation, startPositionTask, stopPositionTask } from '#/platform/locationUpdates';
import { deleteItem, getItem, setItem } from '#/platform/secureStorage';
import { reportPosition } from './driverPositions';

export const DRIVER_LOCATION_TASK = 'zefo-driver-location';

/** How often a driver's position is told, in milliseconds, and after which way at least, in metres. */
export const LIVE_INTERVAL_MS = 5000;
export const LIVE_DISTANCE_M = 0;

const target = object({ origin: text(), clientId: text(), actorId: text(), merchantId: text() });

/** For whom the task reports, and where to: it runs without a screen that could tell it. */
export type DriverLocationTarget = Checked<typeof target>;

const targetPlace = 'zefo.driver.location.target';

const notice = {
  title: 'ZEFO · sei online',
  body: 'La tua posizione è condivisa con il punto vendita.',
  colour: '#d21946',
};

type Started = 'started' | 'foreground-denied' | 'background-denied' | 'unavailable';

/** Counts what was asked of the task: a start that something later has overtaken changes nothing. */
let wishes = 0;

/** Starting and stopping change the same target and the same task, whichever screen asks for it. */
const inTurn = <T>(change: () => Promise<T>) => inOrder(DRIVER_LOCATION_TASK, change);

/** Asks for the permissions, and reports the driver's position from now on, also when the app is closed. */
export async function startDriverBackgroundLocation(wanted: DriverLocationTarget): Promise<Started> {
  wishes += 1;
  const wish = wishes;
  try {
    if (!(await askForLocation()).granted) return 'foreground-denied';
    if (!(await askForBackgroundLocation())) return 'background-denied';
    return await inTurn(async () => {
      if (wish !== wishes) return 'unavailable';
      await setItem(targetPlace, JSON.stringify(wanted));
      await stopPositionTask(DRIVER_LOCATION_TASK);
      const pace = { milliseconds: LIVE_INTERVAL_MS, meters: LIVE_DISTANCE_M };
      await startPositionTask(DRIVER_LOCATION_TASK, pace, notice);
      return 'started';
    });
  } catch {
    return 'unavailable';
  }
}

export function stopDriverBackgroundLocation(): Promise<void> {
  wishes += 1;
  return inTurn(stop);
}

/**
 * Ends the reports for a driver who is online no more, though no screen was open when that changed: they were taken
 * offline on another phone, or removed by the store.
 */
export function stopDriverReportsOf(
  driver: Pick<DriverLocationTarget, 'origin' | 'actorId' | 'merchantId'>,
): Promise<void> {
  return inTurn(async () => {
    const stored = parsed((await getItem(targetPlace).catch(() => null)) ?? '');
    if (holding(driver)(stored)) await stop();
  });
}

async function stop(): Promise<void> {
  await stopPositionTask(DRIVER_LOCATION_TASK).catch(() => {});
  await deleteItem(targetPlace).catch(() => {});
}

const delivered = object({
  locations: list(
    object({
      coords: object({ latitude: number(), longitude: number(), accuracy: optional(nullable(number())) }),
    }),
  ),
});

// Whatever fails here fails in silence: nobody looks, and the next position is on its way.
defineBackgroundTask(DRIVER_LOCATION_TASK, async (data) => {
  const last = delivered(data) && data.locations.at(-1);
  if (last) await report(last.coords).catch(() => {});
});

async function report({ latitude, longitude, accuracy }: Place): Promise<void> {
  const stored = parsed((await getItem(targetPlace)) ?? '');
  if (!target(stored)) return;
  const { origin, clientId, actorId, merchantId } = stored;
  const getToken = () => tokenWithoutScreen(settings.providerHost, clientId);
  await reportPosition({ origin, getToken, actorId }, merchantId, latitude, longitude, accuracy);
}

type Place = Checked<typeof delivered>['locations'][number]['coords'];
