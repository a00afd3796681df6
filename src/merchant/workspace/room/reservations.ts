import { timeOfDay } from '#/core/checks/check';
import { date } from '#/core/checks/personalChecks';
import { twoDigits } from '#/core/formats/twoDigits';
import { partySize, type RoomOverview } from './room';

/** A reservation as it is being written down. */
export type ReservationDraft = {
  name: string;
  phone: string;
  email: string;
  day: string;
  time: string;
  guests: string;
  tableIds: string[];
};

/** The phone's own calendar day, as "YYYY-MM-DD". */
export function phoneDay(now: Date = new Date()): string {
  return [now.getFullYear(), twoDigits(now.getMonth() + 1), twoDigits(now.getDate())].join('-');
}

export function newReservation(): ReservationDraft {
  return { name: '', phone: '', email: '', day: phoneDay(), time: '19:30', guests: '2', tableIds: [] };
}

/**
 * The moment at which the phone's clock shows this day and time; null when it never does. Date parsers would
 * take the 30th of February, or an hour that summer time skips, for another one.
 */
export function reservedAt(day: string, time: string): Date | null {
  if (!date(day) || !timeOfDay(time)) return null;
  const moment = new Date(`${day}T${time}:00`);
  const shown = `${twoDigits(moment.getHours())}:${twoDigits(moment.getMinutes())}`;
  return phoneDay(moment) === day && shown === time ? moment : null;
}

/** What is sent for the draft, or null while something is missing. */
export function reservationFrom(draft: ReservationDraft) {
  const [customerName, customerPhone, customerEmail] = [draft.name, draft.phone, draft.email].map((text) =>
    text.trim(),
  );
  const numGuests = partySize(draft.guests);
  const moment = reservedAt(draft.day, draft.time);
  if (!customerName || !customerPhone || !numGuests || !moment) return null;
  return {
    customerName,
    customerPhone,
    customerEmail,
    reservationAt: moment.toISOString(),
    numGuests,
    tableIds: draft.tableIds,
  };
}

type NewReservation = NonNullable<ReturnType<typeof reservationFrom>>;

/** Whether this very reservation is in the list: the same guest may have made another one for fewer people. */
export function holds({ reservations }: RoomOverview, wanted: NewReservation): boolean {
  return reservations.some(
    (one) =>
      one.customer_name === wanted.customerName &&
      one.customer_phone === wanted.customerPhone &&
      one.num_guests === wanted.numGuests &&
      wanted.tableIds.every((id) => one.table_ids?.includes(id)) &&
      Date.parse(one.reservation_at) === Date.parse(wanted.reservationAt),
  );
}

type Step = { message: string; status: string; isWarning?: boolean };

const steps = new Map<string, Step[]>([
  [
    'confirmed',
    [
      { message: 'Arrivato', status: 'seated' },
      { message: 'Annulla', status: 'cancelled', isWarning: true },
    ],
  ],
  ['seated', [{ message: 'Completa', status: 'completed' }]],
]);

/** What can be done next with a reservation in this state. */
export function nextSteps(status: string): Step[] {
  return steps.get(status) ?? [];
}

/** Whether a reservation has come to this state. Only an open one is in the list: one that has gone never arrived. */
export function hasReached({ reservations }: RoomOverview, id: string, status: string): boolean {
  const reservation = reservations.find((one) => one.id === id);
  return reservation ? reservation.status === status : nextSteps(status).length === 0;
}
