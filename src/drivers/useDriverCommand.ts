import { useRef } from 'react';
import { useKeptCommand } from '#/core/kept/useKeptCommand';
import { codeOf } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import type { Ended } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { driverCommandStore } from './driverPending';
import { type DriverScope, sendDriverCommand } from './lifecycle/driverClient';
import type { DriverCommand } from './lifecycle/driverCommands';
import { driverMessage } from './lifecycle/driverMessages';
import type { DriverReceipt } from './lifecycle/driverRecords';

export type DriverCommandScope = DriverScope;

/** What the hook says of a command that was carried out. */
export const DRIVER_COMMAND_CONFIRMED = 'Operazione confermata. Stato aggiornato.';

/** The driver's standing is another than the one on which the command was built. */
const conflicts = [
  'NETWORK_PROFILE_REQUIRED',
  'DRIVER_LIFECYCLE_CHANGED',
  'DRIVER_BINDING_CHANGED',
  'DRIVER_STATE_CONFLICT',
  'DRIVER_REVISION_CONFLICT',
  'DRIVER_HAS_OPEN_DELIVERIES',
  'DRIVER_HAS_IMPORTED_OPEN_DELIVERIES',
  'DRIVER_PREFERENCES_REVIEW_REQUIRED',
  'INVALID_DRIVER_PREFERENCES',
  'INVALID_DRIVER_LIFECYCLE',
  // Another command has used its key, so this one was never carried out.
  'IDEMPOTENCY_CONFLICT',
];

/** After these, going online begins anew with what was read since. */
const overtaken = ['DRIVER_PREFERENCES_REVIEW_REQUIRED', 'DRIVER_REVISION_CONFLICT', 'IDEMPOTENCY_CONFLICT'];

/**
 * The one way in which a screen changes how a driver stands at a store. `refresh` reads that again, and gives the
 * failure when it can't: until it could, the phone keeps the command, and sends it again before any other. `invalidate`
 * hears that what was read until now builds no further command.
 */
export function useDriverCommand(
  scope: DriverCommandScope,
  getToken: GetToken,
  refresh: () => Promise<Ended>,
  invalidate = () => {},
) {
  const { t } = useAppPreferences();
  const lastFailure = useRef('');
  const command = useKeptCommand<DriverCommand, DriverCommand, DriverReceipt>({
    store: driverCommandStore(scope),
    record: (given) => given,
    async send(pending) {
      lastFailure.current = '';
      invalidate();
      try {
        return await sendDriverCommand(scope, getToken, pending);
      } catch (failure) {
        lastFailure.current = codeOf(failure);
        throw failure;
      }
    },
    keptUntil: 'read',
    isFinal: (failure) => conflicts.includes(codeOf(failure)),
    message: driverMessage,
    refresh,
    tell({ confirmed, message }) {
      if (!confirmed) tellElsewhere(getToken, t, 'Operazione conservata', message);
    },
    texts: { done: DRIVER_COMMAND_CONFIRMED },
  });
  const { pending, ready, damaged, busy, fresh, message, outcome, rejected, dismiss, hush } = command;

  /** True once the command was carried out, and what came of it was read. */
  async function send(given?: DriverCommand): Promise<boolean> {
    return (await command.send(given)) !== undefined;
  }

  /** Brings a kept command to its end; true when there is none left. */
  async function settle(): Promise<boolean> {
    if (!pending || (await send())) return true;
    const isGoingOnline = pending.action === 'setOnline' && pending.declaredOnline;
    return isGoingOnline && overtaken.includes(lastFailure.current) && dismiss();
  }

  return { pending, ready, damaged, busy, fresh, message, outcome, rejected, send, settle, dismiss, hush };
}
