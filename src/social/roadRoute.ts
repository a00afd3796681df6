/*
 * Asks the routing service for the way between two places and turns its GeoJSON into points for
 * drawing and a length in whole metres. fetchRoute checks the places, sends the request and gives
 * the body to parseRoute. Null stands for a refused request as well as for an unusable answer.
 */
import { anything, type Check, coordinates, list, number, object } from '#/core/checks/check';
import { parsed } from '#/core/requests/parsed';
import { settings } from '#/core/settings';
import type { Place } from './distance';

export type RoadRoute = { points: Place[]; meters: number };

const isPlace = object(coordinates);
/**
 * Looks only at whether it is an array; the numbers in it are judged later, as places.
 */
const pair: Check<[unknown, unknown]> = (value): value is [unknown, unknown] => Array.isArray(value);
const answer = object({ routes: list(anything) });
const route = object({
  distance: number(0),
  geometry: object({ coordinates: list(pair, undefined, 2) }),
});

/** The way by road, or null when the routing service knows none or can't be asked. Never fails. */
export async function fetchRoute(from: Place, to: Place, signal: AbortSignal): Promise<RoadRoute | null> {
  if (!settings.routing || !isPlace(from) || !isPlace(to)) return null;
  // Longitude goes first here, the reverse of how a Place is written.
  const way = `${from.longitude},${from.latitude};${to.longitude},${to.latitude}`;
  const address = `${settings.routing}/route/v1/driving/${way}?overview=full&geometries=geojson`;
  try {
    const reply = await fetch(address, { credentials: 'omit', signal });
    return reply.ok ? parseRoute(parsed(await reply.text())) : null;
  } catch {
    // An aborted request ends here too, so callers can't tell it from a failed one.
    return null;
  }
}

/** The first route of an answer, thinned for drawing. */
export function parseRoute(body: unknown, maxPoints = 120): RoadRoute | null {
  const first = answer(body) ? body.routes[0] : null;
  // An empty list of routes leaves undefined, which is refused here.
  if (!route(first)) return null;
  const points = first.geometry.coordinates.map(([longitude, latitude]) => ({ latitude, longitude }));
  if (!list(isPlace)(points)) return null;
  // Rounded up, so that at most maxPoints remain, plus the end: 240 points give step 2, 120 points
  // and the last one.
  const step = Math.max(1, Math.ceil(points.length / maxPoints));
  const last = points.length - 1;
  return {
    points: points.filter((_, index) => index % step === 0 || index === last),
    meters: Math.round(first.distance),
  };
}
