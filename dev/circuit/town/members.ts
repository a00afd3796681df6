import { pick, type Random, seeded } from '../../testing/mutations';
import type { Circuit } from '../machine/call';
import type { Person } from './people';

export type Member = {
  id: string;
  name: string;
  /** What others type to be invited by this member, beside the invite code. */
  referralCode: string | null;
  /** Made when the member first asks for it. */
  inviteCode: string | null;
  /** Who invited them; they may stand below somebody else. */
  sponsorId: string | null;
  parentId: string | null;
  slot: number | null;
  status: 'pending' | 'active' | 'inactive' | 'suspended';
  purchased: boolean;
  joinedAt: string;
};

export type Placed = { member: Member; level: number };

const day = 24 * 60 * 60_000;

/** Everybody in the network of the circuit: one tree, five places below each. */
export function membersOf(circuit: Circuit): Member[] {
  return circuit.state('members', () => grown(circuit));
}

export function memberOf(person: Person, circuit: Circuit): Member | undefined {
  return membersOf(circuit).find(({ id }) => id === person.memberId);
}

export function childrenOf(id: string, circuit: Circuit): Member[] {
  return membersOf(circuit).filter(({ parentId }) => parentId === id);
}

/** Who stands below a member, level by level. */
export function branchBelow(id: string, circuit: Circuit, levels = Number.POSITIVE_INFINITY): Placed[] {
  const branch: Placed[] = [];
  let parents = [id];
  for (let level = 1; parents.length > 0 && level <= levels; level++) {
    const children = parents.flatMap((parent) => childrenOf(parent, circuit));
    branch.push(...children.map((member) => ({ member, level })));
    parents = children.map((member) => member.id);
  }
  return branch;
}

/** Takes the first free place below the sponsor; without one, in the branch of the circuit itself. */
export function join(circuit: Circuit, name: string, sponsor: Member | undefined): Member {
  const top = sponsor ?? (membersOf(circuit)[0] as Member);
  const places = [top, ...branchBelow(top.id, circuit).map(({ member }) => member)];
  const parent = places.find(({ id }) => childrenOf(id, circuit).length < 5) as Member;
  const member: Member = {
    ...newcomer(crypto.randomUUID(), name, circuit.now()),
    sponsorId: sponsor?.id ?? null,
    parentId: parent.id,
    slot: freeSlot(parent, circuit),
  };
  membersOf(circuit).push(member);
  return member;
}

function freeSlot({ id }: Member, circuit: Circuit): number {
  const taken = childrenOf(id, circuit).map(({ slot }) => slot);
  return [1, 2, 3, 4, 5].find((slot) => !taken.includes(slot)) as number;
}

function newcomer(id: string, name: string, joined: number): Member {
  return {
    id,
    name,
    referralCode: null,
    inviteCode: null,
    sponsorId: null,
    parentId: null,
    slot: null,
    status: 'pending',
    purchased: false,
    joinedAt: new Date(joined).toISOString(),
  };
}

/** The seeded people, and below Giulia a network of some hundred more. */
function grown(circuit: Circuit): Member[] {
  const random = seeded(7);
  const members: Member[] = [];
  const childCount = (id: string) => members.filter(({ parentId }) => parentId === id).length;

  const place = (member: Member, parent: Member | undefined, sponsor = parent) => {
    if (parent)
      Object.assign(member, { parentId: parent.id, sponsorId: sponsor?.id, slot: childCount(parent.id) + 1 });
    members.push(member);
    return member;
  };
  const seat = (name: string, parent: Member | undefined, daysAgo: number, status = 'active') => {
    const { memberId } = circuit.person(name);
    const member = newcomer(memberId as string, name, circuit.now() - daysAgo * day);
    const referralCode = (name.split(' ')[0] as string).toUpperCase();
    return place(Object.assign(member, { referralCode, status, purchased: true }), parent);
  };

  const chiara = seat('Chiara Romano', undefined, 900);
  const giulia = seat('Giulia Ferrari', chiara, 640);
  const marco = seat('Marco Esposito', chiara, 610);
  const sophie = seat('Sophie Lambert', giulia, 500);
  seat('Luca Moretti', marco, 310);
  seat('Karim Benali', marco, 250);
  seat('Emma Dubois', marco, 400, 'inactive');

  const names = everyName(random);
  let above = [giulia];
  for (const [index, size] of [4, 17, 41, 48, 23].entries()) {
    const level: Member[] = index === 0 ? [sophie] : [];
    for (let i = 0; i < size; i++) {
      const parent = pick(
        random,
        above.filter(({ id }) => childCount(id) < 5),
      );
      const joined = circuit.now() - (580 - index * 110 - random() * 100) * day;
      const member = newcomer(uuid(random), names.pop() as string, joined);
      const status = pick(random, [
        ...Array(8).fill('active'),
        'inactive',
        'pending',
        random() < 0.3 ? 'suspended' : 'active',
      ]);
      const purchased = status !== 'pending' && random() < 0.85;
      const spilled = random() < 0.15;
      level.push(place(Object.assign(member, { status, purchased }), parent, spilled ? giulia : parent));
    }
    above = level;
  }
  return members;
}

export function uuid(random: Random): string {
  return 'xxxxxxxx-xxxx-4xxx-axxx-xxxxxxxxxxxx'.replace(/x/g, () => Math.floor(random() * 16).toString(16));
}

const firstNames =
  'Alessandro Alice Amélie Andrea Anna Antoine Beatrice Camille Carlos Carmen Caterina Chloé Daniele Elena Elisa ' +
  'Fabio Federica Francesco Gabriel Giorgio Hugo Ilaria Inès Jeanne Julien Laura Léa Lorenzo Louis Lucas Manon Marta ' +
  'Matteo Nadia Nicolas Noémie Olivier Paola Pierre Rachid Roberto Sara Silvia Simon Sofia Thomas Valentina Youssef';
const surnames =
  'Amrani Barbieri Bianchi Bodart Caruso Claes Colombo Costa Delvaux Dumont Fabbri Fontana Gallo García Greco Henrard ' +
  'Jacobs Janssens Lambert Leclercq Leroy Lombardi Mancini Marino Martin Mertens Monti Moreau Navarro Noël Peeters ' +
  'Pellegrini Renard Ricci Rinaldi Rizzo Russo Santoro Serra Simon Tahiri Thiry Vandenberghe Vitale Wouters Zanetti';

/** First and last names in an order of their own, each pair once. */
function everyName(random: Random): string[] {
  const names = firstNames
    .split(' ')
    .flatMap((first) => surnames.split(' ').map((last) => `${first} ${last}`));
  return names
    .map((name) => ({ name, at: random() }))
    .sort((a, b) => a.at - b.at)
    .map(({ name }) => name);
}
