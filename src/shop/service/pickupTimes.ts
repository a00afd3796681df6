import {
  type Checked,
  flag,
  list,
  matching,
  object,
  optional,
  readableDate,
  text,
  whole,
} from '#/core/checks/check';
import { dateFormatter } from '#/core/formats/formatter';
import { shopTimeZone } from '#/core/formats/storeTime';

const slot = object({
  at: readableDate,
  label: text(),
  remaining: whole(0),
});

const pickupSlots = object({
  enabled: flag,
  slots: list(slot),
  days: optional(list(matching(/^\d{4}-\d\d-\d\d$/), 7, 7)),
  day: text(),
});

/** The pickup slots of one day, and whether the store asks its customers to choose one. */
export type PickupSlots = Checked<typeof pickupSlots>;

export function validPickupSlots(value: unknown): value is PickupSlots {
  if (!pickupSlots(value)) return false;
  const { enabled, slots, days, day } = value;
  return (enabled || slots.length === 0) && (!days || days.includes(day));
}

/** Whether the slot that a customer chose can still be had. */
export function isStillOffered({ enabled, slots }: PickupSlots, chosen: string): boolean {
  return enabled && slots.some(({ at, remaining }) => at === chosen && remaining > 0);
}

/** The name of a pickup day by its place in the week that is offered. */
export function pickupDayLabel(day: string, place: number): string {
  const [, month, date] = day.split('-');
  return ['Oggi', 'Domani'][place] ?? `${date}/${month}`;
}

const pickupTime = dateFormatter({
  timeZone: shopTimeZone,
  hourCycle: 'h23',
  weekday: 'short',
  day: 'numeric',
  month: 'short',
  hour: '2-digit',
  minute: '2-digit',
});

/** When an order is collected, by the stores' clock; "" for a time that can't be read. */
export function pickupLabel(instant: string | null | undefined): string {
  if (!instant) return 'Appena pronto';
  const time = Date.parse(instant);
  return Number.isNaN(time) ? '' : pickupTime(time);
}
