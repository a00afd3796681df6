import type { OperationsHistory } from '#/staff/hub/operationsView';
import { workSpan } from './storeWork';
import { WorkRow } from './WorkRow';

/** A shift of the records from before. */
export function ShiftRow({ shift: { source_snapshot: shift } }: { shift: OperationsHistory }) {
  const facts = [
    workSpan(shift.actual_clock_in_time || shift.clock_in_time, shift.clock_out_time),
    `${shift.duration_minutes ?? '—'} min`,
    String(shift.status ?? '—'),
  ];
  return <WorkRow facts={facts} />;
}
