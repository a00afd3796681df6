import { also, distinct, exactObject, flag, list, object, optional, timeOfDay } from '#/core/checks/check';
import { date } from '#/core/checks/personalChecks';
import type { OpeningDay, OpeningShift, OpeningWeek, SpecialDay } from '#/shop/service/shopTime';
import { WEEK_DAYS } from '../../weekDays';

export type DayKey = keyof OpeningWeek;

export const MOST_SHIFTS = 3;
export const MOST_SPECIAL_DAYS = 60;

export const eveningShift = (): OpeningShift => ({ open: '18:00', close: '22:00' });

export function weekOf(dayFor: (key: DayKey) => OpeningDay): OpeningWeek {
  return Object.fromEntries(WEEK_DAYS.map((key) => [key, dayFor(key)])) as OpeningWeek;
}

export function defaultWeek(): OpeningWeek {
  return weekOf(() => ({
    closed: false,
    shifts: [
      { open: '12:00', close: '14:30' },
      { open: '18:00', close: '22:30' },
    ],
  }));
}

export function copyMonday({ monday }: OpeningWeek): OpeningWeek {
  return weekOf(() => structuredDay(monday));
}

/** One that closes before it opens ends the next day. */
const shift = also(object({ open: timeOfDay, close: timeOfDay }), ({ open, close }) => open !== close);
const dayFields = { closed: flag, shifts: optional(list(shift, MOST_SHIFTS)) };

type ReceivedDay = { closed: boolean; shifts?: OpeningShift[] };

const hasFittingShifts = ({ closed, shifts = [] }: ReceivedDay) => closed === (shifts.length === 0);

const day = also(object(dayFields), hasFittingShifts);
const week = exactObject(Object.fromEntries(WEEK_DAYS.map((key) => [key, day])));

const isSpecialDay = also(object({ date, ...dayFields }), hasFittingShifts);
const specialDays = also(list(isSpecialDay, MOST_SPECIAL_DAYS), (days) =>
  distinct(days.map(({ date }) => date)),
);

/** Only what belongs to a day, in the order in which it is sent. */
export function structuredDay({ closed, shifts = [] }: ReceivedDay): OpeningDay {
  return { closed, shifts: shifts.map(({ open, close }) => ({ open, close })) };
}

const invalid = () => new Error('INVALID_HOURS');

/** The week as it is sent; null for a store that tells no hours. */
export function normalizeWeek(value: unknown): OpeningWeek | null {
  if (value === null) return null;
  if (!week(value)) throw invalid();
  const days = value as Record<DayKey, ReceivedDay>;
  return weekOf((key) => structuredDay(days[key]));
}

/** Those that can be saved as they stand: of several for one date the first. */
export function soundSpecialDays(days: SpecialDay[]): SpecialDay[] {
  const sound = days.filter(isSpecialDay);
  return sound.filter(({ date }, place) => sound.findIndex((other) => other.date === date) === place);
}

/** The exceptions as they are sent, earliest first. */
export function normalizeSpecialDays(value: unknown): SpecialDay[] {
  if (!specialDays(value)) throw invalid();
  return value
    .map(({ date, ...hours }) => ({ date, ...structuredDay(hours) }))
    .sort((one, other) => (one.date < other.date ? -1 : 1));
}
