import { tellElsewhere } from '#/account/tellElsewhere';
import type { CommandRules } from '#/core/kept/commandRun';
import { type KeptCommand, useKeptCommand } from '#/core/kept/useKeptCommand';
import { type PendingCommand, workCommands } from '#/core/kept/workCommands';
import type { GetToken } from '#/core/requests/exchange';
import { useAppPreferences } from '#/ui/AppPreferences';
import type { AttendanceScope } from './attendance';
import {
  type AttendanceCommand,
  type AttendanceReceipt,
  attendancePendingCommand,
  sendAttendanceCommand,
} from './attendanceCommands';
import { attendanceMessage, attendanceRefused } from './attendanceMessages';

type AttendancePending = PendingCommand<AttendanceScope, AttendanceCommand>;
export type AttendanceCommandRun = KeptCommand<AttendanceCommand, AttendancePending, AttendanceReceipt>;

/** Where a profile's command is kept until the service has confirmed it. */
export const attendancePending = workCommands<AttendanceScope, AttendanceCommand>({
  key: 'zefo.employee-attendance.',
  folder: 'zefo-attendance-pending',
  scope: ['origin', 'actorId', 'merchantId', 'profileId'],
  most: 262_144,
  otherKept: 'ATTENDANCE_PENDING_EXISTS',
  check: attendancePendingCommand,
});

export function attendanceRules(
  scope: AttendanceScope,
  getToken: GetToken,
): Omit<CommandRules<AttendanceCommand, AttendancePending, AttendanceReceipt>, 'refresh'> {
  const store = attendancePending(scope);
  return {
    store,
    record: store.record,
    send: ({ command }) => sendAttendanceCommand(scope, getToken, command),
    isFinal: attendanceRefused,
    message: attendanceMessage,
    closing: 'asked',
  };
}

/**
 * The one way in which a screen sends a clocking or accepts a store's rules. `refresh` reads the screen's data again
 * and never fails; `invalidate` marks them as out of date. `AttendanceRecovery` shows what came of it.
 */
export function useAttendanceCommand(
  scope: AttendanceScope,
  getToken: GetToken,
  refresh: () => Promise<boolean>,
  invalidate: () => void,
): AttendanceCommandRun {
  const { t } = useAppPreferences();
  return useKeptCommand({
    ...attendanceRules(scope, getToken),
    refresh,
    invalidate,
    tell: ({ message }) => tellElsewhere(getToken, t, 'Timbro', message),
  });
}
