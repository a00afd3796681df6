/*
 * Reads what a store's people did and prepares it for display. readActivity checks the reply once,
 * and the other functions rely on that: they take each entry's texts and date as sound. Filtering
 * keeps the order of the entries, so a filtered list can be passed straight on to groupActivities.
 * Days and times follow the stores' time zone, not that of the device.
 */
import { list, object, readableDate, text } from '#/core/checks/check';
import { soundRows } from '#/core/checks/soundRows';
import { dateFormatter } from '#/core/formats/formatter';
import { localDay, shopTimeZone } from '#/core/formats/storeTime';
import type { TeamCall } from '../teamView';

/** Something that one of a store's people did. */
export type StaffActivityEntry = {
  id: string;
  action_type: string;
  employee_id: string;
  employee_name: string;
  action_description: string;
  created_at: string;
};

/**
 * `day` is the sortable "YYYY-MM-DD", `label` the same day written out in full.
 */
export type ActivityDayGroup = { day: string; label: string; items: StaffActivityEntry[] };

type Look = { icon: string; colour: string; label: string };

export const ACTIVITY_CONFIG: Readonly<Record<string, Look>> = {
  cash_order_created: { icon: '📦', colour: '#3b82f6', label: 'Ordine Creato' },
  cash_confirmed: { icon: '💰', colour: '#10b981', label: 'Pagamento Elaborato' },
  cash_order_cancelled: { icon: '❌', colour: '#ef4444', label: 'Ordine Annullato' },
  attendance_reconciled: { icon: '🔴', colour: '#dc2626', label: 'Turno Terminato' },
  operational_payout_reconciled: { icon: '💸', colour: '#f97316', label: 'Compenso Registrato' },
  staff_reward_awarded: { icon: '⭐', colour: '#eab308', label: 'Stelle Assegnate' },
};

export function activityConfig(type: string): Look {
  // Looks at the table's own keys only, since a type such as "constructor" would otherwise find
  // something inherited. An unknown type is shown under its raw name with a neutral look.
  const known = Object.hasOwn(ACTIVITY_CONFIG, type) ? ACTIVITY_CONFIG[type] : undefined;
  return known ?? { icon: '📌', colour: '#6b7280', label: type };
}

const entry = object({
  id: text(),
  action_type: text(),
  employee_id: text(),
  employee_name: text(),
  action_description: text(),
  created_at: readableDate,
});
/**
 * Accepts rows of any shape, because each is checked against `entry` later: one bad row then costs
 * only itself and not the whole list.
 */
const wholeList = object({ activities: list((_row): _row is unknown => true) });

/** The newest first. An entry that can be placed on no day hides itself. */
export async function readActivity(call: TeamCall, merchantId: string): Promise<StaffActivityEntry[]> {
  const reply = await call({ action: 'activity', merchantId });
  // A reply that doesn't call itself complete is refused, so that a partial list is never taken
  // for everything that happened.
  if (!wholeList(reply) || !('complete' in reply) || reply.complete !== true) {
    throw new Error('INVALID_ACTIVITY_RESPONSE');
  }
  return soundRows(reply.activities, entry);
}

/** `type` and `employee` are "all" where any will do. */
export function filterActivities(
  entries: StaffActivityEntry[],
  search: string,
  type: string,
  employee: string,
): StaffActivityEntry[] {
  // A blank search becomes an empty text, which every name contains, and so leaves nothing out.
  const wanted = search.trim().toLowerCase();
  return entries.filter(
    ({ employee_name, action_description, action_type, employee_id }) =>
      [employee_name, action_description].some((words) => words.toLowerCase().includes(wanted)) &&
      (type === 'all' || type === action_type) &&
      (employee === 'all' || employee === employee_id),
  );
}

const dayLabel = dateFormatter({
  weekday: 'long',
  day: 'numeric',
  month: 'long',
  year: 'numeric',
  timeZone: shopTimeZone,
});

/** By the stores' days, the newest first. */
export function groupActivities(entries: StaffActivityEntry[]): ActivityDayGroup[] {
  const days = new Map<string, StaffActivityEntry[]>();
  for (const activity of entries) {
    // An entry at 23:30 in UTC on the 2nd of March belongs to the 3rd here.
    const day = localDay(new Date(activity.created_at));
    const items = days.get(day);
    if (items) items.push(activity);
    else days.set(day, [activity]);
  }
  // The days are keys of a map and so never equal, which is why the comparison needs no 0. Within
  // a day the entries keep the order in which they came. The label is made from noon, which lies
  // on the same date by the stores' clocks.
  return [...days]
    .sort(([one], [other]) => (one < other ? 1 : -1))
    .map(([day, items]) => ({ day, label: dayLabel(new Date(`${day}T12:00:00Z`)), items }));
}

/** Everybody who did something, under the name that they had last. */
export function activityEmployees(entries: StaffActivityEntry[]): { id: string; name: string }[] {
  const names = new Map(entries.map(({ employee_id, employee_name }) => [employee_id, employee_name]));
  return [...names].map(([id, name]) => ({ id, name }));
}

/**
 * The "h23" cycle writes half past midnight as 00:30, not 24:30.
 */
const exactTime = dateFormatter({
  hour: '2-digit',
  minute: '2-digit',
  second: '2-digit',
  hourCycle: 'h23',
  timeZone: shopTimeZone,
});

export function activityTime(instant: string): string {
  return exactTime(new Date(instant));
}
