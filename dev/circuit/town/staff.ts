import { createHash } from 'node:crypto';
import type { Circuit } from '../machine/call';
import { firstPeople, type Hired } from './firstStaff';
import { isAdministrator, type Person } from './people';
import { storeTime } from './storeClock';
import { pizzeria, type Store } from './stores';

/** Who works in the stores, and when: every area that deals with staff reads and changes it here. */
export type Staff = { profiles: Profile[]; activations: Activation[]; plans: Plan[] };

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
  /** What the owner lets this person do in the shop; it ends when another account takes the profile's place. */
  rights: { binding: string; canManageMenu: boolean; canManageStaff: boolean } | null;
  /** Oldest first; the last one is open while the person is at work. */
  sessions: Session[];
};

export type Session = {
  sessionId: string;
  /** Imported ones were worked before the store came to the circuit. */
  provenance: 'native' | 'imported';
  clockIn: string;
  clockOut: string | null;
  /** Cents an hour, as they were at clock-in; null where the earlier records don't tell. */
  rateMinor: number | null;
  /** The planned shift that was worked. */
  planId: string | null;
  /** Counts what was decided about it since it began. */
  revision: number;
  /** Who ended it in place of its worker. */
  endedBy: Act | null;
  /** The stars that brought points, and those of the payroll register. */
  reward: (Act & { stars: number; points: number; notes: string }) | null;
  payrollReview: (Act & { stars: number }) | null;
  paid: (Act & { origin: 'source' | 'zefo' }) | null;
};

/** Who did something, and when. */
export type Act = { at: string; userId: string | null };

/** A shift on a store's rota. */
export type Plan = {
  planId: string;
  merchantId: string;
  profileId: string;
  revision: number;
  startsAt: string;
  endsAt: string;
  provenance: 'native' | 'imported';
  sourceShiftId: string | null;
  /** What an hour was offered at, when that is not the worker's usual pay. */
  rateMinor?: number;
};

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

/** The shifts on the rota for somebody, the earliest first. */
export function plansOf({ profileId }: Profile, circuit: Circuit): Plan[] {
  return staffOf(circuit)
    .plans.filter((plan) => plan.profileId === profileId)
    .sort((one, other) => one.startsAt.localeCompare(other.startsAt));
}

/** The stores whose day somebody sees. Whoever runs the circuit looks after every store's points. */
export function operatedStores(person: Person, circuit: Circuit): Store[] {
  if (isAdministrator(person)) return circuit.stores;
  return [...managedStores(person, circuit), ...workplaces(person, circuit)];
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
    rights: null,
    sessions: [],
    ...known,
  };
}

export function newSession(known: Pick<Session, 'clockIn' | 'rateMinor'> & Partial<Session>): Session {
  return {
    sessionId: crypto.randomUUID(),
    provenance: 'native',
    clockOut: null,
    planId: null,
    revision: 0,
    endedBy: null,
    reward: null,
    payrollReview: null,
    paid: null,
    ...known,
  };
}

/** Adds people with what they worked and what they are planned for. */
export function engage(hired: Hired[], { profiles, plans }: Staff): void {
  for (const { plans: planned, sessions, ...known } of hired) {
    const profile = newProfile(known.merchantId, { ...known, sessions: sessions.map(newSession) });
    profiles.push(profile);
    const { merchantId, profileId } = profile;
    plans.push(...planned.map((plan) => ({ ...plan, merchantId, profileId })));
  }
}

function firstStaff(circuit: Circuit): Staff {
  const staff: Staff = { profiles: [], activations: [applicant(circuit.now())], plans: [] };
  engage(firstPeople(circuit.people, circuit.now()), staff);
  return staff;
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
