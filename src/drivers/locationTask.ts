import { type Checked, holding, list, maybe, number, object, text } from '#/core/checks/check';
import { inOrder } from '#/core/kept/inOrder';
import { parsed } from '#/core/requests/parsed';
import { isRefusal } from '#/core/requests/refusal';
import { settings } from '#/core/settings';
import { defineBackgroundTask } from '#/platform/backgroundTask';
import { tokenWithoutScreen } from '#/platform/identity';
import { askForLocation } from '#/platform/location';
import { askForBackgroundLocation, startPositionTask, stopPositionTask } from '#/platform/locationUpdates';
import { deleteItem, getItem, setItem } from '#/platform/secureStorage';
import { reportPosition } from './driverPositions';
import { isOnline } from './driverStatus';
import { readDriverContext } from './lifecycle/driverClient';
import type { DriverContext } from './lifecycle/driverRecords';

export const DRIVER_LOCATION_TASK = 'zefo-driver-location';

/** How often a driver's position is told, in milliseconds, and after which way at least, in metres. */
export const LIVE_INTERVAL_MS = 5000;
export const LIVE_DISTANCE_M = 0;

const target = object({
  origin: text(),
  clientId: text(),
  /** Who began it, to the sign-in provider: the task takes nobody else's token. */
  subject: text(),
  actorId: text(),
  merchantId: text(),
});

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
  return stopIf(holding(driver));
}

/** Ends the reports unless the signed-in person is the driver who began them, and still online for that store. */
export async function checkDriverReports(origin: string, reading: Promise<DriverContext>): Promise<void> {
  const wish = wishes;
  const { enabled, actorId, registrations } = await reading;
  if (!enabled) return;
  const online = registrations.filter(isOnline);
  const isWanted = (stored: unknown) =>
    online.some(({ merchantId }) => holding({ origin, actorId, merchantId })(stored));
  // What was asked of the task since is newer than what was read.
  await stopIf((stored) => wish === wishes && stored !== undefined && !isWanted(stored));
}

function stopIf(isOver: (stored: unknown) => boolean): Promise<void> {
  return inTurn(async () => {
    if (isOver(parsed((await getItem(targetPlace)) ?? ''))) await stop();
  });
}

async function stop(): Promise<void> {
  await stopPositionTask(DRIVER_LOCATION_TASK).catch(() => {});
  await deleteItem(targetPlace).catch(() => {});
}

const delivered = object({
  locations: list(
    object({
      coords: object({ latitude: number(), longitude: number(), accuracy: maybe(number()) }),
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
  if (!target(stored)) return stopIf((now) => !target(now));
  const { origin, clientId, subject, actorId, merchantId } = stored;
  const token = await tokenWithoutScreen(settings.providerHost, clientId, subject);
  if (token === null) return stopIf(holding(stored));
  const getToken = async () => token;
  try {
    await reportPosition({ origin, getToken, actorId }, merchantId, latitude, longitude, accuracy);
  } catch (failure) {
    if (isRefusal(failure)) await checkDriverReports(origin, readDriverContext(origin, getToken));
  }
}

type Place = Checked<typeof delivered>['locations'][number]['coords'];
