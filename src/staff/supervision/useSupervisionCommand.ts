import { type KeptCommand, useKeptCommand } from '#/core/kept/useKeptCommand';
import { type PendingCommand, workCommands } from '#/core/kept/workCommands';
import type { GetToken } from '#/core/requests/exchange';
import type { Ended } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import type { SupervisionScope } from './supervision';
import {
  type SupervisionCommand,
  type SupervisionReceipt,
  sendSupervisionCommand,
  supervisionPendingCommand,
} from './supervisionCommands';
import { supervisionMessage, supervisionRefused } from './supervisionMessages';

type SupervisionPending = PendingCommand<SupervisionScope, SupervisionCommand>;
export type SupervisionCommandRun = KeptCommand<SupervisionCommand, SupervisionPending, SupervisionReceipt>;

/** Where a command about missions is kept until the service has confirmed it: one for each register and view. */
export const supervisionPending = workCommands<SupervisionScope, SupervisionCommand>({
  key: 'zefo.employee-supervision.',
  folder: 'zefo-supervision-pending',
  scope: ['origin', 'actorId', 'merchantId', 'mode', 'profileId', 'registerId'],
  most: 262_144,
  otherKept: 'SUPERVISION_PENDING_EXISTS',
  check: supervisionPendingCommand,
});

/**
 * The one way in which a screen sends a command about missions. `refresh` reads the screen's data again and never
 * fails; `invalidate` marks them as out of date. `SupervisionRecovery` shows what came of it.
 */
export function useSupervisionCommand(
  scope: SupervisionScope,
  getToken: GetToken,
  refresh: () => Promise<Ended>,
  invalidate: (onRead: () => void) => void,
): SupervisionCommandRun {
  const { t } = useAppPreferences();
  const store = supervisionPending(scope);
  return useKeptCommand({
    store,
    record: store.record,
    send: ({ command }) => sendSupervisionCommand(scope, getToken, command),
    isFinal: supervisionRefused,
    message: supervisionMessage,
    refresh,
    invalidate,
    tell: ({ message }) => tellElsewhere(getToken, t, 'Supervisione', message),
    closing: 'asked',
  });
}
