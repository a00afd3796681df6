import {
  also,
  anyUuid,
  type Checked,
  digest,
  distinct,
  exactObject,
  flag,
  list,
  matching,
  nullable,
  object,
  oneOf,
  onlyFields,
  text,
  whole,
} from '#/core/checks/check';
import { hexadecimal } from '#/core/kept/hexadecimal';
import { type CommandStore, keptCommand } from '#/core/kept/keptCommand';
import { keptValue } from '#/core/kept/keptValue';
import type { GetToken } from '#/core/requests/exchange';
import { shopRequest } from '#/core/requests/shopRequest';

/** One store, as the acting account sees it. */
export type StaffScope = { origin: string; actorId: string; merchantId: string };

const profile = also(
  object({
    profileId: anyUuid,
    name: matching(/\S/),
    /** "active", "inactive", or a word of the service's own. */
    status: text(),
    /** Changes with the account that the profile is linked to, and with its role. */
    targetBinding: digest,
    bindingStatus: oneOf('linked', 'unlinked', 'disabled', 'role_revoked', 'mismatch'),
    linkedUserId: nullable(anyUuid),
    linkedAccountName: nullable(text()),
    /** Whether the profile may be given rights. */
    grantable: flag,
    canManageMenu: flag,
    canManageStaff: flag,
  }),
  ({ status, bindingStatus, linkedUserId, grantable, canManageMenu, canManageStaff }) => {
    const isLinked = bindingStatus === 'linked';
    const isSomebody = linkedUserId !== null && (isLinked || bindingStatus === 'mismatch');
    const holdsAny = canManageMenu || canManageStaff;
    return (!grantable || (status === 'active' && isSomebody)) && (!holdsAny || (grantable && isLinked));
  },
);

const revision = whole(1, 2_147_483_647);

const permissions = also(
  object({
    actorId: anyUuid,
    merchantId: anyUuid,
    /** Of the rights of the whole store. */
    revision,
    /** The key of the next command. */
    requestKey: anyUuid,
    managementEnabled: flag,
    reason: nullable(oneOf('STAFF_PERMISSIONS_NOT_READY')),
    profiles: list(profile),
  }),
  ({ managementEnabled, reason, profiles }) =>
    managementEnabled === (reason === null) && distinct(profiles.map(({ profileId }) => profileId)),
);

export type StaffPermissionProfile = Checked<typeof profile>;
export type StaffPermissions = Checked<typeof permissions>;

export function validStaffPermissions(value: unknown, scope: StaffScope): value is StaffPermissions {
  return permissions(value) && value.actorId === scope.actorId && value.merchantId === scope.merchantId;
}

export async function readStaffPermissions(
  scope: StaffScope,
  getToken: GetToken,
  signal?: AbortSignal,
): Promise<StaffPermissions> {
  const { origin, actorId, merchantId } = scope;
  const command = { action: 'readStaffPermissions', merchantId };
  const reply = await shopRequest(origin, getToken, command, actorId, signal);
  if (!validStaffPermissions(reply, scope)) throw new Error('INVALID_STAFF_RESPONSE');
  return reply;
}

/** In the order in which they are kept and sent. */
const commandFields = {
  action: oneOf('saveStaffPermissions'),
  merchantId: anyUuid,
  profileId: anyUuid,
  expectedRevision: whole(1),
  expectedBinding: digest,
  canManageMenu: flag,
  canManageStaff: flag,
  requestKey: anyUuid,
};
const command = exactObject(commandFields);

export type StaffPermissionCommand = Checked<typeof command>;

/** Gives a command, new or kept on the phone, in the form to send, if it is one of this store. */
export function validateStaffPermissionPending(value: unknown, merchantId: string): StaffPermissionCommand {
  if (!command(value) || value.merchantId !== merchantId) throw new Error('INVALID_SAVED_COMMAND');
  const { profileId, requestKey } = value;
  return {
    ...onlyFields(commandFields, value),
    profileId: profileId.toLowerCase(),
    requestKey: requestKey.toLowerCase(),
  };
}

const receipt = exactObject({
  /** The acting account has taken its own right to manage rights from itself. */
  accessRevoked: flag,
  actorId: anyUuid,
  merchantId: anyUuid,
  requestKey: anyUuid,
  command: exactObject({ profileId: anyUuid, revision, canManageMenu: flag, canManageStaff: flag }),
});

export type StaffPermissionReceipt = Checked<typeof receipt>;

export function validStaffPermissionReceipt(
  answer: unknown,
  { actorId, merchantId }: StaffScope,
  sent: StaffPermissionCommand,
): answer is StaffPermissionReceipt {
  return (
    receipt(answer) &&
    answer.actorId === actorId &&
    answer.merchantId === merchantId &&
    answer.requestKey === sent.requestKey &&
    answer.command.profileId === sent.profileId &&
    answer.command.revision === sent.expectedRevision + 1 &&
    answer.command.canManageMenu === sent.canManageMenu &&
    answer.command.canManageStaff === sent.canManageStaff
  );
}

export async function saveStaffPermissions(
  scope: StaffScope,
  getToken: GetToken,
  given: StaffPermissionCommand,
): Promise<StaffPermissionReceipt> {
  const answer = await shopRequest(scope.origin, getToken, given, scope.actorId);
  if (!validStaffPermissionReceipt(answer, scope, given)) throw new Error('INVALID_STAFF_RESPONSE');
  return answer;
}

/** Where a store's command is kept until its receipt was checked. */
export function staffPermissionStore(scope: StaffScope): CommandStore<StaffPermissionCommand> {
  const { origin, actorId, merchantId } = scope;
  const named = JSON.stringify([origin, actorId, merchantId]);
  const kept = keptValue(`zefo.staff-permissions.${hexadecimal(named)}`, {
    parse: (stored) => validateStaffPermissionPending(JSON.parse(stored), merchantId),
    most: 2048,
    unreadable: 'stays',
  });
  return keptCommand(kept, 'STAFF_PENDING_EXISTS');
}
