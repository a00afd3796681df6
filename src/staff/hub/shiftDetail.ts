import { dateFormatter } from '#/core/formats/formatter';
import { shopTimeZone as timeZone } from '#/core/formats/storeTime';
import type { WorkShift } from './personalWork';

const day = dateFormatter({ timeZone, weekday: 'long', day: '2-digit', month: 'long', year: 'numeric' });
const time = dateFormatter({ timeZone, hourCycle: 'h23', hour: '2-digit', minute: '2-digit' });
const timeWithSeconds = dateFormatter({
  timeZone,
  hourCycle: 'h23',
  hour: '2-digit',
  minute: '2-digit',
  second: '2-digit',
});

export const detailDay = (instant: string): string => day(Date.parse(instant));

export function detailTime(instant: string, seconds = false): string {
  return (seconds ? timeWithSeconds : time)(Date.parse(instant));
}

/** The minutes between the plan and the start: late ones above 0. */
export function startDifference({ start, plannedStart }: WorkShift): number | null {
  return start && plannedStart ? Math.round((Date.parse(start) - Date.parse(plannedStart)) / 60_000) : null;
}

export function durationLabel(minutes: number | null): string | null {
  return minutes === null ? null : `${Math.floor(minutes / 60)}h ${minutes % 60}m`;
}

/** How one shift went. */
export function shiftDetailView(shift: WorkShift) {
  const { state, minutes, stars = 0 } = shift;
  const diff = startDifference(shift);
  return {
    diff,
    done: state === 'completed' || state === 'verified',
    running: state === 'in_progress',
    punctual: diff !== null && diff <= 0,
    late: Math.max(0, diff ?? 0),
    early: Math.max(0, -(diff ?? 0)),
    duration: durationLabel(minutes),
    stars: Math.min(5, Math.max(0, stars)),
  };
}
