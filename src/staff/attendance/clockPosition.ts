import {
  askForLocation,
  currentPosition,
  type LocationAnswer,
  locationPermission,
  switchLocationOn,
} from '#/platform/location';

/** Where somebody clocks; the accuracy is in metres. */
export type ClockPosition = { latitude: number; longitude: number; accuracy: number };

const longestWait = 12_000;
const unknownAccuracy = 9999;

/** Roughly where somebody is never says that they stand in the store. */
const isExact = ({ granted, approximate }: LocationAnswer) => granted && !approximate;

/** Undefined when the phone doesn't say where it is, for whatever reason. */
export async function readClockPosition(askPermission: boolean): Promise<ClockPosition | undefined> {
  let endWait = () => {};
  try {
    if (!isExact(await locationPermission())) {
      if (!askPermission || !isExact(await askForLocation())) return undefined;
    }
    // However long that question stands there, the position has its whole time.
    if (askPermission) await switchLocationOn();
    const late = new Promise<undefined>((resolve) => {
      const timer = setTimeout(resolve, longestWait);
      endWait = () => clearTimeout(timer);
    });
    const position = await Promise.race([currentPosition('high', true), late]);
    if (!position) return undefined;
    const { latitude, longitude, accuracy } = position;
    return { latitude, longitude, accuracy: accuracy ?? unknownAccuracy };
  } catch {
    return undefined;
  } finally {
    endWait();
  }
}
