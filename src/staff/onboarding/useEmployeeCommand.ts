import { type KeptCommand, useKeptCommand } from '#/core/kept/useKeptCommand';
import type { GetToken } from '#/core/requests/exchange';
import type { Ended } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { type EmployeeScope, sendEmployeeCommand } from '../lifecycle/employeeClient';
import type { EmployeeCommand } from '../lifecycle/employeeCommands';
import { employeeMessage, employeeRefused } from '../lifecycle/employeeMessages';
import type { EmployeeReceipt } from '../lifecycle/employeeReceipt';
import { type EmployeePending, employeeCommandStore } from './employeePending';

export type EmployeeCommandRun = KeptCommand<EmployeeCommand, EmployeePending, EmployeeReceipt>;

/**
 * The one way in which a screen sends a command about a store's people. `refresh` reads the screen's data again and
 * never fails; `invalidate` marks them as out of date. `EmployeeCommandRecovery` shows what came of it.
 */
export function useEmployeeCommand(
  scope: EmployeeScope,
  getToken: GetToken,
  refresh: () => Promise<Ended>,
  invalidate: (onRead: () => void) => void,
): EmployeeCommandRun {
  const { t } = useAppPreferences();
  const store = employeeCommandStore(scope);
  return useKeptCommand({
    store,
    record: store.record,
    send: ({ command }) => sendEmployeeCommand(scope, getToken, command),
    isFinal: employeeRefused,
    message: employeeMessage,
    refresh,
    invalidate,
    tell: ({ confirmed, message }) =>
      confirmed || tellElsewhere(getToken, t, 'Operazione conservata', message),
  });
}
