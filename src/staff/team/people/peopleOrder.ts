import type { EmployeeProfile } from '../../lifecycle/employeeRecords';

type Found = Pick<EmployeeProfile, 'displayName' | 'email' | 'phone' | 'present' | 'lastActivityAt'>;

/** The people whom a search finds: those on duty first, then whoever was active last. */
export function orderedEmployeePeople<Person extends Found>(
  profiles: readonly Person[],
  search: string,
): Person[] {
  const wanted = search.trim().toLocaleLowerCase();
  return profiles
    .filter(({ displayName, email, phone }) =>
      [displayName, email, phone].some((text) => text.toLocaleLowerCase().includes(wanted)),
    )
    .map((person) => ({ person, active: Date.parse(person.lastActivityAt ?? '') || 0 }))
    .sort(
      (one, other) =>
        Number(other.person.present) - Number(one.person.present) ||
        other.active - one.active ||
        one.person.displayName.localeCompare(other.person.displayName),
    )
    .map(({ person }) => person);
}

/** Whether somebody is no longer in the team. */
export function isFormer({ status }: Pick<EmployeeProfile, 'status'>): boolean {
  return status === 'inactive' || status === 'terminated' || status === 'rejected';
}

/** An Italian text when there is no way to reach the person. */
export function contactOf({ email, phone }: Pick<EmployeeProfile, 'email' | 'phone'>): string {
  return email || phone || 'Contatto non inserito';
}
