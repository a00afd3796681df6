import { addDay, localInstant, localParts, weekdayOf } from '#/core/formats/storeTime';
import type { OpeningWeek } from '#/shop/service/shopTime';
import { need } from '../../machine/refusal';
import type { Shop } from './shops';

type Opening = { from: number; to: number };
type Hours = Pick<Shop, 'hours' | 'specialHours'>;

const weekdays = ['sunday', 'monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday'] as const;
const minute = 60_000;

const allDay = {
  closed: false,
  shifts: [
    { open: '00:00', close: '12:00' },
    { open: '12:00', close: '00:00' },
  ],
};

/** Whoever tries the app may want a pizza at any hour. */
export const alwaysOpen = Object.fromEntries(weekdays.map((day) => [day, allDay])) as OpeningWeek;

/** The seven days for which orders are taken. */
export function orderDays(now: number): string[] {
  const { day } = localParts(new Date(now));
  return [0, 1, 2, 3, 4, 5, 6].map((days) => addDay(day, days));
}

export function openings({ hours, specialHours }: Hours, day: string): Opening[] {
  const special = specialHours.find(({ date }) => date === day);
  const { closed, shifts } = special ??
    hours?.[weekdays[weekdayOf(day)] as (typeof weekdays)[number]] ?? { closed: true, shifts: [] };
  if (closed) return [];
  return shifts.flatMap(({ open, close }) => {
    const from = localInstant(day, open);
    const to = localInstant(close > open ? day : addDay(day, 1), close);
    return from && to ? [{ from: from.getTime(), to: to.getTime() }] : [];
  });
}

function isOpen(shop: Hours, now: number): boolean {
  const [today] = orderDays(now) as [string];
  return [addDay(today, -1), today]
    .flatMap((day) => openings(shop, day))
    .some(({ from, to }) => from <= now && now < to);
}

export type Slot = { at: string; label: string; remaining: number };

/** The times of one day that can still be chosen; `booked` tells how many orders hold each of them. */
export function slotsOn(shop: Shop, day: string, now: number, booked: (at: string) => number): Slot[] {
  need(orderDays(now).includes(day), 'INVALID_SLOT');
  const { slots } = shop;
  if (!slots) return [];
  const times = openings(shop, day).flatMap(({ from, to }) => {
    const count = Math.ceil((to - from) / (slots.minutes * minute));
    return Array.from({ length: count }, (_, place) => from + place * slots.minutes * minute);
  });
  return times
    .filter((time) => time > now)
    .map((time) => {
      const at = new Date(time).toISOString();
      const remaining = Math.max(0, slots.capacity - booked(at) - bookedByPhone(time));
      return { at, label: localParts(new Date(time)).time, remaining };
    });
}

/** Guests who called the store: every few slots are theirs. */
function bookedByPhone(time: number): number {
  return (time / (10 * minute)) % 7 < 2 ? 1 : 0;
}

/** When an order will be handed over; null for as soon as it is ready. */
export function pickupTime(
  shop: Shop,
  asked: unknown,
  now: number,
  booked: (at: string) => number,
): string | null {
  if (shop.slots) {
    const time = typeof asked === 'string' ? Date.parse(asked) : Number.NaN;
    need(!Number.isNaN(time), 'SLOT_REQUIRED');
    const at = new Date(time).toISOString();
    const slot = slotsOn(shop, localParts(new Date(time)).day, now, booked).find((one) => one.at === at);
    need(slot, 'INVALID_SLOT');
    need(slot.remaining > 0, 'SLOT_FULL');
    return at;
  }
  need(asked === null || asked === undefined, 'INVALID_SLOT');
  if (!shop.hours || isOpen(shop, now)) return null;
  const next = orderDays(now)
    .flatMap((day) => openings(shop, day))
    .find(({ from }) => from > now);
  need(shop.preorders && next, 'SHOP_CLOSED');
  return new Date(next.from).toISOString();
}
