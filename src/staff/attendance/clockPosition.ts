import { positionNow } from '#/core/position';
import { askForLocation, type LocationAnswer, locationPermission } from '#/platform/location';

/** Where somebody clocks; the accuracy is in metres. */
export type ClockPosition = { latitude: number; longitude: number; accuracy: number };

const longestWait = 12_000;
const unknownAccuracy = 9999;

/** Roughly where somebody is never says that they stand in the store. */
const isExact = ({ granted, approximate }: LocationAnswer) => granted && !approximate;

/** Undefined when the phone doesn't say where it is, for whatever reason. */
export async function readClockPosition(askPermission: boolean): Promise<ClockPosition | undefined> {
  try {
    if (!isExact(await locationPermission())) {
      if (!askPermission || !isExact(await askForLocation())) return undefined;
    }
    const wanted = { precision: 'high', longest: longestWait, silent: !askPermission } as const;
    const { latitude, longitude, accuracy } = await positionNow(wanted);
    return { latitude, longitude, accuracy: accuracy ?? unknownAccuracy };
  } catch {
    return undefined;
  }
}
