import type { CommandRules } from '#/core/kept/commandRun';
import { type PendingCommand, workCommands } from '#/core/kept/workCommands';
import type { GetToken } from '#/core/requests/exchange';
import { emitTeamChanged } from '../teamChanges';
import type { AttendanceScope } from './attendance';
import {
  type AttendanceCommand,
  type AttendanceReceipt,
  attendancePendingCommand,
  sendAttendanceCommand,
} from './attendanceCommands';
import { attendanceMessage, attendanceRefused } from './attendanceMessages';

export type AttendancePending = PendingCommand<AttendanceScope, AttendanceCommand>;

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
    async send({ command }) {
      const receipt = await sendAttendanceCommand(scope, getToken, command);
      // The till and the deliveries open with the shift, wherever the person goes next.
      emitTeamChanged();
      return receipt;
    },
    isFinal: attendanceRefused,
    message: attendanceMessage,
    closing: 'asked',
  };
}
