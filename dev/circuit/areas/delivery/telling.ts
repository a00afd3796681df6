import type { Circuit } from '../../machine/call';
import type { Run } from '../../town/deliveries';
import { activeDriver } from '../../town/drivers';
import { isAdministrator, type Person } from '../../town/people';
import { operatedStores } from '../../town/staff';
import { notify } from '../notifications';

/** A new run: its driver hears of it, or all who may take it. */
export function announce(run: Run, circuit: Circuit): void {
  const { driverUserId } = run;
  const kind = driverUserId ? 'delivery_assigned' : 'delivery_created';
  const drivers = circuit.people.filter(
    ({ userId }) =>
      activeDriver(userId, run.merchantId, circuit) && (!driverUserId || userId === driverUserId),
  );
  tell(drivers, run, kind, 'Nuova consegna', circuit);
}

/** The driver has the store's pay. */
export function tellDriver(run: Run, kind: string, title: string, circuit: Circuit): void {
  const driver = circuit.people.filter(({ userId }) => userId === run.driverUserId);
  tell(driver, run, kind, title, circuit);
}

/** The store hears how a run goes on, from drivers who are somebody here. */
export function tellStore(run: Run, kind: string, title: string, circuit: Circuit): void {
  if (!circuit.people.some(({ userId }) => userId === run.driverUserId)) return;
  const people = circuit.people.filter(
    (person) =>
      !isAdministrator(person) && operatedStores(person, circuit).some(({ id }) => id === run.merchantId),
  );
  tell(people, run, kind, title, circuit);
}

function tell(people: Person[], run: Run, type: string, title: string, circuit: Circuit): void {
  for (const person of people) {
    const payload = { merchantId: run.merchantId, deliveryId: run.id };
    notify(circuit, person, { type, title, message: run.address, payload });
  }
}
