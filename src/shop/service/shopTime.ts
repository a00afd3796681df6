/*
 * Turns a store's weekly and special hours, kept as wall-clock text, into instants, and tells from
 * them whether the store is open, which slots it offers and when an order is collected. Everything
 * rests on windows, which resolves one store date; currentWindow and nextOpening search its
 * results, and the exported questions build on these. One now is handed down through a whole
 * question, so its parts agree on the moment. Nothing is remembered between calls, and refusals
 * are thrown as errors whose message is a code.
 */
import { addDay, localInstant, localParts, weekdayOf } from '#/core/formats/storeTime';
import { storeSchedules } from './reference/stores';

/** Store wall-clock times "HH:MM"; one that closes at or before its opening ends the next day. */
export type OpeningShift = { open: string; close: string };
export type OpeningDay = { closed: boolean; shifts: OpeningShift[] };

/**
 * The number from weekdayOf is the index here, so the order counts: a Friday has to give 5.
 */
const weekdays = ['sunday', 'monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday'] as const;
type Weekday = (typeof weekdays)[number];

export type OpeningWeek = Record<Weekday, OpeningDay>;

/** Replaces the weekly hours of its date entirely. */
export type SpecialDay = OpeningDay & { date: string };

export type OpeningWindow = { start: Date; end: Date };

type Hours = { opening_hours_structured: OpeningWeek | null; special_hours: SpecialDay[] };

export type PickupSchedule = Hours & {
  punto_vendita_id: string;
  /** The customer has to choose a slot. */
  slot_enabled: boolean;
  slot_duration_minutes: number;
  slot_capacity: number;
  accepts_preorders?: boolean;
  preorder_max_hours: number;
};

export type StoreOpenState = {
  /** False for a store without weekly hours. */
  known: boolean;
  open: boolean;
  closesAt: string | null;
  opensAt: string | null;
  opensDay: string | null;
};

type PickupSlot = { at: string; label: string };

export function windows({ opening_hours_structured: week, special_hours }: Hours, day: string) {
  const special = special_hours.find(({ date }) => date === day);
  // A special entry wins even when it is closed, since any entry found hides the weekly one.
  const entry: OpeningDay | undefined = special ?? week?.[weekdays[weekdayOf(day)] as Weekday];
  const found: OpeningWindow[] = [];
  if (!entry || entry.closed) return found;
  for (const { open, close } of entry.shifts ?? []) {
    const start = localInstant(day, open);
    // Padded "HH:MM" texts compare like times: 18:00 to 02:00 ends on the next day, and equal
    // times last until the same time tomorrow.
    const end = localInstant(close <= open ? addDay(day, 1) : day, close);
    if (start && end && end > start) found.push({ start, end });
  }
  return found;
}

/** The window that holds now: one of today's, or of yesterday's that runs past midnight. */
function currentWindow(hours: Hours, now: Date): OpeningWindow | undefined {
  const { day } = localParts(now);
  return [addDay(day, -1), day]
    .flatMap((each) => windows(hours, each))
    .find(({ start, end }) => start <= now && end > now);
}

/** The next opening on one of so many days, today first. */
function nextOpening(hours: Hours, days: number, now: Date): Date | null {
  const { day } = localParts(now);
  for (let i = 0; i < days; i++) {
    const starts = windows(hours, addDay(day, i)).map(({ start }) => start.getTime());
    // With no later start left, the minimum of nothing is Infinity, and the search goes on to the
    // next day.
    const first = Math.min(...starts.filter((start) => start > now.getTime()));
    if (Number.isFinite(first)) return new Date(first);
  }
  return null;
}

const unknown: StoreOpenState = { known: false, open: false, closesAt: null, opensAt: null, opensDay: null };

export function storeOpenState(
  openingHours: OpeningWeek | null | undefined,
  specialHours: SpecialDay[] | null | undefined,
  now: Date = new Date(),
): StoreOpenState {
  if (!openingHours) return unknown;
  const hours = { opening_hours_structured: openingHours, special_hours: specialHours ?? [] };
  const current = currentWindow(hours, now);
  if (current) return { ...unknown, known: true, open: true, closesAt: localParts(current.end).time };
  // Eight days reach this weekday a week on: a store that opens just on Fridays from 08:00 to
  // 10:00, asked at 19:00 on one, still names the next Friday. pickupTime searches seven, the days
  // that pickupDays gives.
  const opening = nextOpening(hours, 8, now);
  if (!opening) return { ...unknown, known: true };
  const { day, time } = localParts(opening);
  return { ...unknown, known: true, opensAt: time, opensDay: day };
}

/** The week for which an order can be placed, today first. */
export function pickupDays(now: Date = new Date()): string[] {
  const { day } = localParts(now);
  return Array.from({ length: 7 }, (_, i) => addDay(day, i));
}

export function generateSlots(schedule: PickupSchedule, day: string, now: Date = new Date()): PickupSlot[] {
  if (!pickupDays(now).includes(day)) throw new Error('INVALID_SLOT');
  const { slot_duration_minutes: minutes, slot_capacity: capacity } = schedule;
  if (!isWhole(minutes, 1, 120) || !isWhole(capacity, 1)) throw new Error('INVALID_SCHEDULE');

  // Keyed by instant, so that overlapping shifts give a slot once.
  const labels = new Map<string, string>();
  for (const { start, end } of windows(schedule, day)) {
    // Steps are elapsed time from the shift's own start, and a slot has to begin, not finish,
    // before closing: 50 minutes from 14:00 to 18:00 makes the last one 17:20.
    for (let time = start.getTime(); time < end.getTime(); time += minutes * 60_000) {
      const shown = localParts(new Date(time));
      // In the hour that comes twice only its first pass has slots: their labels would be the same.
      const isFirstPass = localInstant(shown.day, shown.time)?.getTime() === time;
      if (time > now.getTime() && isFirstPass) labels.set(new Date(time).toISOString(), shown.time);
    }
  }
  return [...labels].sort(([a], [b]) => (a < b ? -1 : 1)).map(([at, label]) => ({ at, label }));
}

const isWhole = (value: number, least: number, most = Number.POSITIVE_INFINITY) =>
  Number.isInteger(value) && value >= least && value <= most;

/** When an order is collected; null for as soon as it is ready. */
export function pickupTime(
  schedule: PickupSchedule,
  requested: string | null | undefined,
  now: Date = new Date(),
): string | null {
  if (schedule.slot_enabled) return chosenSlot(schedule, requested, now);
  if (requested !== null && requested !== undefined) throw new Error('INVALID_SLOT');
  // A store without weekly hours can't be told to be closed, so its orders count as collected when
  // ready.
  if (!schedule.opening_hours_structured || currentWindow(schedule, now)) return null;
  const opening = schedule.accepts_preorders === false ? null : nextOpening(schedule, 7, now);
  if (!opening) throw new Error('SHOP_CLOSED');
  return opening.toISOString();
}

function chosenSlot(schedule: PickupSchedule, requested: string | null | undefined, now: Date): string {
  // Left to itself, null would become a date in 1970 and be refused as INVALID_SLOT instead of
  // SLOT_REQUIRED.
  const instant = new Date(typeof requested === 'string' ? requested : Number.NaN);
  if (Number.isNaN(instant.getTime())) throw new Error('SLOT_REQUIRED');
  // Slots are compared as UTC text, so 17:30+02:00 has to become 15:30Z first.
  const at = instant.toISOString();
  const isOffered = generateSlots(schedule, localParts(instant).day, now).some((slot) => slot.at === at);
  if (!isOffered) throw new Error('INVALID_SLOT');
  return at;
}

/**
 * Hands out the table's own row, so a caller that changed it would change it for everyone.
 */
export function scheduleFor(storeId: string): PickupSchedule {
  const schedule = storeSchedules.find((row) => row.punto_vendita_id === storeId);
  if (!schedule) throw new Error('SHOP_NOT_ACTIVE');
  return schedule;
}
