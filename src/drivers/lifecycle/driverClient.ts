/*
 * Reads driver records and sends driver commands, and lets a reply through only after two checks:
 * that its form is right and that it is about the person and store asked for. A driver's own
 * requests go to the `driver-self` area, a manager's to `delivery`. Commands are validated before
 * they are sent, and their receipts are compared with them afterwards.
 */
import { type ApiCommand, cashRequest } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';
import { type DriverCommand, driverLifecycleCommand } from './driverCommands';
import {
  type DriverContext,
  type DriverReceipt,
  type DriverRoster,
  type DriverView,
  driverContext,
  driverReceipt,
  driverRoster,
  validDriverView,
} from './driverRecords';

/** `manager` tells a store's roster and decisions from a driver's own status and commands. */
export type DriverScope = { origin: string; actorId: string; merchantId: string; manager: boolean };

export function driverSelfRequest(
  origin: string,
  getToken: GetToken,
  body: ApiCommand,
  actorId?: string,
): Promise<unknown> {
  return cashRequest(origin, getToken, body, actorId, 'driver-self');
}

export async function readDriverContext(
  origin: string,
  getToken: GetToken,
  actorId?: string,
): Promise<DriverContext> {
  const reply = await driverSelfRequest(origin, getToken, { action: 'context' }, actorId);
  // Whose context it is can only be checked when the caller names an actor; without one, a
  // well-formed reply is enough.
  if (!driverContext(reply) || (actorId && reply.actorId !== actorId)) throw unverified();
  return reply;
}

export async function readDriverStatus(scope: DriverScope, getToken: GetToken): Promise<DriverView> {
  const { origin, actorId, merchantId } = scope;
  const reply = await driverSelfRequest(origin, getToken, { action: 'status', merchantId }, actorId);
  if (!validDriverView(reply) || reply.merchantId !== merchantId || reply.userId !== actorId)
    throw unverified();
  return reply;
}

/** Reads one page; the next one follows from its `nextCursor`. */
export async function readDriverRoster(
  scope: DriverScope,
  getToken: GetToken,
  cursor?: string | null,
): Promise<DriverRoster> {
  const { origin, actorId, merchantId } = scope;
  // An empty or null cursor is left out, which asks for the first page.
  const command = { action: 'driverRoster', merchantId, limit: 50, ...(cursor ? { cursor } : {}) };
  const reply = await cashRequest(origin, getToken, command, actorId, 'delivery');
  if (!driverRoster(reply) || reply.actorId !== actorId || reply.merchantId !== merchantId)
    throw unverified();
  return reply;
}

/** Gives a command, new or kept on the phone, unchanged, if it is a valid one of this scope. */
export function validateDriverPending(
  command: unknown,
  scope: Pick<DriverScope, 'merchantId' | 'manager'>,
): DriverCommand {
  // Both failures of the check, for the command and for its preferences, become one, so callers
  // have a single code to handle.
  try {
    driverLifecycleCommand(command, scope.manager);
  } catch {
    throw new Error('INVALID_SAVED_COMMAND');
  }
  // Compared to the letter: the same id in capitals is valid in form but refused here.
  if (command.merchantId !== scope.merchantId) throw new Error('INVALID_SAVED_COMMAND');
  return command;
}

export async function sendDriverCommand(
  scope: DriverScope,
  getToken: GetToken,
  command: DriverCommand,
): Promise<DriverReceipt> {
  // Runs before the request, so a command of another store or side is never sent.
  const sent = validateDriverPending(command, scope);
  const area = scope.manager ? 'delivery' : 'driver-self';
  const receipt = await cashRequest(scope.origin, getToken, sent, scope.actorId, area);
  if (!driverReceipt(receipt) || !confirms(receipt, sent, scope)) throw unverified();
  return receipt;
}

/**
 * The receipt must repeat the command's key. For a decision it names the driver and the decision,
 * otherwise the actor and the action. With 7 expected, revisions 7 and 8 pass and 6 fails.
 */
function confirms(receipt: DriverReceipt, command: DriverCommand, scope: DriverScope): boolean {
  const decided = command.action === 'driverLifecycle';
  return (
    receipt.merchantId === scope.merchantId &&
    receipt.userId === (decided ? command.driverUserId : scope.actorId) &&
    receipt.requestKey === command.requestKey &&
    receipt.action === (decided ? command.decision : command.action) &&
    receipt.revision >= command.expectedRevision
  );
}

function unverified(): Error {
  return new Error('INVALID_DRIVER_RESPONSE');
}
