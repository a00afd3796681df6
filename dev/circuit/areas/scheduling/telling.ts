import { localParts } from '#/core/formats/storeTime';
import type { Circuit } from '../../machine/call';
import type { Person } from '../../town/people';
import { managedStores, type Profile, staffOf } from '../../town/staff';
import { notify } from '../notifications';

type Shift = { merchantId: string };

/** "sabato 16/01 alle 18:00", as a push says when a shift begins. */
export function when({ startsAt }: { startsAt: string }): string {
  const { day, time } = localParts(new Date(startsAt));
  const weekday = new Intl.DateTimeFormat('it-IT', { weekday: 'long', timeZone: 'UTC' }).format(
    new Date(day),
  );
  return `${weekday} ${day.slice(8)}/${day.slice(5, 7)} alle ${time}`;
}

function tell(circuit: Circuit, people: Person[], { merchantId }: Shift, title: string, message: string) {
  for (const person of people) {
    notify(circuit, person, { type: 'employee_open_shift', title, message, payload: { merchantId } });
  }
}

/** Tells one of the staff, if their profile has an account. */
export function tellWorker(circuit: Circuit, profile: Profile, title: string, message: string): void {
  const people = circuit.people.filter(({ userId }) => userId === profile.userId);
  tell(circuit, people, profile, title, message);
}

export function tellManagers(circuit: Circuit, shift: Shift, title: string, message: string): void {
  const people = circuit.people.filter((person) =>
    managedStores(person, circuit).some(({ id }) => id === shift.merchantId),
  );
  tell(circuit, people, shift, title, message);
}

export function tellStaff(circuit: Circuit, shift: Shift, title: string, message: string): void {
  const staff = staffOf(circuit).profiles.filter(
    ({ merchantId, status }) => merchantId === shift.merchantId && status === 'active',
  );
  for (const profile of staff) tellWorker(circuit, profile, title, message);
}
