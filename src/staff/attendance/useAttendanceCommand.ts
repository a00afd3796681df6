import { type KeptCommand, useKeptCommand } from '#/core/kept/useKeptCommand';
import type { GetToken } from '#/core/requests/exchange';
import type { Ended } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import type { AttendanceScope } from './attendance';
import type { AttendanceCommand, AttendanceReceipt } from './attendanceCommands';
import { type AttendancePending, attendanceRules } from './attendancePending';

export type AttendanceCommandRun = KeptCommand<AttendanceCommand, AttendancePending, AttendanceReceipt>;

/**
 * The one way in which a screen sends a clocking or accepts a store's rules. `refresh` reads the screen's data again
 * and never fails; `invalidate` marks them as out of date. `AttendanceRecovery` shows what came of it.
 */
export function useAttendanceCommand(
  scope: AttendanceScope,
  getToken: GetToken,
  refresh: () => Promise<Ended>,
  invalidate: (onRead: () => void) => void,
): AttendanceCommandRun {
  const { t } = useAppPreferences();
  return useKeptCommand({
    ...attendanceRules(scope, getToken),
    refresh,
    invalidate,
    tell: ({ message }) => tellElsewhere(getToken, t, 'Timbro', message),
  });
}
