import { useReading } from '#/core/screen/useReading';
import { readAttendanceContext, readAttendanceState } from '#/staff/attendance/attendance';
import {
  type EmployeeStanding,
  readEmployeeStanding,
  unknownStanding,
} from '#/staff/attendance/employeeStanding';
import { onTeamChanged } from '#/staff/teamChanges';
import { useAppPreferences } from '#/ui/AppPreferences';
import { useAskAgain } from './useAskAgain';
import type { Account } from './useCapabilities';

const readers = { context: readAttendanceContext, state: readAttendanceState };

/** How the signed-in person stands as an employee, read again whenever `refreshStanding` is called. */
export function useEmployeeStanding({ origin, getToken, identity, signedIn }: Account) {
  const { language } = useAppPreferences().preferences;
  const { value, refresh } = useReading<EmployeeStanding>({
    about: [signedIn, origin, getToken, identity],
    again: [language],
    read:
      signedIn && origin && getToken
        ? (_signal, held) => readEmployeeStanding(origin, getToken, language, readers, held)
        : undefined,
    // A store that takes somebody in opens its door to them at once.
    on: onTeamChanged,
  });
  const standing = value ?? unknownStanding;
  useAskAgain(signedIn && value !== undefined && !standing.known, refresh);
  return { standing, refreshStanding: refresh };
}
