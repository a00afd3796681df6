import { timeOfDay } from '#/core/checks/check';
import { date } from '#/core/checks/personalChecks';
import { addDay, localParts } from '#/core/formats/storeTime';

export type ShiftInstants = { startsAt: string; endsAt: string };

const hour = 3_600_000;

/** A day that the calendar has, as "YYYY-MM-DD". */
export const schedulingDate = date;

/**
 * The instants of a shift by the stores' clocks; an end that is not after the start is on the next day. A time that
 * summer time skips or brings twice is refused, since nobody could say when the shift begins or ends.
 */
export function brusselsShift(date: string, start: string, end: string): ShiftInstants {
  if (!schedulingDate(date) || !timeOfDay(start) || !timeOfDay(end)) throw new Error('INVALID_SHIFT_TIME');
  const startsAt = onlyInstant(date, start);
  return { startsAt, endsAt: onlyInstant(end > start ? date : addDay(date, 1), end) };
}

function onlyInstant(day: string, time: string): string {
  const shown = Date.parse(`${day}T${time}:00Z`);
  const found = [0, 1, 2, 3]
    .map((ahead) => new Date(shown - ahead * hour))
    .filter((instant) => {
      const local = localParts(instant);
      return local.day === day && local.time === time;
    });
  if (found.length !== 1) throw new Error('INVALID_SHIFT_TIME');
  return (found[0] as Date).toISOString();
}

/** The same for what somebody typed, with the commands' own refusal for every fault. */
export function schedulingInterval(date: unknown, start: unknown, end: unknown): ShiftInstants {
  if (!schedulingDate(date) || !timeOfDay(start) || !timeOfDay(end) || start === end) throw invalid();
  try {
    return brusselsShift(date, start, end);
  } catch {
    throw invalid();
  }
}

function invalid(): Error {
  return new Error('INVALID_SCHEDULING_COMMAND');
}
