import { type ApiCommand, cashRequest } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';
import {
  confirmsPayroll,
  type PaymentStatus,
  type PayrollCommand,
  type PayrollPage,
  type PayrollReceipt,
  type PayrollScope,
  type Provenance,
  payrollPage,
} from './payrollRecords';

/** The stores whose payroll the person may open, as the service tells it: whoever uses it checks it. */
export function readPayrollContext(origin: string, getToken: GetToken): Promise<unknown> {
  return cashRequest(origin, getToken, { action: 'context' }, undefined, 'employee-payroll');
}

/** A store's closed shifts, 25 at a time, with the totals of all. */
export async function readEmployeePayroll(
  scope: PayrollScope,
  getToken: GetToken,
  paymentStatus: PaymentStatus,
  provenance: Provenance = 'all',
  cursor?: string | null,
): Promise<PayrollPage> {
  const { merchantId } = scope;
  const asked = { action: 'employeePayroll', merchantId, paymentStatus, provenance };
  const answer = await ask(scope, getToken, cursor ? { ...asked, cursor } : asked);
  return payrollPage(answer, scope, paymentStatus, provenance);
}

/** Sent again under the same key, a command registers nothing twice. */
export async function sendEmployeePayroll(
  scope: PayrollScope,
  getToken: GetToken,
  command: PayrollCommand,
): Promise<PayrollReceipt> {
  const answer = await ask(scope, getToken, command);
  if (!confirmsPayroll(answer, command, scope)) throw new Error('PAYROLL_INVALID_RECEIPT');
  return answer;
}

function ask({ origin, actorId }: PayrollScope, getToken: GetToken, command: ApiCommand) {
  return cashRequest(origin, getToken, command, actorId, 'employee-payroll');
}
