import type { Reservation, RoomTable, TableSession } from '#/merchant/workspace/room/room';
import type { Circuit } from '../../machine/call';
import type { Command } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { membersOf } from '../../town/members';
import { storeTime } from '../../town/storeClock';
import { managedShop, type Shop } from '../shop/shops';

type Booked = Reservation & { table_ids: string[]; email: string };
/** A party that had reserved leaves its tables as the reservation ends. */
type Party = TableSession & { reservationId?: string };

type Room = {
  rooms: { id: string; name: string }[];
  tables: RoomTable[];
  sessions: Party[];
  reservations: Booked[];
};

const hour = 60 * 60_000;

/** The tables of a store, who sits there, and who is still expected, the next first. */
export function roomOverview({ person, body, circuit }: Command<{ storeId: string }>) {
  const { rooms, tables, sessions, reservations } = roomOf(
    managedShop(person, body.storeId, circuit),
    circuit,
  );
  const isOpen = ({ status }: Booked) => status === 'confirmed' || status === 'seated';
  return {
    rooms,
    tables,
    sessions,
    reservations: reservations
      .filter(isOpen)
      .toSorted((one, other) => one.reservation_at.localeCompare(other.reservation_at)),
  };
}

type Opening = { storeId: string; tableIds: string[]; numGuests: number; customerName: string };

export function openTableSession({ person, body, circuit }: Command<Opening>) {
  const { tableIds, numGuests, customerName } = body;
  const room = roomOf(managedShop(person, body.storeId, circuit), circuit);
  need(Array.isArray(tableIds) && tableIds.length > 0, 'INVALID_TABLES');
  return seat(room, { table_ids: tableIds, num_guests: numGuests, customer_name: customerName.trim() });
}

export function closeTableSession({
  person,
  body,
  circuit,
}: Command<{ storeId: string; sessionId: string }>) {
  const room = roomOf(managedShop(person, body.storeId, circuit), circuit);
  const session = room.sessions.find(({ id }) => id === body.sessionId);
  need(session, 'TABLE_SESSION_NOT_FOUND');
  room.sessions.splice(room.sessions.indexOf(session), 1);
  return { sessionId: session.id, closed: true };
}

function seat(room: Room, party: Omit<Party, 'id' | 'status'>): Party {
  const { table_ids: ids, num_guests: guests } = party;
  const tables = tablesOf(room, ids);
  const taken = room.sessions.flatMap(({ table_ids }) => table_ids);
  need(!ids.some((id) => taken.includes(id)), 'TABLE_OCCUPIED');
  needRoomFor(guests, tables);
  const session = { ...party, id: crypto.randomUUID(), status: 'In corso' };
  room.sessions.push(session);
  return session;
}

function tablesOf({ tables }: Room, ids: string[]): RoomTable[] {
  const found = tables.filter(({ id, is_available }) => is_available && ids.includes(id));
  need(found.length === ids.length, 'TABLE_UNAVAILABLE');
  return found;
}

/** A chair more at each table is no trouble. */
function needRoomFor(guests: number, tables: RoomTable[]) {
  const seats = tables.reduce((total, { capacity }) => total + capacity + 1, 0);
  need(Number.isInteger(guests) && guests >= 1, 'INVALID_GUESTS');
  need(tables.length === 0 || guests <= seats, 'TABLE_TOO_SMALL');
}

type NewReservation = {
  storeId: string;
  customerName: string;
  customerPhone: string;
  customerEmail: string;
  reservationAt: string;
  numGuests: number;
  tableIds: string[];
};

export function createReservation({ person, body, circuit }: Command<NewReservation>) {
  const room = roomOf(managedShop(person, body.storeId, circuit), circuit);
  const { customerName, customerPhone, customerEmail, reservationAt, numGuests, tableIds } = body;
  need(customerName && customerPhone, 'INVALID_RESERVATION');
  const at = Date.parse(reservationAt);
  need(at > circuit.now() - hour, 'RESERVATION_IN_PAST');
  needRoomFor(numGuests, tablesOf(room, tableIds));
  const kept = room.reservations.filter(
    ({ status, reservation_at }) =>
      status === 'confirmed' && Math.abs(Date.parse(reservation_at) - at) < 2 * hour,
  );
  need(
    !kept.some(({ table_ids }) => table_ids.some((id) => tableIds.includes(id))),
    'TABLE_ALREADY_RESERVED',
  );
  const reservation = booked(customerName, customerPhone, numGuests, reservationAt, tableIds, customerEmail);
  room.reservations.push(reservation);
  return { reservationId: reservation.id };
}

type Step = { storeId: string; reservationId: string; status: string };

/** Guests who arrive sit down at the tables that were kept for them. */
export function reservationStatus({ person, body, circuit }: Command<Step>) {
  const room = roomOf(managedShop(person, body.storeId, circuit), circuit);
  const reservation = room.reservations.find(({ id }) => id === body.reservationId);
  need(reservation, 'RESERVATION_NOT_FOUND');
  const { id, table_ids, num_guests, customer_name } = reservation;
  const next: Record<string, string[]> = { confirmed: ['seated', 'cancelled'], seated: ['completed'] };
  need(next[reservation.status]?.includes(body.status), 'STATE_CONFLICT');
  if (body.status === 'seated' && table_ids.length > 0) {
    seat(room, { table_ids, num_guests, customer_name, reservationId: id });
  }
  if (body.status === 'completed') {
    room.sessions = room.sessions.filter(({ reservationId }) => reservationId !== id);
  }
  reservation.status = body.status;
  return { reservationId: id, status: body.status };
}

function booked(
  name: string,
  phone: string,
  guests: number,
  at: string,
  tables: string[],
  email = '',
): Booked {
  return {
    id: crypto.randomUUID(),
    customer_name: name,
    customer_phone: phone,
    num_guests: guests,
    reservation_at: at,
    table_ids: tables,
    status: 'confirmed',
    email,
  };
}

function roomOf(shop: Shop, circuit: Circuit): Room {
  return circuit.state(`room ${shop.id}`, () => firstRoom(circuit));
}

/** A store that opens today has nobody at its tables, nor on the way there. */
export function emptyRoom(shop: Shop, circuit: Circuit): void {
  Object.assign(roomOf(shop, circuit), { sessions: [], reservations: [] });
}

/** By room, the seats of each table. */
const seats: [name: string, seats: number[]][] = [
  ['Sala interna', [2, 2, 4, 4, 4, 6, 8]],
  ['Terrazza', [2, 2, 4, 4]],
];

/** An evening that has begun: one party at its table, others on their way. */
function firstRoom(circuit: Circuit): Room {
  const rooms = seats.map(([name]) => ({ id: crypto.randomUUID(), name }));
  const tables = seats
    .flatMap(([, capacities], place) => capacities.map((capacity) => ({ capacity, place })))
    .map(({ capacity, place }, table) => ({
      id: crypto.randomUUID(),
      room_id: rooms[place]?.id,
      table_number: String(table + 1),
      capacity,
      // The last one outside waits for a new leg.
      is_available: table !== 10,
    }));
  const idOf = (number: number) => tables[number - 1]?.id as string;
  const names = membersOf(circuit)
    .slice(40, 43)
    .map(({ name }) => name);
  const [anna = '', bruno = '', carla = ''] = names;
  const now = circuit.now();
  const soon = new Date(Math.ceil((now + hour) / (hour / 2)) * (hour / 2)).toISOString();
  const room: Room = {
    rooms,
    tables,
    sessions: [],
    reservations: [
      booked(bruno, '+32 475 18 20 64', 4, soon, [idOf(5)]),
      booked(carla, '+32 486 93 11 07', 7, storeTime(now, 1, '20:00'), [idOf(3), idOf(4)]),
    ],
  };
  seat(room, { table_ids: [idOf(2)], num_guests: 2, customer_name: anna });
  return room;
}
