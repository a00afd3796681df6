import { cashRequest } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';

/** The stores whose payroll the person may open, as the service tells it: whoever uses it checks it. */
export function readPayrollContext(origin: string, getToken: GetToken): Promise<unknown> {
  return cashRequest(origin, getToken, { action: 'context' }, undefined, 'employee-payroll');
}
