/*
 * Checks what the live map shows of a store's drivers: whom it follows, which markers it draws and
 * how it shortens their ways. The first test borrows a run from the simulated service, so that it
 * has every field a real reply would bring; the other two pass plain values. The cases sit right
 * at the limits of time, age and length, where a changed comparison would show first.
 */
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { pizzeria } from '#dev/circuit/town/stores';
import { readDeliveryQueue } from './deliveryClient';
import { markersOf, pathsOf, runsOnTheRoad } from './liveMap';

const now = Date.parse('2027-03-17T19:00:00Z');
const minutesAgo = (minutes: number) => new Date(now - minutes * 60_000).toISOString();

test('a driver is followed with an order, and for less than 90 minutes on the way back', async () => {
  const scope = signedIn(createCircuit(), 'Marco Esposito');
  const [run] = (await readDeliveryQueue(scope, pizzeria.id)).deliveries;
  if (!run) throw new Error('No runs');
  // Starts from a run with a driver and an open return, so that a case names just what makes it
  // differ.
  const counts = (changes: Partial<typeof run>) =>
    runsOnTheRoad([{ ...run, driver_user_id: 'd', return_closed_at: null, ...changes }], now).length === 1;
  // The limit is strict: 89 minutes after the delivery still counts, exactly 90 does not. A closed
  // return ends the following at once, even after 5 minutes.
  expect([
    counts({ state: 'in_transit' }),
    counts({ state: 'in_transit', driver_user_id: null }),
    counts({ state: 'delivered', delivered_at: minutesAgo(89) }),
    counts({ state: 'delivered', delivered_at: minutesAgo(90) }),
    counts({ state: 'delivered', delivered_at: minutesAgo(5), return_closed_at: minutesAgo(1) }),
    counts({ state: 'pending' }),
  ]).toEqual([true, false, true, false, false, false]);
});

test('only drivers who are out have a marker, a grey one when nothing new came for long', () => {
  const driver = (userId: string, ageSeconds: number) => ({
    userId,
    position: { latitude: 50.6, longitude: 5.5, ageSeconds },
  });
  const drivers = [
    driver('near', 180),
    driver('lost', 181),
    driver('free', 1),
    { userId: 'dark', position: null },
  ];
  // An age of 180 seconds is still fresh, 181 is stale. "free" has a position but is not followed,
  // and "dark" is followed but has no position, so neither gets a marker.
  const markers = markersOf(drivers, ['near', 'lost', 'dark']);
  expect(markers.map(({ id, dim }) => [id, dim])).toEqual([
    ['near', false],
    ['lost', true],
  ]);
});

test('a long way is drawn with few points and all the way to its end', () => {
  const way = (leg: 'out' | 'return', length: number) =>
    Array.from({ length }, (_, latitude) => ({ latitude, longitude: 0, leg }));
  const paths = pathsOf([
    { deliveryId: 'a', points: [...way('out', 152), ...way('return', 1)] },
    { deliveryId: 'b', points: way('return', 150) },
  ]);
  // 152 points are over the limit of 150, so the step is 2: places 0 to 150 give 76 points, and
  // the last one, 151, is added. A way of one point draws no line, so "a:return" is missing; 150
  // points all stay.
  expect(paths.map(({ id, points }) => [id, points.length, points.at(-1)?.latitude])).toEqual([
    ['a:out', 77, 151],
    ['b:return', 150, 149],
  ]);
});
