/*
 * Checks which parts of the team department open for whom, with rights read from a simulated
 * backend and not made up by hand. For each person the test compares the contents that the
 * sections lead to, the labels of the open tabs, and the sections offered for a single person.
 */
import { readManagement } from '#/merchant/workspace/management';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import {
  contentOf,
  isTabOpen,
  personSections,
  type TeamAccess,
  type TeamSection,
  teamTabs,
} from './teamSections';

jest.mock('#/platform/files');

/**
 * The order counts: the expected contents are listed as they first turn up along this list.
 */
const sections: TeamSection[] = [
  'supervision',
  'planning',
  'people',
  'newPerson',
  'activation',
  'payroll',
  'staff',
  'reports',
  'attendance',
];

/** What the services let somebody do with the team of the first store that is offered to them. */
async function accessOf(name: string): Promise<TeamAccess | undefined> {
  // Each call makes a backend of its own, so one person's session can't affect another's.
  const { origin, getToken } = signedIn(createCircuit(), name);
  const { access, merchantId } = await readManagement(origin, getToken, {});
  if (!access || !merchantId) return undefined;
  // Each right is a list of stores, and what matters is whether this one store is in it.
  const has = (merchants: { id: string }[]) => merchants.some(({ id }) => id === merchantId);
  return {
    operationalAccess: has(access.operationsMerchants),
    peopleAccess: has(access.peopleMerchants),
    schedulingAccess: has(access.schedulingMerchants),
    supervisionAccess: has(access.supervisionMerchants),
    payrollAccess: has(access.payrollMerchants),
    staffPermissionAccess: has(access.staffPermissionMerchants),
  };
}

/**
 * Three lines: contents, tab labels, sections of a person.
 */
const everything = [
  'supervision planning register payroll reports attendance',
  'Oggi Persone Turni Report',
  'attendance reports planning payroll',
];
const onlyTheDay = [
  'peopleList activationCode reports attendance',
  'Oggi Persone Report',
  'attendance reports',
];

test.each([
  ['Sophie Lambert', everything],
  ['Luca Moretti', onlyTheDay],
  ['Chiara Romano', onlyTheDay],
])('%s sees of a team what their task needs', async (name, expected) => {
  const access = (await accessOf(name)) as TeamAccess;
  // The set joins sections that lead to the same content. “home” is removed since it is no content
  // of the department to be compared here.
  const contents = new Set(sections.map((section) => contentOf(section, access)));
  contents.delete('home');
  const tabs = teamTabs.filter((tab) => isTabOpen(tab, access)).map(({ label }) => label);
  expect([[...contents], tabs, personSections(access)].map((seen) => seen.join(' '))).toEqual(expected);
});

test('only an owner hands out rights, and whoever works in no store sees no team', async () => {
  // “permissions” appears in neither of the expected lists above, not even in the longer one.
  expect(contentOf('staff', (await accessOf('Marco Esposito')) as TeamAccess)).toBe('permissions');
  expect(await accessOf('Karim Benali')).toBeUndefined();
  expect(await accessOf('Giulia Ferrari')).toBeUndefined();
});
