import { type Checked, list, maybeText, object, text } from '#/core/checks/check';
import { soundRows } from '#/core/checks/soundRows';
import { type ApiCommand, cashRequest } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';
import type { OperationsPlan, OperationsProfile, OperationsView } from '../hub/operationsView';

/** Sends a command about the store's day for whoever runs it. Gives the reply unchecked. */
export type TeamCall = (command: ApiCommand) => Promise<unknown>;

export function teamCall(origin: string, getToken: GetToken, actorId: string): TeamCall {
  return (command) => cashRequest(origin, getToken, command, actorId, 'delivery');
}

const view = object({ profiles: list(object({})), attendance: list(object({})) });
const profile = object({
  id: text(),
  kind: maybeText,
  status: text(),
  display_name: text(),
});
const session = object({ id: text(), employee_id: text(), clock_in: maybeText });
const plan = object({ id: text(), employee_id: text() });

/** The store's people and their day. A row that can't be told from others hides itself. */
export async function readTeamView(call: TeamCall, merchantId: string): Promise<OperationsView> {
  const reply = await call({ action: 'operations', merchantId });
  if (!view(reply)) throw new Error('INVALID_OPERATIONS_RESPONSE');
  const { plans } = reply as Checked<typeof view> & { plans?: unknown };
  return {
    ...(reply as unknown as OperationsView),
    profiles: soundRows(reply.profiles, profile) as OperationsProfile[],
    attendance: soundRows(reply.attendance, session) as OperationsView['attendance'],
    plans: soundRows(plans, plan) as OperationsPlan[],
  };
}
