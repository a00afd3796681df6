import {
  type Checked,
  either,
  flag,
  list,
  maybe,
  maybeText,
  number,
  object,
  readableDate,
  text,
} from '#/core/checks/check';
import { record } from '#/core/checks/personalChecks';
import { soundRows } from '#/core/checks/soundRows';
import { codeOf } from '#/core/requests/errorText';
import { type StoreAccess, storeRequest } from '../../storeRequest';

const diningRoom = object({ id: text(), name: text() });
const table = object({
  id: text(),
  room_id: maybeText,
  table_number: either(text(), number()),
  capacity: number(),
  is_available: flag,
});
const tableSession = object({
  id: text(),
  table_ids: list(text()),
  num_guests: number(),
  customer_name: maybeText,
  status: text(),
});
const reservation = object({
  id: text(),
  customer_name: text(),
  customer_phone: text(),
  num_guests: number(),
  reservation_at: readableDate,
  table_ids: maybe(list(text())),
  status: text(),
});

export type RoomTable = Checked<typeof table>;
/** A party at one table, or at several joined. */
export type TableSession = Checked<typeof tableSession>;
export type Reservation = Checked<typeof reservation>;

/** A store's dining rooms, who sits there, and who is expected. */
export type RoomOverview = {
  rooms: Checked<typeof diningRoom>[];
  tables: RoomTable[];
  sessions: TableSession[];
  reservations: Reservation[];
};

export function roomOverview(reply: unknown): RoomOverview {
  if (!record(reply)) throw new Error('SERVICE_UNAVAILABLE');
  return {
    rooms: soundRows(reply.rooms, diningRoom),
    tables: soundRows(reply.tables, table),
    sessions: soundRows(reply.sessions, tableSession),
    reservations: soundRows(reply.reservations, reservation),
  };
}

export async function readRoom(store: StoreAccess, signal?: AbortSignal): Promise<RoomOverview> {
  return roomOverview(await storeRequest(store, 'roomOverview', {}, signal));
}

/** A failure's own code: whoever runs the store passes it on as it stands. */
export function roomFailure(failure: unknown): string {
  return codeOf(failure) || 'SERVICE_UNAVAILABLE';
}

/** "4 + 5"; a table that the store no longer has shows the beginning of its id. */
export function tableLabels(ids: readonly string[], { tables }: Pick<RoomOverview, 'tables'>): string {
  const label = (id: string) => tables.find((one) => one.id === id)?.table_number ?? id.slice(0, 6);
  return ids.map(label).join(' + ');
}

export function isOccupied({ id }: RoomTable, { sessions }: RoomOverview): boolean {
  return sessions.some(({ table_ids }) => table_ids.includes(id));
}

type NewParty = { tableIds: readonly string[]; numGuests: number; customerName: string };

/** Whether this very party has its tables, and not another one. */
export function isSeated({ tableIds, numGuests, customerName }: NewParty, room: RoomOverview): boolean {
  return room.sessions.some(
    ({ table_ids, num_guests, customer_name }) =>
      tableIds.every((id) => table_ids.includes(id)) &&
      num_guests === numGuests &&
      (customer_name ?? '') === customerName.trim(),
  );
}

/** Of the chosen tables, those that a party can still have: another phone may have been faster. */
export function stillFree(ids: readonly string[], room: RoomOverview): string[] {
  return ids.filter((id) =>
    room.tables.some((table) => table.id === id && table.is_available && !isOccupied(table, room)),
  );
}

/** The size of a party as it was typed; null unless it is a whole number of at least 1. */
export function partySize(typed: string): number | null {
  const guests = /^\s*\d+\s*$/.test(typed) ? Number(typed) : 0;
  return guests >= 1 && Number.isSafeInteger(guests) ? guests : null;
}
