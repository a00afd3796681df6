import { createHash } from 'node:crypto';
import type { Circuit } from '../machine/call';
import type { Person } from './people';
import { storeTime } from './storeClock';
import { cafe, pizzeria, restaurant, type Store } from './stores';

/** Who works in the stores, and when: every area that deals with staff reads and changes it here. */
export type Staff = { profiles: Profile[]; activations: Activation[] };

export type Profile = {
  profileId: string;
  merchantId: string;
  userId: string | null;
  displayName: string;
  email: string;
  phone: string;
  status: 'pending_approval' | 'active' | 'inactive' | 'on_leave' | 'terminated' | 'rejected';
  provenance: 'native' | 'imported';
  rateMinor: number | null;
  expectedStart: string | null;
  expectedEnd: string | null;
  revision: number;
  requestKey: string;
  roleEnabled: boolean;
  /** When the store's conduct rules were accepted. */
  rulesAcceptedAt: string | null;
  /** Oldest first; the last one is open while the person is at work. */
  sessions: Session[];
};

export type Session = { sessionId: string; clockIn: string; clockOut: string | null; rateMinor: number };

export type Activation = {
  activationId: string;
  merchantId: string;
  accountId: string;
  displayName: string;
  profileId: string | null;
  status: 'pending_approval' | 'approved' | 'rejected';
  revision: number;
  requestedAt: string;
  reviewedAt: string | null;
  rejectionReason: string | null;
  requestKey: string;
};

export function staffOf(circuit: Circuit): Staff {
  return circuit.state('staff', () => firstStaff(circuit));
}

/** The stores that somebody runs, as their owner or as their manager. */
export function managedStores({ roles }: Person, circuit: Circuit): Store[] {
  const ids = roles.flatMap((role) => (role.kind === 'owner' || role.kind === 'manager' ? role.stores : []));
  return circuit.stores.filter((store) => ids.includes(store.id));
}

/** The stores that have somebody in their active staff. */
export function workplaces({ userId }: Person, circuit: Circuit): Store[] {
  const active = staffOf(circuit).profiles.filter(
    (profile) => profile.userId === userId && profile.status === 'active' && profile.roleEnabled,
  );
  return circuit.stores.filter((store) => active.some((profile) => profile.merchantId === store.id));
}

export function openSession({ sessions }: Profile): Session | null {
  const last = sessions.at(-1);
  return last?.clockOut === null ? last : null;
}

/** The mark of a profile's data, by which a command proves what it was built on. */
export function baseOf(profile: Profile): string {
  const { displayName, email, phone, rateMinor, expectedStart, expectedEnd, status } = profile;
  return sha256([displayName, email, phone, rateMinor, expectedStart, expectedEnd, status]);
}

export function bindingOf({ userId }: Pick<Profile, 'userId'>): string {
  return userId ? `account:${userId}` : 'none';
}

export function sha256(content: unknown): string {
  return createHash('sha256').update(JSON.stringify(content)).digest('hex');
}

export function newProfile(merchantId: string, known: Partial<Profile>): Profile {
  return {
    profileId: crypto.randomUUID(),
    merchantId,
    userId: null,
    displayName: '',
    email: '',
    phone: '',
    status: 'active',
    provenance: 'native',
    rateMinor: null,
    expectedStart: null,
    expectedEnd: null,
    revision: 0,
    requestKey: crypto.randomUUID(),
    roleEnabled: true,
    rulesAcceptedAt: null,
    sessions: [],
    ...known,
  };
}

function firstStaff(circuit: Circuit): Staff {
  const now = circuit.now();
  const employees = circuit.people.flatMap((person) =>
    person.roles.flatMap((role) =>
      role.kind === 'employee' ? role.stores.map((store) => employee(person, store, role.inShift, now)) : [],
    ),
  );
  return { profiles: [...employees, ...colleagues(now)], activations: [applicant(now)] };
}

function employee(person: Person, merchantId: string, inShift: boolean, now: number): Profile {
  const rateMinor = 1_520;
  const current = { clockIn: new Date(now - 95 * 60_000).toISOString(), clockOut: null };
  return newProfile(merchantId, {
    userId: person.userId,
    displayName: person.name,
    email: person.email,
    phone: person.phone ?? '',
    rateMinor,
    expectedStart: '17:30',
    expectedEnd: '22:30',
    revision: 3,
    // Whoever is off duty still has the rules to read, so that both ways in can be walked.
    rulesAcceptedAt: inShift ? storeTime(now, -40, '16:45') : null,
    sessions: [
      ...evenings(now, rateMinor),
      ...(inShift ? [{ sessionId: crypto.randomUUID(), rateMinor, ...current }] : []),
    ],
  });
}

function evenings(now: number, rateMinor: number): Session[] {
  const worked = [
    [-9, '17:28', '22:41'],
    [-8, '17:31', '22:36'],
    [-6, '17:25', '22:30'],
    [-5, '17:44', '23:02'],
    [-2, '17:30', '22:34'],
  ] as const;
  return worked.map(([days, from, to]) => ({
    sessionId: crypto.randomUUID(),
    clockIn: storeTime(now, days, from),
    clockOut: storeTime(now, days, to),
    rateMinor,
  }));
}

/** Staff without a seeded account: they fill the stores' lists. */
function colleagues(now: number): Profile[] {
  return [
    newProfile(pizzeria.id, {
      displayName: 'Antonio Greco',
      email: 'antonio.greco@zefo.test',
      phone: '+32 472 60 18 35',
      rateMinor: 1_780,
      expectedStart: '10:30',
      expectedEnd: '15:00',
      revision: 1,
      sessions: evenings(now, 1_780),
    }),
    newProfile(pizzeria.id, {
      displayName: 'Chloé Martin',
      phone: '+32 485 27 90 14',
      status: 'pending_approval',
      provenance: 'imported',
    }),
    newProfile(cafe.id, {
      displayName: 'Nora Jansen',
      email: 'nora.jansen@zefo.test',
      phone: '+32 493 81 46 02',
      rateMinor: 1_490,
      expectedStart: '06:45',
      expectedEnd: '12:45',
    }),
    newProfile(restaurant.id, {
      displayName: 'Thomas Leclercq',
      email: 'thomas.leclercq@zefo.test',
      phone: '+32 479 33 58 71',
      rateMinor: 1_650,
      expectedStart: '11:00',
      expectedEnd: '15:00',
      revision: 2,
    }),
    newProfile(restaurant.id, {
      displayName: 'Inès Fontaine',
      phone: '+32 486 12 75 49',
      status: 'on_leave',
      rateMinor: 1_580,
      expectedStart: '17:30',
      expectedEnd: '23:00',
    }),
  ];
}

function applicant(now: number): Activation {
  return {
    activationId: crypto.randomUUID(),
    merchantId: pizzeria.id,
    accountId: '9e04a7d5-32c8-4f1b-ae60-7d15c98b2e20',
    displayName: 'Noah Peeters',
    profileId: null,
    status: 'pending_approval',
    revision: 0,
    requestedAt: storeTime(now, -1, '15:20'),
    reviewedAt: null,
    rejectionReason: null,
    requestKey: crypto.randomUUID(),
  };
}
