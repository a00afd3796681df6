/*
 * Keeps the set of shortcuts assigned to each staff profile and shows it to the worker and to
 * whoever manages the store. Reads and changes share one set per profile in the circuit's state,
 * and setStaffQuickTool goes through staffQuickTools both for its access check and for its answer.
 */
import type { Circuit } from '../../machine/call';
import type { Command } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { managedStores, staffOf } from '../../town/staff';

/** The shortcuts that a store's owner puts into the bars of the staff. */
const tools = ['cash', 'delivery'];

export function myQuickTools({ person, circuit }: Command) {
  const profiles = staffOf(circuit).profiles.filter(({ userId }) => userId === person.userId);
  // Somebody with profiles in several stores gets their tools merged, each once.
  const given = profiles.flatMap(({ profileId }) => [...assignedTo(profileId, circuit)]);
  return { enabled: true, tools: [...new Set(given)] };
}

export function staffQuickTools({ person, body, circuit }: Command<{ merchantId: string }>) {
  const merchantId = String(body.merchantId).toLowerCase();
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

export function setStaffQuickTool(command: Command<Assignment>) {
  const { profileId, tool, enabled } = command.body;
  // Refuses those who do not manage the store, and limits the change to active profiles with a
  // user.
  const { staff } = staffQuickTools(command);
  need(
    staff.some((colleague) => colleague.profileId === profileId),
    'STAFF_PROFILE_NOT_LINKED',
  );
  need(tools.includes(tool), 'STAFF_QUICK_TOOL_NOT_READY');
  const assigned = assignedTo(profileId, command.circuit);
  // Changes the stored set in place; repeating the same request leaves it as it is.
  if (enabled) assigned.add(tool);
  else assigned.delete(tool);
  return staffQuickTools(command);
}

function withAccount(merchantId: string, circuit: Circuit) {
  return staffOf(circuit).profiles.filter(
    (profile) => profile.merchantId === merchantId && profile.userId && profile.status === 'active',
  );
}

function assignedTo(profileId: string, circuit: Circuit): Set<string> {
  // Callers that answer a request copy this set into an array.
  return circuit.state(`quick tools ${profileId}`, () => new Set<string>());
}
