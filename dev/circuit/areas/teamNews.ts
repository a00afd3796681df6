import type { Circuit } from '../machine/call';
import type { Person } from '../town/people';
import { managedStores, type Profile } from '../town/staff';
import { notify } from './notifications';

type At = Pick<Profile, 'merchantId'>;

/** Tells one of a store's people what was decided about them. */
export function tellWorker(
  { userId, merchantId }: At & Pick<Profile, 'userId'>,
  title: string,
  circuit: Circuit,
  message?: string,
): void {
  const people = circuit.people.filter((person) => person.userId === userId);
  tell(people, 'event', { merchantId }, title, circuit, message);
}

/** Whoever runs the store hears who comes, goes and wants to join. */
export function tellManagers({ merchantId }: At, title: string, circuit: Circuit): void {
  const people = circuit.people.filter((person) =>
    managedStores(person, circuit).some(({ id }) => id === merchantId),
  );
  tell(people, 'employee_clock', { merchantId }, title, circuit);
}

/** As a change of the team, so that open apps read again what it touches. */
function tell(
  people: Person[],
  type: string,
  { merchantId }: At,
  title: string,
  circuit: Circuit,
  message?: string,
) {
  const storeName = circuit.stores.find(({ id }) => id === merchantId)?.name ?? '';
  for (const person of people) {
    notify(circuit, person, {
      type,
      kind: 'employee_clock',
      title,
      message: message || storeName,
      payload: { merchantId },
    });
  }
}
