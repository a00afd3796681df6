import type { Circuit } from '../../machine/call';
import type { Person } from '../../town/people';
import { managedStores, staffOf } from '../../town/staff';
import { need } from './refusal';

/** The shortcuts that a store's owner puts into the bars of the staff. */
const tools = ['cash', 'delivery'];

export function myQuickTools({ userId }: Person, circuit: Circuit) {
  const profiles = staffOf(circuit).profiles.filter((profile) => profile.userId === userId);
  const given = profiles.flatMap(({ profileId }) => [...assignedTo(profileId, circuit)]);
  return { enabled: true, tools: [...new Set(given)] };
}

export function staffQuickTools(person: Person, asked: unknown, circuit: Circuit) {
  const merchantId = String(asked).toLowerCase();
  need(
    managedStores(person, circuit).some(({ id }) => id === merchantId),
    'SHOP_FORBIDDEN',
  );
  const staff = withAccount(merchantId, circuit).map(({ profileId, displayName, userId }) => ({
    profileId,
    name: displayName,
    accountName: circuit.people.find((colleague) => colleague.userId === userId)?.name,
    tools: [...assignedTo(profileId, circuit)],
  }));
  return { enabled: true, merchantId, staff };
}

type Assignment = { merchantId: string; profileId: string; tool: string; enabled: boolean };

export function setStaffQuickTool(person: Person, assignment: Assignment, circuit: Circuit) {
  const { profileId, tool, enabled } = assignment;
  const { staff, merchantId } = staffQuickTools(person, assignment.merchantId, circuit);
  need(
    staff.some((colleague) => colleague.profileId === profileId),
    'STAFF_PROFILE_NOT_LINKED',
  );
  need(tools.includes(tool), 'STAFF_QUICK_TOOL_NOT_READY');
  const assigned = assignedTo(profileId, circuit);
  if (enabled) assigned.add(tool);
  else assigned.delete(tool);
  return staffQuickTools(person, merchantId, circuit);
}

function withAccount(merchantId: string, circuit: Circuit) {
  return staffOf(circuit).profiles.filter(
    (profile) => profile.merchantId === merchantId && profile.userId && profile.status === 'active',
  );
}

function assignedTo(profileId: string, circuit: Circuit): Set<string> {
  return circuit.state(`quick tools ${profileId}`, () => new Set<string>());
}
