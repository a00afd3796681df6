/*
 * Decides who may edit a store's menu or hand out staff rights, and lets those with the staff
 * right change them. A role can settle the question; otherwise the rights saved on a staff profile
 * count, read through profileView, which ignores them when they no longer fit the account. Reading
 * the permissions gives out a revision and a binding for each profile, and a save must return both
 * unchanged. The rights live on the profile, the revision in the circuit's state for each store.
 */
import type { Circuit } from '../../machine/call';
import { type Command, nextKey, once } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { isAdministrator, type Person } from '../../town/people';
import { type Profile, sha256, staffOf } from '../../town/staff';
import { tellWorker } from '../staff/news';
import type { Shop } from './shops';

type Right = 'canManageMenu' | 'canManageStaff';

/** Whether somebody may do this in a store: its owner, its manager for the menu, and whom the owner allowed it. */
export function mayManage(person: Person, right: Right, merchantId: string, circuit: Circuit): boolean {
  // A manager's role covers the menu only; the staff right comes from ownership or from a saved
  // grant.
  const runsIt = person.roles.some(
    (role) =>
      (role.kind === 'owner' || (role.kind === 'manager' && right === 'canManageMenu')) &&
      role.stores.includes(merchantId),
  );
  // Kept as a function so that the profiles are searched only when no role has settled it.
  const allowed = () =>
    staffAt(merchantId, circuit).some(
      (profile) => profile.userId === person.userId && rightsOf(profile, circuit)[right],
    );
  return runsIt || allowed();
}

/** Where somebody may edit the menu or hand out rights, as the shop's context tells it. */
export function capabilities(person: Person, shops: Shop[], circuit: Circuit) {
  const links = shops
    .map(({ id: storeId, merchantId, name }) => ({
      storeId,
      merchantId,
      name,
      canManageCatalog: mayManage(person, 'canManageMenu', merchantId, circuit),
      canManageStaffPermissions: mayManage(person, 'canManageStaff', merchantId, circuit),
    }))
    .filter((link) => link.canManageCatalog || link.canManageStaffPermissions);
  // Stores where the person has neither right have already been dropped from the links.
  const stores = (may: typeof links) => may.map(({ storeId }) => storeId);
  return {
    // Administrators change every menu from their console: no link leads them into a store.
    catalogStores: isAdministrator(person)
      ? shops.map(({ id }) => id)
      : stores(links.filter((link) => link.canManageCatalog)),
    staffPermissionStores: stores(links.filter((link) => link.canManageStaffPermissions)),
    capabilityStoreLinks: links,
  };
}

export function readStaffPermissions(command: Command<{ merchantId: string }>) {
  const { person, body, circuit } = command;
  const { merchantId } = body;
  needStaffRight(command);
  return {
    actorId: person.userId,
    merchantId,
    revision: delegationsOf(merchantId, circuit).revision,
    requestKey: nextKey(circuit, `staff rights ${merchantId} ${person.userId}`),
    managementEnabled: true,
    reason: null,
    profiles: staffAt(merchantId, circuit).map((profile) => profileView(profile, circuit)),
  };
}

type Save = {
  merchantId: string;
  profileId: string;
  expectedRevision: number;
  expectedBinding: string;
  canManageMenu: boolean;
  canManageStaff: boolean;
  requestKey: string;
};

/**
 * The checks run from the caller's right to the profile, its binding and the revision, and nothing
 * changes until all have passed.
 */
export const saveStaffPermissions = once((command: Command<Save>) => {
  const { person, body, circuit } = command;
  const { merchantId, profileId, requestKey, canManageMenu, canManageStaff } = body;
  needStaffRight(command);
  const isSound = typeof canManageMenu === 'boolean' && typeof canManageStaff === 'boolean';
  need(isSound, 'INVALID_STAFF_PERMISSIONS');
  const profile = staffAt(merchantId, circuit).find((candidate) => candidate.profileId === profileId);
  need(profile, 'STAFF_PROFILE_NOT_LINKED');
  const { targetBinding: binding, grantable } = profileView(profile, circuit);
  need(body.expectedBinding === binding, 'STAFF_BINDING_CHANGED');
  const delegations = delegationsOf(merchantId, circuit);
  // The revision counts changes across the whole store. If two people both read revision 1, the
  // first save makes it 2 and the second is refused, even for another profile.
  need(body.expectedRevision === delegations.revision, 'STAFF_PERMISSIONS_CHANGED');
  // A profile that cannot be granted anything can still have both rights taken away.
  need(grantable || !(canManageMenu || canManageStaff), 'STAFF_PROFILE_NOT_LINKED');

  // Saving under the current binding turns a mismatch back into linked, so the new rights take
  // effect.
  profile.rights = { binding, canManageMenu, canManageStaff };
  delegations.revision++;
  tellWorker(profile, 'I tuoi permessi sono cambiati', circuit);
  // Worked out after the change, because people can take the staff right from their own profile.
  return {
    accessRevoked: !mayManage(person, 'canManageStaff', merchantId, circuit),
    actorId: person.userId,
    merchantId,
    requestKey,
    command: { profileId, canManageMenu, canManageStaff, revision: delegations.revision },
  };
}, 'REQUEST_CONFLICT');

function needStaffRight({ person, body, circuit }: Command<{ merchantId: string }>): void {
  need(mayManage(person, 'canManageStaff', body.merchantId, circuit), 'SHOP_FORBIDDEN');
}

function delegationsOf(merchantId: string, circuit: Circuit): { revision: number } {
  return circuit.state(`staff rights ${merchantId}`, () => ({ revision: 1 }));
}

function staffAt(merchantId: string, circuit: Circuit): Profile[] {
  return staffOf(circuit).profiles.filter((profile) => profile.merchantId === merchantId);
}

/** Rights belong to the account that got them: they end when the profile changes hands, or its work ends. */
function rightsOf(profile: Profile, circuit: Circuit): Record<Right, boolean> {
  const { canManageMenu, canManageStaff } = profileView(profile, circuit);
  return { canManageMenu, canManageStaff };
}

function profileView(profile: Profile, circuit: Circuit) {
  const { profileId, displayName, status, userId, roleEnabled, rights } = profile;
  // Changes whenever the profile gets another user or its role is switched, which sets aside
  // rights saved under the former value.
  const targetBinding = sha256([profileId, userId, roleEnabled]);
  const account = circuit.people.find((person) => person.userId === userId);
  // A profile that never got rights has nothing to mismatch and counts as linked if the rest is in
  // order.
  const isOther = rights !== null && rights.binding !== targetBinding;
  const bindingStatus = bindingOf(profile, account, isOther);
  // A mismatch may receive new rights but holds none of the old ones until they are saved again.
  const grantable = status === 'active' && (bindingStatus === 'linked' || bindingStatus === 'mismatch');
  const holds = grantable && bindingStatus === 'linked';
  return {
    profileId,
    name: displayName,
    status,
    targetBinding,
    bindingStatus,
    linkedUserId: userId,
    linkedAccountName: account?.name ?? null,
    grantable,
    canManageMenu: holds && rights?.canManageMenu === true,
    canManageStaff: holds && rights?.canManageStaff === true,
  };
}

function bindingOf({ userId, roleEnabled }: Profile, account: Person | undefined, isOther: boolean) {
  // The first reason that applies wins, so a revoked role is reported ahead of a mismatch. A user
  // with no account among the circuit's people is not reported as disabled.
  if (!userId) return 'unlinked';
  if (account && !account.linked) return 'disabled';
  if (!roleEnabled) return 'role_revoked';
  return isOther ? 'mismatch' : 'linked';
}
