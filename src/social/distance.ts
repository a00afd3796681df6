/**
 * Turns two positions in degrees into a great-circle distance on a sphere and writes metres as a
 * short text. exactMeters does the calculation, distanceMeters rounds it, and distanceLabel
 * formats what it is given.
 */
export type Place = { latitude: number; longitude: number };

const EARTH_DIAMETER = 12_742_000;

const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** Over the Earth's surface, in whole metres. */
export const distanceMeters = (a: Place, b: Place) => Math.round(exactMeters(a, b));

export function exactMeters(a: Place, b: Place): number {
  const north = Math.sin(radians(b.latitude - a.latitude) / 2) ** 2;
  const east = Math.sin(radians(b.longitude - a.longitude) / 2) ** 2;
  const arc = north + Math.cos(radians(a.latitude)) * Math.cos(radians(b.latitude)) * east;
  // Rounding can push the root just above 1, where asin gives NaN; the cap prevents that.
  return EARTH_DIAMETER * Math.asin(Math.min(1, Math.sqrt(arc)));
}

/** The same in every language: "350 m", "1.2 km", "12 km". */
export function distanceLabel(metres: number): string {
  if (metres < 1000) return `${metres} m`;
  return `${(metres / 1000).toFixed(metres < 10_000 ? 1 : 0)} km`;
}
