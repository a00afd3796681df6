import type { Check } from '#/core/checks/check';
import { type ApiCommand, cashRequest, cashUuid } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';
import { type EmployeeCommand, validateEmployeeCommand } from './employeeCommands';
import { confirms, type EmployeeReceipt } from './employeeReceipt';
import {
  type EmployeeAccountPreview,
  type EmployeeContext,
  type EmployeeQrPreview,
  type EmployeeRoster,
  employeeAccountPreview,
  employeeContext,
  employeeQrPreview,
  employeeRoster,
} from './employeeRecords';

/** One store, as the signed-in person sees it. */
type StoreScope = { origin: string; actorId: string; merchantId: string };

/** A store's manager commands its staff; "self" is a person's own application. */
export type EmployeeScope = StoreScope & { mode: 'manager' | 'self' };

export function readEmployeeContext(
  origin: string,
  getToken: GetToken,
  actorId?: string,
): Promise<EmployeeContext> {
  return read(origin, getToken, { action: 'context' }, employeeContext, { actorId });
}

export function readEmployeeRoster(scope: StoreScope, getToken: GetToken): Promise<EmployeeRoster> {
  const { origin, actorId, merchantId } = scope;
  const command = { action: 'employeeRoster', merchantId };
  return read(origin, getToken, command, employeeRoster, { actorId, merchantId });
}

/** Asks the service which store a scanned text names. The text goes as it was read. */
export async function previewEmployeeQr(
  origin: string,
  getToken: GetToken,
  actorId: string,
  qr: string,
): Promise<EmployeeQrPreview> {
  if (qr.trim() === '' || qr.length > 4096) throw new Error('INVALID_EMPLOYEE_QR');
  return read(origin, getToken, { action: 'employeeQrPreview', qr }, employeeQrPreview, { actorId });
}

export async function previewEmployeeAccount(
  scope: StoreScope,
  getToken: GetToken,
  accountId: string,
): Promise<EmployeeAccountPreview> {
  if (!cashUuid(accountId)) throw new Error('EMPLOYEE_ACCOUNT_INVALID');
  const { origin, actorId, merchantId } = scope;
  const command = { action: 'employeeAccountPreview', merchantId, accountId };
  return read(origin, getToken, command, employeeAccountPreview, { actorId, merchantId, accountId });
}

/** The account in an account code ("ZEFO:ACCOUNT:" and its id) or in a bare id. */
export function employeeAccountId(text: string): string {
  const accountId = text
    .trim()
    .replace(/^ZEFO:ACCOUNT:/, '')
    .toLowerCase();
  if (!cashUuid(accountId)) throw new Error('EMPLOYEE_ACCOUNT_INVALID');
  return accountId;
}

/** Gives a command, new or kept on the phone, in the form to send, if it is one of this scope. */
export function employeePendingCommand(
  command: unknown,
  scope: Pick<EmployeeScope, 'merchantId' | 'mode'>,
): EmployeeCommand {
  const valid = validateEmployeeCommand(command);
  const own = valid.action === 'applyEmployee';
  if (valid.merchantId !== scope.merchantId || own !== (scope.mode === 'self')) {
    throw new Error('INVALID_SAVED_COMMAND');
  }
  return valid;
}

export async function sendEmployeeCommand(
  scope: EmployeeScope,
  getToken: GetToken,
  command: EmployeeCommand,
): Promise<EmployeeReceipt> {
  const sent = employeePendingCommand(command, scope);
  const receipt = await cashRequest(scope.origin, getToken, sent, scope.actorId, 'employee-lifecycle');
  if (!confirms(receipt, sent, scope)) throw new Error('INVALID_EMPLOYEE_RECEIPT');
  return receipt;
}

/** Reads a record that must be valid and about exactly what was asked. */
async function read<T extends object>(
  origin: string,
  getToken: GetToken,
  command: ApiCommand,
  valid: Check<T>,
  asked: { actorId?: string; merchantId?: string; accountId?: string },
): Promise<T> {
  const reply = await cashRequest(origin, getToken, command, asked.actorId, 'employee-lifecycle');
  const echoes = Object.entries(asked).filter(([, id]) => id);
  if (!valid(reply) || !echoes.every(([name, id]) => reply[name as keyof T] === id)) {
    throw new Error('INVALID_EMPLOYEE_RESPONSE');
  }
  return reply;
}
