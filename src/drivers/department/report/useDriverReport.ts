import { useState } from 'react';
import { useReading } from '#/core/screen/useReading';
import type { DriverConsoleScope } from '../../storeDrivers';
import {
  type DriverReport,
  dropsReport,
  isOvertaken,
  type ReportChoice,
  readDriverReport,
} from './driverReport';

/** The report page by page: each reading brings the next page, and one that begins anew shows nothing of the old. */
export function useDriverReport(scope: DriverConsoleScope, choice: ReportChoice) {
  const { origin, getToken, actorId, merchantId } = scope;
  const { source, period, granularity } = choice;
  const [round, setRound] = useState(0);
  const { value, failure, loading, read } = useReading<DriverReport>({
    about: [origin, getToken, actorId, merchantId, source, period, granularity, round],
    read: (_, known) => readDriverReport(scope, choice, known),
  });
  const isDropped = dropsReport(failure);
  return {
    report: isDropped ? undefined : value,
    failure,
    loading,
    /** What was read no longer holds: only a whole new report will do. */
    isOvertaken: isOvertaken(failure),
    more: isDropped ? () => setRound(round + 1) : () => void read(),
  };
}
