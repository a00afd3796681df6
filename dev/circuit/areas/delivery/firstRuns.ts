import type { Circuit } from '../../machine/call';
import { kilometresBetween, placeOfLine } from '../../town/addresses';
import { newRun, type Run } from '../../town/deliveries';
import { activeDrivers } from '../../town/drivers';
import { pizzeria, restaurant, type Store } from '../../town/stores';

const minute = 60_000;
const day = 24 * 60 * minute;

type Row = [
  store: Store,
  ticket: string,
  driver: 'Karim Benali' | 'Paolo Rinaldi' | 'Inès Claessens' | null,
  /** Since it was made, since its driver left, and since the customer had it. */
  minutesAgo: [made: number, left?: number, brought?: number],
  payment: Run['paymentMode'],
  euros: number,
  customer: string,
  phone: string,
  address: string,
  own?: Partial<Run>,
];

/** What is on the board, at the door and behind the drivers as the circuit begins. */
const rows: Row[] = [
  [
    pizzeria,
    '2041',
    null,
    [4],
    'cash',
    31.5,
    'Nathalie Gérard',
    '+32 479 31 62 08',
    'Rue Hors-Château 41, 4000 Liège',
    { notes: 'Citofono Gérard, secondo piano', pickupEtaMinutes: 20 },
  ],
  [
    pizzeria,
    '2040',
    'Karim Benali',
    [7],
    'cash',
    24,
    'Thomas Wouters',
    '+32 486 11 73 40',
    'Quai de Rome 58, 4000 Liège',
    { pickupEtaMinutes: 10 },
  ],
  [
    pizzeria,
    '2038',
    'Karim Benali',
    [19, 6],
    'pos',
    42.8,
    'Silvia Greco',
    '+32 471 90 25 36',
    'Boulevard de la Sauvenière 92, 4000 Liège',
    { notes: 'Paga con carta alla porta' },
  ],
  [
    pizzeria,
    '2039',
    'Paolo Rinaldi',
    [16, 5],
    'cash',
    27.5,
    'Benoît Henrard',
    '+32 494 57 18 82',
    'Rue de Visé 214, 4020 Liège',
  ],
  [
    pizzeria,
    '2036',
    'Inès Claessens',
    [38, 24, 9],
    'already_paid',
    19.9,
    'Camille Thiry',
    '+32 478 66 04 19',
    'Rue Large-Voie 61, 4040 Herstal',
  ],
  [
    pizzeria,
    '2034',
    'Karim Benali',
    [96, 80, 71],
    'cash',
    36,
    'Rachid Amrani',
    '+32 465 23 90 54',
    'Rue Saint-Laurent 117, 4000 Liège',
  ],
  [
    pizzeria,
    '2031',
    'Karim Benali',
    [141, 126, 110],
    'already_paid',
    22.4,
    'Julie Mertens',
    '+32 499 08 36 71',
    'Rue Grétry 73, 4020 Liège',
  ],
  [
    restaurant,
    'T-318',
    null,
    [2],
    'already_paid',
    48,
    'Pauline Bodart',
    '+32 472 15 89 60',
    'Rue Puits-en-Sock 102, 4020 Liège',
    { pickupEtaMinutes: 25 },
  ],
  [
    restaurant,
    'T-317',
    'Karim Benali',
    [11],
    'cash',
    39.5,
    'Olivier Dumont',
    '+32 488 42 07 13',
    'Boulevard de la Constitution 34, 4020 Liège',
    { pickupEtaMinutes: 15 },
  ],
  [
    restaurant,
    'T-315',
    'Inès Claessens',
    [21, 4],
    'cash',
    33,
    'Margot Delvaux',
    '+32 476 51 28 97',
    'Rue de Robermont 46, 4020 Liège',
  ],
  [
    restaurant,
    'T-312',
    'Karim Benali',
    [118, 101, 88],
    'cash',
    54.2,
    'Vincent Claes',
    '+32 497 70 13 25',
    'Quai des Ardennes 140, 4031 Angleur',
  ],
];

/** The outside tickets of the last weeks that each store gave to Karim; the older ones are paid. */
const earlier: [
  store: Store,
  ticket: string,
  daysAgo: number,
  euros: number,
  customer: string,
  address: string,
][] = [
  [pizzeria, '2017', 1, 28.5, 'Sara Vitale', 'Rue de Campine 212, 4000 Liège'],
  [pizzeria, '2009', 2, 41, 'Pierre Leclercq', 'Avenue Blonden 26, 4000 Liège'],
  [pizzeria, '1987', 4, 17.9, 'Manon Jacobs', 'Rue des Vennes 155, 4020 Liège'],
  [pizzeria, '1921', 8, 33.6, 'Daniele Serra', 'Rue Sainte-Walburge 80, 4000 Liège'],
  [pizzeria, '1866', 12, 25, 'Aurore Noël', 'Quai Mativa 37, 4020 Liège'],
  [restaurant, 'T-301', 1, 62, 'Lorenzo Costa', 'Rue de Herve 310, 4030 Grivegnée'],
  [restaurant, 'T-274', 6, 45.5, 'Jeanne Peeters', 'Rue Basse-Wez 71, 4020 Liège'],
  [restaurant, 'T-239', 10, 38, 'Simon Marino', 'Avenue de Péville 18, 4030 Grivegnée'],
];

export function firstRuns(circuit: Circuit): Run[] {
  const now = circuit.now();
  const current = rows.map((row) => runFrom(row, now, circuit));
  const past = earlier.map(([store, ticket, daysAgo, euros, customer, address], place): Run => {
    const minutes = [70, 52, 41 - (place % 3) * 4].map((ago) => ago + daysAgo * 24 * 60 + place * 17);
    const times = minutes as [number, number, number];
    const phone = `+32 47${place} 62 1${place} 84`;
    const row: Row = [store, ticket, 'Karim Benali', times, 'cash', euros, customer, phone, address];
    const run = runFrom(row, now, circuit);
    const paidAt = daysAgo > 5 ? now - (daysAgo - 5) * day : null;
    return { ...run, paidAt, cashSettledAt: run.cashCollectedAt };
  });
  return [...current, ...past];
}

function runFrom(row: Row, now: number, circuit: Circuit): Run {
  const [store, receiptReference, name, [made, left, brought], paymentMode, euros, ...others] = row;
  const [customerName, customerPhone, address, own] = others;
  const ago = (minutes: number | undefined) => (minutes === undefined ? null : now - minutes * minute);
  const driver = activeDrivers(store.id, circuit).find((one) => one.name === name);
  const place = placeOfLine(address);
  const deliveredAt = ago(brought);
  return newRun({
    merchantId: store.id,
    createdAt: now - made * minute,
    state: deliveredAt ? 'delivered' : left ? 'in_transit' : 'pending',
    driverUserId: driver?.userId ?? null,
    pay: driver?.pay ?? null,
    receivedAt: left ? now - (left + 1) * minute : null,
    startedAt: ago(left),
    deliveredAt,
    oneWayMeters: place && Math.round(kilometresBetween(place, store) * 1000),
    paymentMode,
    amountMinor: Math.round(euros * 100),
    posVerified: paymentMode === 'pos' && deliveredAt !== null,
    cashCollectedAt: paymentMode === 'cash' ? deliveredAt : null,
    customerName,
    customerPhone,
    address,
    receiptReference,
    ...own,
  });
}
