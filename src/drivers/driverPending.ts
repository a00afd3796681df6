import { hexadecimal } from '#/core/kept/hexadecimal';
import { type CommandStore, keptCommand } from '#/core/kept/keptCommand';
import { keptValue } from '#/core/kept/keptValue';
import { type DriverScope, validateDriverPending } from './lifecycle/driverClient';
import type { DriverCommand } from './lifecycle/driverCommands';

/** Where a scope's command is kept, as it is sent. A driver who also runs the store has one on each side. */
export function driverCommandStore(scope: DriverScope): CommandStore<DriverCommand> {
  const { origin, actorId, merchantId, manager } = scope;
  const named = JSON.stringify([origin, actorId, merchantId, manager]);
  const kept = keptValue(`zefo.driver-lifecycle.${hexadecimal(named)}`, {
    parse: (text) => validateDriverPending(JSON.parse(text), scope),
    most: 4096,
    unreadable: 'stays',
  });
  return keptCommand(kept, 'DRIVER_PENDING_EXISTS');
}
