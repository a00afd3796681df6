import type { Circuit } from '../../machine/call';
import type { Person } from '../../town/people';
import { managedStores, type Profile } from '../../town/staff';
import { notify } from '../notifications';

type At = Pick<Profile, 'merchantId'>;

/** Tells one of a store's people what was decided about them. */
export function tellWorker(
  { userId, merchantId }: At & Pick<Profile, 'userId'>,
  title: string,
  circuit: Circuit,
  message?: string,
): void {
  const people = circuit.people.filter((person) => person.userId === userId);
  // By its kind, open apps read again what a change of the team touches. The clock's own kind would lead to the
  // tools of whoever runs the store.
  tell(people, { type: 'event', kind: 'employee_open_shift' }, { merchantId }, title, circuit, message);
}

/** Whoever runs the store hears who comes, goes and wants to join. */
export function tellManagers(
  { merchantId }: At,
  title: string,
  circuit: Circuit,
  type = 'employee_clock',
): void {
  const people = circuit.people.filter((person) =>
    managedStores(person, circuit).some(({ id }) => id === merchantId),
  );
  tell(people, { type }, { merchantId }, title, circuit);
}

function tell(
  people: Person[],
  what: { type: string; kind?: string },
  { merchantId }: At,
  title: string,
  circuit: Circuit,
  message?: string,
) {
  const storeName = circuit.stores.find(({ id }) => id === merchantId)?.name ?? '';
  for (const person of people) {
    notify(circuit, person, {
      ...what,
      title,
      message: message || storeName,
      payload: { merchantId },
    });
  }
}
