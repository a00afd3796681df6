import { type KeptCommand, useKeptCommand } from '#/core/kept/useKeptCommand';
import { type PendingCommand, workCommands } from '#/core/kept/workCommands';
import type { GetToken } from '#/core/requests/exchange';
import type { Ended } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import {
  type SchedulingScope,
  schedulingMessage,
  schedulingPendingCommand,
  schedulingRefused,
  sendSchedulingCommand,
} from './scheduling';
import type { SchedulingCommand } from './schedulingCommands';
import type { SchedulingReceipt } from './schedulingReceipt';

export type SchedulingPending = PendingCommand<SchedulingScope, SchedulingCommand>;
export type SchedulingCommandRun = KeptCommand<SchedulingCommand, SchedulingPending, SchedulingReceipt>;

/** Where a scope's command is kept until the service has confirmed it. */
export const schedulingCommandStore = workCommands<SchedulingScope, SchedulingCommand>({
  key: 'zefo.employee-scheduling.',
  folder: 'zefo-scheduling-pending',
  scope: ['origin', 'actorId', 'merchantId', 'mode', 'profileId'],
  most: 16_000,
  otherKept: 'SCHEDULING_PENDING_EXISTS',
  check: schedulingPendingCommand,
});

/**
 * The one way in which a screen sends a command about shifts. `refresh` reads the screen's data again and never
 * fails; `invalidate` marks them as out of date.
 */
export function useSchedulingCommand(
  scope: SchedulingScope,
  getToken: GetToken,
  refresh: () => Promise<Ended>,
  invalidate: (onRead: () => void) => void,
): SchedulingCommandRun {
  const { t } = useAppPreferences();
  const store = schedulingCommandStore(scope);
  return useKeptCommand({
    store,
    record: store.record,
    send: ({ command }) => sendSchedulingCommand(scope, getToken, command),
    isFinal: schedulingRefused,
    message: schedulingMessage,
    refresh,
    invalidate,
    tell({ confirmed, message }, { label }) {
      if (!confirmed) tellElsewhere(getToken, t, label, message);
    },
  });
}
