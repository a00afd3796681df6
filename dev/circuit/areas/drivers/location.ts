/*
 * Follows drivers on their way and adds up what they rode. A driver's report sets the position and
 * extends the runs still under way; live and tracks show this to the store's operators, with
 * computed places for drivers who ride by the clock. The ranking and the kilometre report are for
 * managers, and both start from deliveredIn, so they agree on which runs belong to a period.
 */
import { localDay } from '#/core/formats/storeTime';
import type { Circuit } from '../../machine/call';
import { commandArea } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { kilometresBetween, type Place } from '../../town/addresses';
import { minutesOnTheWay, payoutOf, type Run } from '../../town/deliveries';
import { activeDriver, activeDrivers, type Driver } from '../../town/drivers';
import { noteStep, placeByClock, riddenTrack } from '../../town/whereabouts';
import { isSeen } from '../delivery/actions';
import { type Delivered, deliveredOf, roundTrip, startOf, sumOf } from '../delivery/earnings';
import { ridesByClock } from '../delivery/ride';
import { type AtStore, needManager, needOperator, runsAt, runsOf } from '../delivery/runs';

/** Where the drivers are, and what ways they went. */
export const driverLocation = commandArea('driver-location', {
  report,
  clear: (command: AtStore) => {
    // Only the driver's position goes; the runs and their tracks are left as they are.
    ownPlace(command).position = null;
    return {};
  },
  live,
  tracks,
  ranking,
  kmReport,
});

function ownPlace({ person, body, circuit }: AtStore): Driver {
  // The driver is found by the caller's own account, so nobody reports or clears a place for
  // somebody else.
  const driver = activeDriver(person.userId, body.merchantId, circuit);
  need(driver, 'FORBIDDEN');
  return driver;
}

function report(command: AtStore<Place>) {
  const driver = ownPlace(command);
  // Going offline clears the position, and this check keeps a late report from bringing it back.
  need(driver.declaredOnline, 'DRIVER_OFFLINE');
  const { latitude, longitude } = command.body;
  need(Math.abs(latitude) <= 90 && Math.abs(longitude) <= 180, 'INVALID_POSITION');
  const { circuit } = command;
  driver.position = { latitude, longitude, at: circuit.now() };
  for (const run of onTheWay(driver.merchantId, circuit)) {
    // One driver may carry several orders at once, so a single report can extend several runs.
    if (run.driverUserId === driver.userId) follow(run, { latitude, longitude }, circuit);
  }
  return {};
}

const atTheStoreKm = 0.15;

function follow(run: Run, place: Place, circuit: Circuit): void {
  noteStep(run, place);
  const store = circuit.stores.find(({ id }) => id === run.merchantId) as Place;
  // Within 150 metres of the store a delivered run counts as returned. The state is checked too,
  // because a run in transit begins near the store and would otherwise be closed as it leaves.
  if (run.state === 'delivered' && kilometresBetween(place, store) < atTheStoreKm) {
    // With this time set, onTheWay no longer returns the run, so later reports don't extend it and
    // tracks stops showing it.
    run.returnClosedAt = circuit.now();
  }
}

/** Those whose driver has not come back yet. */
function onTheWay(merchantId: string, circuit: Circuit): Run[] {
  return runsAt(merchantId, circuit).filter(
    ({ state, returnClosedAt }) =>
      state === 'in_transit' || (state === 'delivered' && returnClosedAt === null),
  );
}

function live(command: AtStore) {
  needOperator(command);
  const { body, circuit } = command;
  const now = circuit.now();
  const known = activeDrivers(body.merchantId, circuit).filter(({ userId }) => userId !== null);
  return {
    drivers: known.map((driver) => {
      const { userId, name, vehicleType } = driver;
      if (ridesByClock(userId, circuit)) {
        // The place is computed anew on each call and stored before it is read below. Being dated
        // two seconds back, it shows an ageSeconds of 2.
        driver.position = { ...placeByClock(driver, runsOf(circuit), circuit), at: now - 2_000 };
      }
      const { position } = driver;
      return {
        userId,
        name,
        vehicleType,
        effectiveOnline: isSeen(driver, now),
        position: position && {
          latitude: position.latitude,
          longitude: position.longitude,
          ageSeconds: Math.round((now - position.at) / 1000),
        },
      };
    }),
  };
}

function tracks(command: AtStore) {
  needOperator(command);
  const { body, circuit } = command;
  const trips = onTheWay(body.merchantId, circuit).map((run) => ({
    deliveryId: run.id,
    points: ridesByClock(run.driverUserId, circuit) ? riddenTrack(run, circuit) : run.track,
  }));
  // A run without points has no line to draw yet, so it is left out.
  return { trips: trips.filter(({ points }) => points.length > 0) };
}

type Period = 'today' | '7d' | '30d';

const day = 24 * 60 * 60_000;

function deliveredIn({ body, circuit }: AtStore<{ period: Period }>): Delivered[] {
  const now = circuit.now();
  // The day's period starts with the local day, while the other two reach back from this moment:
  // at 15:00, '7d' starts exactly 168 hours earlier and not at midnight.
  const starts = { today: startOf(localDay(new Date(now))), '7d': now - 7 * day, '30d': now - 30 * day };
  const start = starts[body.period];
  // A period such as '90d' has no start and is refused here, before it could reach the comparison
  // below.
  need(start !== undefined, 'INVALID_PERIOD');
  return deliveredOf(runsAt(body.merchantId, circuit)).filter(({ deliveredAt }) => deliveredAt >= start);
}

function averageMinutes(runs: Run[]): number | null {
  // Runs without a known time leave both the sum and the divisor. Times of 20, 25 and unknown give
  // 22.5, rounded to 23, and not 15. With no known time the average is null.
  const known = runs.filter((run) => minutesOnTheWay(run) !== null);
  return known.length ? Math.round(sumOf(known, minutesOnTheWay) / known.length) : null;
}

function ranking(command: AtStore<{ period: Period }>) {
  needManager(command);
  const { body, circuit } = command;
  const delivered = deliveredIn(command);
  const rows = activeDrivers(body.merchantId, circuit).flatMap((driver) => {
    const { userId, name } = driver;
    const runs = delivered.filter((run) => run.driverUserId === userId);
    // An empty array makes flatMap leave this driver out of the ranking.
    if (userId === null) return [];
    const avgMinutes = averageMinutes(runs);
    // The hourly rate keeps one decimal: an average of 23 minutes gives 60 / 23 = 2.608, times ten
    // and rounded 26, so 2.6. An average of null or 0 gives null, which avoids dividing by zero.
    return {
      userId,
      name,
      quickest: false,
      online: ridesByClock(userId, circuit) || isSeen(driver, circuit.now()),
      meters: sumOf(runs, roundTrip),
      earningsMinor: sumOf(runs, payoutOf),
      deliveries: runs.length,
      avgMinutes,
      perHour: avgMinutes ? Math.round((60 / avgMinutes) * 10) / 10 : null,
    };
  });
  // Most deliveries first; with equal numbers, the longer distance goes first.
  rows.sort((one, other) => other.deliveries - one.deliveries || other.meters - one.meters);
  // The filter makes a new array of the same rows, so this sort leaves the ranking's order alone
  // while the flag set below still shows up in it. With equal averages, the one higher in the
  // ranking wins.
  const quickest = rows
    .filter(({ avgMinutes }) => avgMinutes !== null)
    .sort((one, other) => (one.avgMinutes as number) - (other.avgMinutes as number))[0];
  if (quickest) quickest.quickest = true;
  return { ranking: rows };
}

const most = 500;

function kmReport(command: AtStore<{ period: Period }>) {
  needManager(command);
  const { body, circuit } = command;
  const all = deliveredIn(command);
  // The limit holds for the totals as well as the rows: of 501 runs, 500 are counted and listed,
  // and partial is true. With exactly 500 it is false.
  const delivered = all.slice(0, most);
  // Runs without a payout stay out of the totals, their deliveries and metres included. They still
  // appear in the rows, with 0 and the unpriced mark, so the two parts need not add up to the
  // same.
  const priced = delivered.filter((run) => payoutOf(run) !== null);
  const drivers = [...new Set(priced.map(({ driverUserId }) => driverUserId))];
  return {
    partial: all.length > most,
    totals: drivers.map((driverId) => {
      // Only active drivers are looked up for the name; one who has since left keeps the totals
      // under the name 'Driver'.
      const runs = priced.filter(({ driverUserId }) => driverUserId === driverId);
      return {
        driverId,
        name: activeDriver(driverId, body.merchantId, circuit)?.name ?? 'Driver',
        deliveries: runs.length,
        meters: sumOf(runs, roundTrip),
        payoutMinor: sumOf(runs, payoutOf),
        outstandingMinor: sumOf(
          runs.filter(({ paidAt }) => paidAt === null),
          payoutOf,
        ),
        avgMinutes: averageMinutes(runs),
      };
    }),
    rows: delivered.map((run) => ({
      id: run.id,
      address: run.address,
      meters: roundTrip(run),
      minutes: minutesOnTheWay(run),
      payoutMinor: payoutOf(run) ?? 0,
      unpriced: payoutOf(run) === null,
    })),
  };
}
