import { addDay, localDay, weekdayOf } from '#/core/formats/storeTime';
import type { Person } from './people';
import { starPoints } from './rewards';
import type { Plan, Profile, Session } from './staff';
import { storeTime } from './storeClock';
import { cafe, pizzeria, restaurant } from './stores';

// What the stores' staff had worked and planned when the circuit began.

export type Hired = Partial<Profile> & {
  merchantId: string;
  sessions: (Pick<Session, 'clockIn' | 'rateMinor'> & Partial<Session>)[];
  plans: Omit<Plan, 'merchantId' | 'profileId'>[];
};

type Known = Partial<Profile> & { merchantId: string };

/** When somebody usually works; 0 is Sunday. */
export type Habit = { weekdays: number[]; from: string; to: string };

/** How somebody's day stands as the circuit begins. */
export type Today = 'present' | 'late' | 'missing' | 'forgotten' | 'done' | 'later' | 'off';

const minute = 60_000;
const quarter = 15 * minute;
const evenings: Habit = { weekdays: [2, 3, 4, 5, 6], from: '17:30', to: '22:30' };
const noons: Habit = { weekdays: [2, 3, 4, 5], from: '10:30', to: '15:00' };
const weekends: Habit = { weekdays: [5, 6, 0], from: '17:00', to: '23:00' };
const mornings: Habit = { weekdays: [1, 2, 3, 5, 6], from: '06:45', to: '12:45' };

export function firstPeople(people: Person[], now: number): Hired[] {
  const bosses = new Map(
    people.flatMap(({ roles, userId }) =>
      roles.flatMap((role) =>
        role.kind === 'owner' || role.kind === 'manager'
          ? role.stores.map((store) => [store, userId] as const)
          : [],
      ),
    ),
  );
  const withAccount = people.flatMap((person) =>
    person.roles.flatMap((role) =>
      role.kind === 'employee' ? role.stores.map((store) => employee(person, store, role.inShift, now)) : [],
    ),
  );
  return [...withAccount, ...colleagues()].map(([known, habit, today]) =>
    hired(known, habit, today, bosses.get(known.merchantId) ?? null, now),
  );
}

type Entry = [known: Known, habit: Habit, today: Today];

function employee(person: Person, merchantId: string, inShift: boolean, now: number): Entry {
  const known: Known = {
    merchantId,
    userId: person.userId,
    displayName: person.name,
    email: person.email,
    phone: person.phone ?? '',
    rateMinor: 1_520,
    revision: 3,
    // Whoever is off duty still has the rules to read, so that both ways in can be walked.
    rulesAcceptedAt: inShift ? storeTime(now, -40, '16:45') : null,
  };
  return [known, evenings, inShift ? 'present' : 'later'];
}

/** Staff without a seeded account: they fill the stores' lists. */
function colleagues(): Entry[] {
  const at = ({ id: merchantId }: { id: string }, displayName: string, phone: string, rateMinor: number) => ({
    merchantId,
    displayName,
    email: `${displayName
      .toLowerCase()
      .normalize('NFD')
      .replace(/[^a-z ]/g, '')
      .replaceAll(' ', '.')}@zefo.test`,
    phone,
    rateMinor,
    revision: 1,
  });
  return [
    [at(pizzeria, 'Antonio Greco', '+32 472 60 18 35', 1_780), noons, 'forgotten'],
    [at(pizzeria, 'Elena Ricci', '+32 478 15 92 40', 1_460), evenings, 'late'],
    [at(pizzeria, 'Hugo Lemaire', '+32 494 70 26 18', 1_430), weekends, 'missing'],
    [at(pizzeria, 'Fatima El Idrissi', '+32 488 31 57 06', 1_650), noons, 'done'],
    [
      {
        ...at(pizzeria, 'Matteo Bruno', '+32 473 48 09 61', 1_500),
        rateMinor: null,
        status: 'inactive',
        provenance: 'imported',
      },
      weekends,
      'off',
    ],
    [
      {
        merchantId: pizzeria.id,
        displayName: 'Chloé Martin',
        phone: '+32 485 27 90 14',
        status: 'pending_approval',
        provenance: 'imported',
      },
      { ...weekends, weekdays: [] },
      'off',
    ],
    [at(cafe, 'Nora Jansen', '+32 493 81 46 02', 1_490), mornings, 'present'],
    [at(cafe, 'Lucas Petit', '+32 470 92 35 87', 1_420), weekends, 'later'],
    [at(restaurant, 'Thomas Leclercq', '+32 479 33 58 71', 1_650), noons, 'present'],
    [at(restaurant, 'Sara Colombo', '+32 476 24 80 53', 1_540), evenings, 'done'],
    [{ ...at(restaurant, 'Inès Fontaine', '+32 486 12 75 49', 1_580), status: 'on_leave' }, weekends, 'off'],
  ];
}

/** Somebody with six weeks of work behind them and two on the rota. */
export function hired(known: Known, habit: Habit, today: Today, bossId: string | null, now: number): Hired {
  const day = localDay(new Date(now));
  const salt = (known.displayName ?? '').length;
  const person: Hired = {
    ...known,
    expectedStart: habit.from,
    expectedEnd: habit.to,
    sessions: [],
    plans: [],
  };
  for (let days = -41; days <= 13; days++) {
    const isFree = days === 0 || (days === -1 && today === 'forgotten');
    if (isFree || !habit.weekdays.includes(weekdayOf(addDay(day, days)))) continue;
    if (days > 0 && (known.status ?? 'active') !== 'active') break;
    const plan = planned(storeTime(now, days, habit.from), storeTime(now, days, habit.to));
    // What the stores' earlier records tell has no pay, and this month's is reckoned whole.
    const isOfThisMonth = addDay(day, days).startsWith(day.slice(0, 7));
    const isImported = known.provenance === 'imported' || (days < -28 && !isOfThisMonth);
    if (!isImported) person.plans.push(plan);
    if (days > 0) continue;
    person.sessions.push({
      ...worked(plan, known.rateMinor ?? null, salt - days),
      ...(isImported && { provenance: 'imported', planId: null }),
      ...decisions(days, salt, isImported, bossId, now),
    });
  }
  addToday(person, today, now);
  return person;
}

function planned(startsAt: string, endsAt: string): Hired['plans'][number] {
  return {
    planId: crypto.randomUUID(),
    revision: 0,
    startsAt,
    endsAt,
    provenance: 'native',
    sourceShiftId: null,
  };
}

/** Nobody comes and goes on the minute. */
function worked(
  { planId, startsAt, endsAt }: Hired['plans'][number],
  rateMinor: number | null,
  chance: number,
) {
  const late = chance % 9 === 0 ? 19 : (chance % 10) - 5;
  return {
    planId,
    rateMinor,
    clockIn: later(startsAt, late),
    clockOut: later(endsAt, (chance * 3) % 14),
  };
}

/** Shifts are paid after two weeks; of the others the store has rated some. */
function decisions(
  days: number,
  salt: number,
  isImported: boolean,
  userId: string | null,
  now: number,
): Partial<Session> {
  const chance = salt - days;
  const stars = 3 + (chance % 3);
  const decided = (after: number) => ({ userId, at: storeTime(now, Math.min(days + after, -1), '23:15') });
  const points = starPoints[stars - 1] as number;
  return {
    paid: days < -13 ? { ...decided(7), origin: isImported ? 'source' : 'zefo' } : null,
    payrollReview: days >= -13 && chance % 4 === 0 ? { ...decided(1), stars } : null,
    reward: !isImported && chance % 5 === 0 ? { ...decided(0), stars, points, notes: '' } : null,
  };
}

/** What is going on just now, whatever the hour at which somebody starts the circuit. */
function addToday({ sessions, plans, rateMinor = null }: Hired, today: Today, now: number): void {
  const midnight = Date.parse(storeTime(now, 0, '00:00'));
  const begun = (minutesAgo: number) =>
    new Date(Math.max(midnight, Math.floor((now - minutesAgo * minute) / quarter) * quarter)).toISOString();
  const clockedIn = (plan: Hired['plans'][number], late: number) => {
    const clockIn = Math.min(now, Math.max(midnight, Date.parse(later(plan.startsAt, late))));
    sessions.push({ clockIn: new Date(clockIn).toISOString(), planId: plan.planId, rateMinor });
  };
  const plan = (startsAt: string, hours: number) => {
    const added = planned(startsAt, later(startsAt, hours * 60));
    plans.push(added);
    return added;
  };

  switch (today) {
    case 'present':
      return clockedIn(plan(begun(90), 5), -3);
    case 'late':
      return clockedIn(plan(begun(60), 5), 22);
    case 'missing':
      return void plan(begun(45), 5);
    case 'later':
      return void plan(later(begun(0), 180), 5);
    case 'forgotten': {
      const { planId, startsAt } = plan(storeTime(now, -1, '10:30'), 4.5);
      return void sessions.push({ clockIn: later(startsAt, -4), planId, rateMinor });
    }
    case 'done': {
      const shift = plan(begun(5 * 60), 4);
      const clockOut = new Date(Math.min(now, Date.parse(later(shift.endsAt, 6)))).toISOString();
      return void sessions.push({ planId: shift.planId, rateMinor, clockIn: shift.startsAt, clockOut });
    }
    case 'off':
  }
}

function later(instant: string, minutes: number): string {
  return new Date(Date.parse(instant) + minutes * minute).toISOString();
}
