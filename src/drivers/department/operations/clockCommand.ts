import { type Checked, object, oneOf, text } from '#/core/checks/check';
import { keptCommand } from '#/core/kept/keptCommand';
import { keptValue } from '#/core/kept/keptValue';
import { codeOf } from '#/core/requests/errorText';
import { isRefusal } from '#/core/requests/refusal';
import type { DriverConsoleScope } from '../../storeDrivers';

/** Somebody's code, read at the store as they come or go. */
const clockCommand = object({ action: oneOf('clockIn', 'clockOut'), qr: text(), requestKey: text(1000, 1) });

export type PendingClockCommand = Checked<typeof clockCommand>;
export type ClockAction = PendingClockCommand['action'];

function parse(kept: string): PendingClockCommand {
  const command: unknown = JSON.parse(kept);
  if (!clockCommand(command)) throw new Error('INVALID_SAVED_COMMAND');
  return command;
}

/** One command for each account and store, until the service has confirmed it. */
export function keptClock({ actorId, merchantId }: DriverConsoleScope) {
  const kept = keptValue(`zefo.attendance.${actorId}.${merchantId}`, { parse, unreadable: 'stays' });
  return { store: keptCommand(kept, 'RESULT_UNKNOWN'), discard: () => kept.clear() };
}

/** Refusals that may pass, or that say nothing of the command itself. */
const passing = /UNAVAILABLE|DISABLED|^(UNAUTHENTICATED|RESULT_UNKNOWN|RATE_LIMITED)$/;

export function clockRefused(failure: unknown): boolean {
  return isRefusal(failure) && !passing.test(codeOf(failure));
}

const accountPrefix = 'ZEFO:ACCOUNT:';

/** The code by which a store ties one of its old profiles to this account. */
export const accountQr = (actorId: string) => `${accountPrefix}${actorId}`;

/** The account that a scanned code names; the service judges whether there is one. */
export function scannedAccount(code: string): string {
  return code.startsWith(accountPrefix) ? code.slice(accountPrefix.length) : code;
}
