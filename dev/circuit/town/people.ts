/*
 * Defines the people who can sign in to the circuit, with their accounts, places in the network
 * and roles. Seven are linked and enrolled, covering the kinds of role between them; three
 * newcomers are neither, so that enrollment can be tried from the start. Stores are referred to by
 * id, so roles and descriptions follow the store definitions. Other modules find these people by
 * name or member id, which makes both act as keys.
 */
import { cafe, pizzeria, restaurant } from './stores';

/**
 * The kind decides which fields exist: only an employee has a shift, and an administrator is bound
 * to no store.
 */
export type Role =
  | { kind: 'owner'; stores: string[] }
  | { kind: 'manager'; stores: string[] }
  | { kind: 'employee'; stores: string[]; inShift: boolean }
  | { kind: 'driver'; stores: string[] }
  | { kind: 'administrator' };

export type Person = {
  /** What the identity provider calls this person; empty once the account is erased. */
  subject: string;
  /** The account that acts in the circuit. */
  userId: string;
  /** False until the sign-in is tied to an account: then every resource refuses it. */
  linked: boolean;
  /** The place in the network; null for somebody who has not enrolled. */
  memberId: string | null;
  /**
   * Has to be unique, as the past ledger and the tests look people up by it.
   */
  name: string;
  email: string;
  /**
   * Null also means a profile not yet filled in: profileOf then starts at revision 0 without a
   * username.
   */
  phone: string | null;
  locale: 'it' | 'fr' | 'en' | 'es';
  /**
   * Empty for a plain member; one person may hold several.
   */
  roles: Role[];
  /** What the sign-in page says about this person. */
  about: string;
};

/** Whether somebody runs the circuit itself. */
export const isAdministrator = ({ roles }: Person) => roles.some(({ kind }) => kind === 'administrator');

/**
 * Much of the past ledger hangs on this name: most transfers and the hand-written entries are
 * hers.
 */
const member: Person = {
  subject: 'zefo|65a1f0c28b3d47e9a0c41d01',
  userId: '1c9e7a34-5b60-4d2f-8e13-7a4f90c6b101',
  linked: true,
  memberId: 'a4d81f6e-903b-4c57-b2e8-16f7c05d3b01',
  name: 'Giulia Ferrari',
  email: 'giulia.ferrari@zefo.test',
  phone: '+32 470 41 28 16',
  locale: 'it',
  roles: [],
  about: 'Socia con una rete e due anni di punti',
};

const owner: Person = {
  subject: 'zefo|65a1f0c28b3d47e9a0c41d02',
  userId: '2e5b08d7-41fc-4a96-9d70-c83a1f5e6202',
  linked: true,
  memberId: 'c72f5b19-6ea4-4038-8d1c-5092be7fa402',
  name: 'Marco Esposito',
  email: 'marco.esposito@zefo.test',
  phone: '+32 475 90 33 52',
  locale: 'it',
  roles: [{ kind: 'owner', stores: [pizzeria.id, cafe.id] }],
  about: `Titolare · ${pizzeria.name}, ${cafe.name}`,
};

/**
 * The past ledger looks her up by name too, and lets members below her order rarely.
 */
const manager: Person = {
  subject: 'zefo|65a1f0c28b3d47e9a0c41d03',
  userId: '37a6c2f1-d84e-4b05-a9b7-60e5d41f8303',
  linked: true,
  memberId: 'e09a37d4-1b5c-4f82-96e0-a8d3471cfb03',
  name: 'Sophie Lambert',
  email: 'sophie.lambert@zefo.test',
  phone: '+32 496 17 64 08',
  locale: 'fr',
  roles: [{ kind: 'manager', stores: [restaurant.id] }],
  about: `Responsabile · ${restaurant.name} · la rete più grande`,
};

const employeeInShift: Person = {
  subject: 'zefo|65a1f0c28b3d47e9a0c41d04',
  userId: '48d1e59b-07c3-4e7a-8f26-b19c5a0e7404',
  linked: true,
  memberId: '0b6e94c8-d23f-4715-a8c9-3f7d18e5a604',
  name: 'Luca Moretti',
  email: 'luca.moretti@zefo.test',
  phone: '+32 471 55 20 93',
  locale: 'it',
  roles: [{ kind: 'employee', stores: [pizzeria.id], inShift: true }],
  about: `Dipendente in turno · ${pizzeria.name}`,
};

/**
 * Same store and kind of role as the employee before, so the two differ in what the shift alone
 * decides.
 */
const employeeOffShift: Person = {
  subject: 'zefo|65a1f0c28b3d47e9a0c41d05',
  userId: '59f3b07c-6a18-4d94-b5e1-2d80c7fa6505',
  linked: true,
  memberId: '1d8c50f7-a96b-4e23-8b04-7ce2f3916d05',
  name: 'Emma Dubois',
  email: 'emma.dubois@zefo.test',
  phone: '+32 484 36 71 25',
  locale: 'fr',
  roles: [{ kind: 'employee', stores: [pizzeria.id], inShift: false }],
  about: `Dipendente fuori turno · ${pizzeria.name}`,
};

const driver: Person = {
  subject: 'zefo|65a1f0c28b3d47e9a0c41d06',
  userId: '6a07d4e8-95b2-4c31-9f5d-e846b1c03606',
  linked: true,
  memberId: '2f51a8b6-7c0d-4936-b1fa-d04e6c82e706',
  name: 'Karim Benali',
  email: 'karim.benali@zefo.test',
  phone: '+32 465 82 19 47',
  locale: 'fr',
  roles: [{ kind: 'driver', stores: [pizzeria.id, restaurant.id] }],
  about: `Driver approvato · ${pizzeria.name}, ${restaurant.name}`,
};

const administrator: Person = {
  subject: 'zefo|65a1f0c28b3d47e9a0c41d07',
  userId: '7bc6281f-e40a-4f5d-8a92-05d7f3e19707',
  linked: true,
  memberId: '3ae7c94d-0f18-4b62-9d75-81bc6f20a507',
  name: 'Chiara Romano',
  email: 'chiara.romano@zefo.test',
  phone: '+32 478 04 66 31',
  locale: 'it',
  roles: [{ kind: 'administrator' }],
  about: 'Amministratrice',
};

/**
 * The place ends both the subject and the user id, so each newcomer needs a different one, of two
 * digits like the endings above. Without a phone, a member id or a link, they have to go through
 * enrollment first.
 */
function newcomer(place: string, name: string, locale: Person['locale']): Person {
  return {
    subject: `zefo|65a1f0c28b3d47e9a0c41d${place}`,
    userId: `8cd93f40-1b7e-4a28-96c5-f71e04ab58${place}`,
    linked: false,
    memberId: null,
    name,
    email: `${name.toLowerCase().replace(' ', '.')}@zefo.test`,
    phone: null,
    locale,
    roles: [],
    about: 'Nuovo accesso, ancora senza profilo',
  };
}

/**
 * Whoever is added as linked is also taken up by the test that reads each person's views, and so
 * needs data behind them.
 */
export const people: Person[] = [
  member,
  owner,
  manager,
  employeeInShift,
  employeeOffShift,
  driver,
  administrator,
  newcomer('11', 'Davide Conti', 'it'),
  newcomer('12', 'Amélie Renard', 'fr'),
  newcomer('13', 'Lucía Torres', 'es'),
];
