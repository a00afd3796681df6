import { distanceMeters, type Place } from '#/social/distance';
import type { Resource } from '../../machine/call';
import { wayThrough } from '../../town/streets';

const point = '(-?[\\d.]+),(-?[\\d.]+)';
const asked = new RegExp(`/driving/${point};${point}$`);
const metresPerSecond = 8;

/** The ways by road, for whoever asks: it is no part of the circuit's own service. */
export const routes: Resource = {
  paths: ['/circuit/route/v1/driving/*'],
  open: true,
  answer({ path }) {
    const [, ...numbers] = asked.exec(path) ?? [];
    if (numbers.length < 4) return { status: 400, body: { code: 'InvalidQuery' } };
    const [fromEast, fromNorth, toEast, toNorth] = numbers.map(Number) as [number, number, number, number];
    const way = wayThrough(
      { latitude: fromNorth, longitude: fromEast },
      { latitude: toNorth, longitude: toEast },
    );
    const distance = way.reduce(
      (total, place, index) => total + (index > 0 ? distanceMeters(way[index - 1] as Place, place) : 0),
      0,
    );
    const coordinates = way.map(({ latitude, longitude }) => [longitude, latitude]);
    const geometry = { type: 'LineString', coordinates };
    return { body: { code: 'Ok', routes: [{ distance, duration: distance / metresPerSecond, geometry }] } };
  },
};
