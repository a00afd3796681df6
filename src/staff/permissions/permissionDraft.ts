/*
 * Turns a profile into an editable draft and a draft into the command that is sent. A draft
 * carries the chosen rights together with their basis: the revision, request key and binding of
 * the reading they were chosen on. Keeping the two apart lets a choice move to a newer reading
 * without being changed.
 */
import type { StaffPermissionCommand, StaffPermissionProfile, StaffPermissions } from './staffPermissions';

type Rights = Pick<StaffPermissionProfile, 'canManageMenu' | 'canManageStaff'>;

/** The rights that one person is to have, and what they were chosen on. */
export type PermissionDraft = Rights &
  Pick<StaffPermissionProfile, 'profileId' | 'name' | 'grantable'> & {
    revision: number;
    requestKey: string;
    expectedBinding: string;
    /** Absent when nobody can tell any more to which account the rights were given. */
    account?: Account;
  };

type Account = Pick<StaffPermissionProfile, 'linkedUserId' | 'linkedAccountName'>;

export function draftOf(profile: StaffPermissionProfile, permissions: StaffPermissions): PermissionDraft {
  const { profileId, name, canManageMenu, canManageStaff } = profile;
  return { profileId, name, canManageMenu, canManageStaff, ...basisOf(profile, permissions) };
}

/**
 * Only the basis is replaced; the rights stay as chosen. A draft with menu on at revision 4
 * becomes menu on at revision 5, even if the profile now says off.
 */
export function renewed(
  draft: PermissionDraft,
  profile: StaffPermissionProfile,
  permissions: StaffPermissions,
): PermissionDraft {
  return { ...draft, ...basisOf(profile, permissions) };
}

function basisOf(profile: StaffPermissionProfile, { revision, requestKey }: StaffPermissions) {
  const { grantable, targetBinding: expectedBinding, linkedUserId, linkedAccountName } = profile;
  return { grantable, revision, requestKey, expectedBinding, account: { linkedUserId, linkedAccountName } };
}

/** What a command wanted that was kept on the phone, and refused when it went out again. */
export function recoveredDraft(
  command: StaffPermissionCommand,
  permissions: StaffPermissions | undefined,
): PermissionDraft {
  // The basis comes from the command, not from the newer reading, so a comparison can still see
  // what has changed.
  const { profileId, expectedRevision, expectedBinding, requestKey, canManageMenu, canManageStaff } = command;
  // If the person is not found, grantable falls back to false and the form allows only revoking
  // both.
  const profile = permissions?.profiles.find((one) => one.profileId === profileId);
  return {
    profileId,
    name: profile?.name ?? 'Profilo staff',
    grantable: profile?.grantable ?? false,
    revision: expectedRevision,
    requestKey,
    expectedBinding,
    account: profile?.targetBinding === expectedBinding ? profile : undefined,
    canManageMenu,
    canManageStaff,
  };
}

export function commandOf(draft: PermissionDraft, merchantId: string): StaffPermissionCommand {
  const { profileId, revision, expectedBinding, canManageMenu, canManageStaff, requestKey } = draft;
  return {
    action: 'saveStaffPermissions',
    merchantId,
    profileId,
    expectedRevision: revision,
    expectedBinding,
    canManageMenu,
    canManageStaff,
    requestKey,
  };
}
