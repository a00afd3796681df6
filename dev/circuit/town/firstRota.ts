import { addDay, localDay } from '#/core/formats/storeTime';
import { weekdayIndex } from '#/staff/scheduling/calendar';
import type { OpenShiftOffer } from '#/staff/scheduling/schedulingCommands';
import type { Circuit } from '../machine/call';
import { newOffer, newRequest, type Rota, type ShiftRequest } from './shiftRecords';
import { staffOf } from './staff';
import { cafe, pizzeria, restaurant, type Store } from './stores';

// What the stores offered and their staff had asked for when the circuit began.

type Offer = Pick<OpenShiftOffer, 'role' | 'urgency' | 'capacity' | 'offeredRateMinor' | 'description'>;

const service: Offer = {
  role: 'cameriere',
  urgency: 'normal',
  capacity: 2,
  offeredRateMinor: 1_250,
  description: 'Servizio ai tavoli, accoglienza dei clienti e supporto in sala.',
};
const oven: Offer = {
  role: 'pizzaiolo',
  urgency: 'urgent',
  capacity: 1,
  offeredRateMinor: 1_600,
  description: 'Preparazione e cottura delle pizze secondo il metodo del locale.',
};
const counter: Offer = {
  role: 'cassiere',
  urgency: 'low',
  capacity: 1,
  offeredRateMinor: 1_200,
  description: 'Cassa, ritiro degli ordini d’asporto e contatto con i clienti.',
};

export function firstRota(circuit: Circuit): Rota {
  const now = circuit.now();
  const { profiles } = staffOf(circuit);
  const rota: Rota = { openShifts: [], requests: [], cancelled: [], notes: new Map() };

  function offer(store: Store, days: number, start: string, end: string, wanted: Offer) {
    const shift = newOffer(store.id, { ...wanted, date: openDay(store, days, now), start, end });
    rota.openShifts.push(shift);
    return shift;
  }
  function ask(name: string, hoursAgo: number, known: Parameters<typeof newRequest>[2]) {
    const profile = profiles.find(({ displayName }) => displayName === name);
    if (profile) rota.requests.push(newRequest(profile, now - hoursAgo * 3_600_000, known));
  }
  function available(store: Store, days: number, start: string, end: string): Asked {
    return { type: 'calendar', date: openDay(store, days, now), start, end };
  }

  const saturday = offer(pizzeria, 3, '18:00', '23:00', service);
  offer(pizzeria, 5, '17:00', '22:30', oven);
  offer(pizzeria, 9, '17:30', '21:30', counter);
  offer(cafe, 2, '07:00', '13:00', counter);
  const terrace = offer(restaurant, 4, '18:00', '00:30', service);

  const { openShiftId, date, start, end } = saturday;
  ask('Fatima El Idrissi', 30, {
    type: 'open',
    openShiftId,
    date,
    start,
    end,
    notes: 'Posso restare fino a chiusura.',
  });
  ask('Hugo Lemaire', 9, available(pizzeria, 4, '17:00', '23:00'));
  ask('Emma Dubois', 50, {
    ...available(pizzeria, 7, '11:00', '15:00'),
    status: 'approved',
    ...reviewed(now),
  });
  ask('Lucas Petit', 5, available(cafe, 3, '07:00', '12:30'));
  ask('Thomas Leclercq', 7, {
    type: 'open',
    openShiftId: terrace.openShiftId,
    date: terrace.date,
    start: terrace.start,
    end: terrace.end,
  });
  return rota;
}

type Asked = Pick<ShiftRequest, 'type' | 'date' | 'start' | 'end'>;

function reviewed(now: number): Partial<ShiftRequest> {
  return { revision: 1, reviewedAt: new Date(now - 20 * 3_600_000).toISOString() };
}

/** The day so many days from now, or the next one on which the store opens. */
function openDay({ hours }: Store, days: number, now: number): string {
  const day = addDay(localDay(new Date(now)), days);
  return hours[weekdayIndex(day)]?.length ? day : addDay(day, 1);
}
