import type { Circuit } from '../../machine/call';
import { kilometresBetween, placeOfLine } from '../../town/addresses';
import { estimateOf, newRun, type Run } from '../../town/deliveries';
import { activeDrivers } from '../../town/drivers';
import { earlierToday } from '../../town/storeClock';
import { pizzeria, restaurant, type Store } from '../../town/stores';
import { photoOfTicket } from './ticketFiles';

const minute = 60_000;
const day = 24 * 60 * minute;

/**
 * The tickets from outside that the circuit begins with. A run was made, its driver left, or its customer had it,
 * so many minutes ago.
 */
const tickets: [Store, string][] = [
  [
    pizzeria,
    `
2041 | -      | made 4     | cash 31.50         | Nathalie Gérard | +32 479 31 62 08 | Rue Hors-Château 41, 4000 Liège | Citofono Gérard, secondo piano
2040 | Karim  | made 7     | cash 24.00         | Thomas Wouters  | +32 486 11 73 40 | Quai de Rome 58, 4000 Liège
2038 | Karim  | left 2     | pos 42.80          | Silvia Greco    | +32 471 90 25 36 | Rue Vaudrée 92, 4031 Angleur | Paga con carta alla porta
2039 | Paolo  | left 1     | cash 27.50         | Benoît Henrard  | +32 494 57 18 82 | Rue Large-Voie 61, 4040 Herstal
2034 | Karim  | brought 71 | cash 36.00         | Rachid Amrani   | +32 465 23 90 54 | Rue Saint-Laurent 117, 4000 Liège
2033 | Paolo  | brought 84 | already_paid 19.90 | Camille Thiry   | +32 478 66 04 19 | Rue de Visé 214, 4020 Liège
2031 | Karim  | brought 110| already_paid 22.40 | Julie Mertens   | +32 499 08 36 71 | Rue Grétry 73, 4020 Liège`,
  ],
  [
    restaurant,
    `
T-318 | -      | made 2     | already_paid 48.00 | Pauline Bodart  | +32 472 15 89 60 | Rue Puits-en-Sock 102, 4020 Liège
T-317 | Karim  | made 11    | cash 39.50         | Olivier Dumont  | +32 488 42 07 13 | Boulevard de la Constitution 34, 4020 Liège
T-315 | Inès   | left 1     | cash 33.00         | Margot Delvaux  | +32 476 51 28 97 | Rue de Herve 46, 4030 Grivegnée
T-312 | Karim  | brought 88 | cash 54.20         | Vincent Claes   | +32 497 70 13 25 | Quai des Ardennes 140, 4031 Angleur`,
  ],
];

/** Those of the last weeks: they were brought so many days ago. */
const earlier: [Store, string][] = [
  [
    pizzeria,
    `
2017 | Karim | days 1  | cash 28.50 | Sara Vitale     | +32 470 62 10 84 | Rue de Campine 212, 4000 Liège
2009 | Karim | days 2  | cash 41.00 | Pierre Leclercq | +32 471 62 11 84 | Avenue Blonden 26, 4000 Liège
1987 | Paolo | days 3  | cash 35.20 | Elena Barbieri  | +32 474 08 71 26 | Rue du Plan Incliné 99, 4000 Liège
1966 | Karim | days 4  | cash 17.90 | Manon Jacobs    | +32 472 62 12 84 | Rue des Vennes 155, 4020 Liège
1921 | Karim | days 8  | cash 33.60 | Daniele Serra   | +32 473 62 13 84 | Rue Sainte-Walburge 80, 4000 Liège
1866 | Karim | days 12 | cash 25.00 | Aurore Noël     | +32 474 62 14 84 | Quai Mativa 37, 4020 Liège`,
  ],
  [
    restaurant,
    `
T-301 | Karim | days 1  | cash 62.00 | Lorenzo Costa   | +32 475 62 15 84 | Rue de Herve 310, 4030 Grivegnée
T-274 | Karim | days 6  | cash 45.50 | Jeanne Peeters  | +32 476 62 16 84 | Rue Basse-Wez 71, 4020 Liège
T-239 | Karim | days 10 | cash 38.00 | Simon Marino    | +32 477 62 17 84 | Avenue de Péville 18, 4030 Grivegnée`,
  ],
];

const photographed = ['2038', '2040', '2041', 'T-317'];
const payday = 5;

export function firstRuns(circuit: Circuit): Run[] {
  const lines = (list: typeof tickets) =>
    list.flatMap(([store, text]) =>
      text
        .trim()
        .split('\n')
        .map((line) => runFrom(store, line, circuit)),
    );
  return [...lines(tickets), ...lines(earlier)];
}

function runFrom(store: Store, line: string, circuit: Circuit): Run {
  const columns = line.split('|').map((text) => text.trim());
  const [ticket, first, when, payment, customerName, customerPhone, address, notes] = columns as Columns;
  const [paymentMode, euros] = payment.split(' ') as [Run['paymentMode'], string];
  const driver = activeDrivers(store.id, circuit).find(({ name }) => name.startsWith(first));
  const place = placeOfLine(address);
  const run = newRun({
    merchantId: store.id,
    createdAt: circuit.now(),
    driverUserId: driver?.userId ?? null,
    pay: driver?.pay ?? null,
    oneWayMeters: place && Math.round(kilometresBetween(place, store) * 1000),
    pickupEtaMinutes: 20,
    paymentMode,
    amountMinor: Math.round(Number(euros) * 100),
    customerName,
    customerPhone,
    address,
    receiptReference: ticket,
    notes: notes ?? null,
    photo: photographed.includes(ticket) ? photoOfTicket(ticket) : null,
  });
  return Object.assign(run, timesOf(run, when, circuit.now()));
}

type Columns = [
  ticket: string,
  driver: string,
  when: string,
  payment: string,
  customer: string,
  phone: string,
  address: string,
  notes?: string,
];

function timesOf(run: Run, when: string, now: number): Partial<Run> {
  const [event, count] = [when.split(' ')[0], Number(when.split(' ')[1])];
  if (event === 'made') return { createdAt: now - count * minute };
  if (event === 'left') {
    const startedAt = now - count * minute;
    return { state: 'in_transit', createdAt: startedAt - 12 * minute, receivedAt: startedAt, startedAt };
  }
  // Some come a little late, and others early.
  const late = (run.amountMinor % 7) - 4;
  const deliveredAt = event === 'days' ? now - count * day + late * 9 * minute : earlierToday(now, count);
  const startedAt = deliveredAt - (estimateOf(run) + late) * minute;
  const isOld = event === 'days';
  return {
    state: 'delivered',
    createdAt: startedAt - 15 * minute,
    receivedAt: startedAt - 14 * minute,
    startedAt,
    deliveredAt,
    returnClosedAt: Math.min(now, deliveredAt + 12 * minute),
    paidAt: isOld && count > payday ? deliveredAt + payday * day : null,
    cashCollectedAt: run.paymentMode === 'cash' ? deliveredAt : null,
    cashSettledAt: isOld && run.paymentMode === 'cash' ? deliveredAt + 60 * minute : null,
  };
}
