/*
 * Decides whether a reply proves that a given staff command was carried out. The reply must first
 * have the shape of a receipt, then repeat the person, store, action and request of the command,
 * and finally show an outcome that fits the action.
 */
import { anything, type Checked, nullable, object, oneOf, optional, text } from '#/core/checks/check';
import { cashUuid } from '#/core/requests/commands';
import { type EmployeeCommand, employeeRevision } from './employeeCommands';
import { employeeStatus } from './employeeRecords';

const employeeReceipt = object({
  saved: oneOf(true),
  actorId: cashUuid,
  merchantId: cashUuid,
  action: text(),
  requestKey: cashUuid,
  revision: employeeRevision,
  profileId: nullable(cashUuid),
  activationId: nullable(cashUuid),
  status: text(),
  origin: optional(anything),
});

export type EmployeeReceipt = Checked<typeof employeeReceipt>;

/** Whether a reply confirms this very command, and with the outcome that such a command has. */
export function confirms(
  receipt: unknown,
  command: EmployeeCommand,
  scope: { actorId: string; merchantId: string },
): receipt is EmployeeReceipt {
  // The shape comes first: BigInt throws on a text that is not a number. Revisions have up to 18
  // digits, beyond exact numbers, and as texts "10" would sort before "9". A command built on
  // revision 7 accepts 7 or 8 but not 6. Profile and activation are compared only if the command
  // names them.
  return (
    employeeReceipt(receipt) &&
    receipt.actorId === scope.actorId &&
    receipt.merchantId === scope.merchantId &&
    receipt.action === command.action &&
    receipt.requestKey === command.requestKey &&
    BigInt(receipt.revision) >= BigInt(command.expectedRevision) &&
    (!('profileId' in command) || receipt.profileId === command.profileId) &&
    (!('activationId' in command) || receipt.activationId === command.activationId) &&
    endsAsAsked(receipt, command)
  );
}

function endsAsAsked(receipt: EmployeeReceipt, command: EmployeeCommand): boolean {
  const { status, profileId, activationId } = receipt;
  // Applying may end in two ways: active with a profile, or waiting with an activation. An
  // approval ends as "active" for an imported person but as "approved" for a request.
  switch (command.action) {
    case 'createEmployee':
    case 'bindEmployee':
      return status === 'active' && profileId !== null && activationId === null;
    case 'archiveEmployee':
      return status === 'inactive' && activationId === null;
    case 'updateEmployee':
      return employeeStatus(status) && activationId === null;
    case 'applyEmployee':
      return (
        (status === 'active' && profileId !== null) ||
        (status === 'pending_approval' && activationId !== null)
      );
    case 'reviewImportedEmployee':
      return (
        receipt.origin === 'imported' &&
        activationId === null &&
        status === (command.decision === 'approve' ? 'active' : 'rejected')
      );
    case 'reviewEmployee':
      return command.decision === 'approve'
        ? status === 'approved' && profileId !== null
        : status === 'rejected';
  }
}
