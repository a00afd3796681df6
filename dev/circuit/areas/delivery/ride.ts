import type { Circuit } from '../../machine/call';
import { type Run, rideMinutes } from '../../town/deliveries';
import { activeDrivers, type Driver } from '../../town/drivers';
import { hasRuns, runsOf } from './runs';
import { deliver, give, start } from './steps';

const minute = 60_000;
/** How long a run stays on the board for those who are at their phones. */
const patience = 15 * minute;
/** Who never comes back to the store has gone home. */
const longestReturn = 90 * minute;

/** The drivers who have no account to sign in with ride by the clock; the others by their own phones. */
export function ride(circuit: Circuit): void {
  if (!hasRuns(circuit)) return;
  const runs = runsOf(circuit);
  for (const run of runs) {
    if (run.state === 'delivered' && run.returnClosedAt === null) comeBack(run, circuit);
    if (run.state === 'pending') leave(run, runs, circuit);
    if (run.state === 'in_transit' && ridesByClock(run.driverUserId, circuit)) arrive(run, circuit);
  }
}

export function ridesByClock(userId: string | null, circuit: Circuit): boolean {
  return userId !== null && !circuit.people.some((person) => person.userId === userId);
}

function leave(run: Run, runs: Run[], circuit: Circuit): void {
  const now = circuit.now();
  const fetched = run.createdAt + ((run.pickupEtaMinutes ?? 0) + 1) * minute;
  if (!run.driverUserId) {
    const drivers = activeDrivers(run.merchantId, circuit);
    const isAround = drivers.some((driver) => isAtPhone(driver, circuit));
    const free = firstFree(drivers, runs, circuit);
    if (!free || now < fetched + (isAround ? patience : 0)) return;
    give(run, free);
    return start(run, circuit, isAround ? now : fetched);
  }
  if (!ridesByClock(run.driverUserId, circuit)) return;
  run.receivedAt ??= now;
  const leaves = Math.max(fetched, run.receivedAt + minute);
  if (now >= leaves) start(run, circuit, leaves);
}

function isAtPhone({ userId, declaredOnline, lookedAt }: Driver, circuit: Circuit): boolean {
  return !ridesByClock(userId, circuit) && (declaredOnline || circuit.now() - lookedAt < 3 * minute);
}

function firstFree(drivers: Driver[], runs: Run[], circuit: Circuit): Driver | undefined {
  const ready = drivers.filter(
    ({ userId, declaredOnline }) => declaredOnline && ridesByClock(userId, circuit),
  );
  const isBusy = ({ userId }: Driver) =>
    runs.some(({ driverUserId, state }) => driverUserId === userId && state === 'in_transit');
  return ready.find((driver) => !isBusy(driver)) ?? ready[0];
}

function arrive(run: Run, circuit: Circuit): void {
  const arrival = (run.startedAt ?? 0) + rideMinutes(run) * minute;
  if (circuit.now() >= arrival) deliver(run, circuit, arrival);
}

function comeBack(run: Run, circuit: Circuit): void {
  const way = ridesByClock(run.driverUserId, circuit) ? rideMinutes(run) * minute : longestReturn;
  const back = (run.deliveredAt ?? 0) + way;
  if (circuit.now() >= back) run.returnClosedAt = back;
}
