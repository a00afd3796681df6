import { askForLocation, currentPosition, locationPermission } from '#/platform/location';

/** Where somebody clocks; the accuracy is in metres. */
export type ClockPosition = { latitude: number; longitude: number; accuracy: number };

const longestWait = 12_000;
const unknownAccuracy = 9999;

/** Undefined when the phone doesn't say where it is, for whatever reason. */
export async function readClockPosition(askPermission: boolean): Promise<ClockPosition | undefined> {
  let endWait = () => {};
  try {
    const { granted } = await locationPermission();
    if (!granted && !(askPermission && (await askForLocation()).granted)) return undefined;
    const late = new Promise<undefined>((resolve) => {
      const timer = setTimeout(resolve, longestWait);
      endWait = () => clearTimeout(timer);
    });
    const position = await Promise.race([currentPosition('high', !askPermission), late]);
    if (!position) return undefined;
    const { latitude, longitude, accuracy } = position;
    return { latitude, longitude, accuracy: accuracy ?? unknownAccuracy };
  } catch {
    return undefined;
  } finally {
    endWait();
  }
}
