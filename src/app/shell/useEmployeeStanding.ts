import { useEffect, useState } from 'react';
import { readEmployeeStanding, unknownStanding } from '#/roles/employeeStanding';
import { readAttendanceContext, readAttendanceState } from '#/staff/attendance/attendance';
import { useAppPreferences } from '#/ui/AppPreferences';
import type { Account } from './useCapabilities';

const readers = { context: readAttendanceContext, state: readAttendanceState };

/** How the signed-in person stands as an employee, read again whenever `refresh` is called. */
export function useEmployeeStanding({ origin, getToken, identity, signedIn }: Account) {
  const { language } = useAppPreferences().preferences;
  const [standing, setStanding] = useState(unknownStanding);
  const [readings, setReadings] = useState(0);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another person, or a refresh, reads again
  useEffect(() => {
    if (!signedIn || !getToken || !origin) return setStanding(unknownStanding);
    let current = true;
    void readEmployeeStanding(origin, getToken, language, readers).then((read) => {
      if (current) setStanding(read);
    });
    return () => {
      current = false;
    };
  }, [signedIn, getToken, origin, identity, language, readings]);

  return { standing, refreshStanding: () => setReadings((last) => last + 1) };
}
