import type { Circuit } from '../machine/call';
import { kilometresBetween, type Place, placeNear, placeOfLine } from './addresses';
import { type Run, rideMinutes } from './deliveries';
import { type Driver, driversOf } from './drivers';
import { wayThrough } from './streets';

export type Leg = 'out' | 'return';
type Step = Place & { leg: Leg };

const minute = 60_000;

/** The way to a run's door, as far as it can be known. */
function wayOf(run: Run, circuit: Circuit): Place[] {
  const store = storePlace(run.merchantId, circuit);
  return wayThrough(store, placeOfLine(run.address) ?? placeNear(store, run.address));
}

function storePlace(id: string, circuit: Circuit): Place {
  return circuit.stores.find((store) => store.id === id) as Place;
}

/** Where somebody who rides by the clock has been with a run, there and back. */
export function riddenTrack(run: Run, circuit: Circuit): Step[] {
  if (run.startedAt === null) return [];
  const way = wayOf(run, circuit);
  const length = rideMinutes(run) * minute;
  const now = circuit.now();
  const out = partOf(way, (now - run.startedAt) / length).map((place) => ({ ...place, leg: 'out' as const }));
  if (run.deliveredAt === null) return out;
  const back = partOf(way.toReversed(), (now - run.deliveredAt) / length);
  return [...out, ...back.map((place) => ({ ...place, leg: 'return' as const }))];
}

/** The driver's phone was here, on the way to the door or back. */
export function noteStep(run: Run, { latitude, longitude }: Place): void {
  run.track.push({ latitude, longitude, leg: run.state === 'delivered' ? 'return' : 'out' });
}

/** The way to the door as the driver's phone told it; null when it told nothing. */
export function measuredMeters({ merchantId, track }: Run, circuit: Circuit): number | null {
  const out = track.filter(({ leg }) => leg === 'out');
  if (out.length === 0) return null;
  const way = [storePlace(merchantId, circuit), ...out];
  const lengths = way.slice(1).map((place, step) => kilometresBetween(way[step] as Place, place));
  return Math.round(lengths.reduce((total, length) => total + length, 0) * 1000);
}

/** The beginning of a way, up to a share of its length. */
function partOf(way: Place[], share: number): Place[] {
  const lengths = way.slice(1).map((place, step) => kilometresBetween(way[step] as Place, place));
  let left = Math.min(1, Math.max(0, share)) * lengths.reduce((total, length) => total + length, 0);
  const part = way.slice(0, 1);
  for (const [step, length] of lengths.entries()) {
    const [from, to] = [way[step], way[step + 1]] as [Place, Place];
    if (length >= left) {
      const rest = length === 0 ? 0 : left / length;
      part.push({
        latitude: from.latitude + (to.latitude - from.latitude) * rest,
        longitude: from.longitude + (to.longitude - from.longitude) * rest,
      });
      break;
    }
    part.push(to);
    left -= length;
  }
  return part;
}

const roundTime = 8 * minute;

/** Where a driver without a phone here is now: with a run, or between the stores that they drive for. */
export function placeByClock(driver: Driver, runs: Run[], circuit: Circuit): Place {
  const current = runs.find(
    ({ driverUserId, state, returnClosedAt }) =>
      driverUserId === driver.userId &&
      (state === 'in_transit' || (state === 'delivered' && returnClosedAt === null)),
  );
  const last = current && riddenTrack(current, circuit).at(-1);
  if (last) return last;
  const stores = driversOf(circuit).filter(({ userId }) => userId === driver.userId);
  const [first, second] = [stores[0], stores.at(-1)] as [Driver, Driver];
  const way = wayThrough(storePlace(first.merchantId, circuit), storePlace(second.merchantId, circuit));
  // There and back again, each at their own time.
  const offset = driver.profileId.charCodeAt(0) * 7_000;
  const turn = ((circuit.now() + offset) % roundTime) / roundTime;
  return partOf(way, turn < 0.5 ? 2 * turn : 2 - 2 * turn).at(-1) as Place;
}
