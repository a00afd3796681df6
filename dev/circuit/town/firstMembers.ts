import { pick, type Random, seeded, uuid } from '../../testing/random';
import type { Member } from './members';
import { everyName } from './names';
import { type Person, people } from './people';

/** A member as the circuit begins: the moment of joining depends on when that is. */
export type Founder = Omit<Member, 'joinedAt'> & { daysAgo: number };

const day = 24 * 60 * 60_000;
/** So many days after a purchase somebody's activity lapses. */
export const activeDays = 270;

export function firstMembers(signedUp: Person[], now: number): Member[] {
  const names = new Map(signedUp.map(({ memberId, name }) => [memberId, name]));
  return founders().map(({ daysAgo, ...member }) => ({
    ...member,
    name: names.get(member.id) ?? member.name,
    joinedAt: new Date(now - daysAgo * day).toISOString(),
  }));
}

/** The same in every circuit, so they are thought up once. */
let known: Founder[] | undefined;

export function founders(): Founder[] {
  known ??= grown(seeded(7));
  return known;
}

/**
 * The circuit's people; below Giulia some hundred more, with gaps; and below Sophie everybody who has room in
 * five levels of five, 3,905 in all.
 */
function grown(random: Random): Founder[] {
  const members: Founder[] = [];
  const taken = new Map<string, number>();
  const room = ({ id }: Founder) => 5 - (taken.get(id) ?? 0);
  const names = everyName(random);
  const lapses = seeded(8);

  function place(known: Partial<Founder>, parent?: Founder, sponsor = parent): Founder {
    const slot = parent ? 6 - room(parent) : null;
    if (parent) taken.set(parent.id, slot as number);
    const member: Founder = {
      id: uuid(random),
      name: '',
      referralCode: null,
      inviteCode: null,
      sponsorId: sponsor?.id ?? null,
      parentId: parent?.id ?? null,
      slot,
      status: 'active',
      purchased: true,
      daysAgo: 0,
      ...known,
    };
    members.push(member);
    return member;
  }

  function seat(
    name: string,
    parent: Founder | undefined,
    daysAgo: number,
    status: Member['status'] = 'active',
  ) {
    const id = people.find((person) => person.name === name)?.memberId as string;
    const referralCode = (name.split(' ')[0] as string).toUpperCase();
    return place({ id, name, referralCode, daysAgo, status }, parent);
  }

  /** Somebody without an account here, who came some time after whoever stands above. */
  function stranger(parent: Founder, top: Founder): Founder {
    const standing = pick(random, standings);
    const buys = standing !== 'pending' && random() < 0.85;
    const age = random();
    // Some have only just come.
    const daysAgo =
      age > 0.95 ? Math.min(parent.daysAgo, 2 + (1 - age) * 500) : parent.daysAgo * (0.55 + age * 0.42);
    const hasSpilled = random() < 0.15;
    const purchased = buys && daysAgo > 1.2;
    // Some of the first ones have bought nothing for long.
    const hasLapsed = standing === 'active' && daysAgo > activeDays * 1.2 && lapses() < 0.3;
    const status = !purchased ? 'pending' : hasLapsed ? 'inactive' : standing;
    return place({ name: names.pop(), status, purchased, daysAgo }, parent, hasSpilled ? top : parent);
  }

  const chiara = seat('Chiara Romano', undefined, 900);
  const giulia = seat('Giulia Ferrari', chiara, 742);
  const marco = seat('Marco Esposito', chiara, 710);
  const sophie = seat('Sophie Lambert', chiara, 690);
  seat('Luca Moretti', marco, 310);
  seat('Emma Dubois', marco, 400, 'inactive');

  let above = [giulia];
  for (const size of [5, 17, 41, 48, 22]) {
    above = Array.from({ length: size }, () => {
      return stranger(
        pick(
          random,
          above.filter((member) => room(member) > 0),
        ),
        giulia,
      );
    });
  }
  // The driver came by a friend of Giulia's.
  const friend = members.find((member) => {
    return (
      member.parentId === giulia.id && member.status === 'active' && member.daysAgo > 250 && room(member) > 0
    );
  });
  seat('Karim Benali', friend, 250);
  const inviter = members.find((member) => member.sponsorId === giulia.id && room(member) > 0);
  const marta = place(
    { name: 'Marta Rinaldi', status: 'pending', purchased: false, daysAgo: 1.1 },
    inviter,
    giulia,
  );

  above = [sophie];
  for (let level = 1; level <= 5; level++) {
    above = above.flatMap((parent) => Array.from({ length: 5 }, () => stranger(parent, sophie)));
  }
  const [last, lastButOne] = members.filter(({ status }) => status === 'active').toReversed();
  signUpAgain(marco, last);
  signUpAgain(chiara, lastButOne);
  signUpAgain(
    marta,
    members.find((member) => member !== marta && member.name === marta.name),
  );
  return members;
}

/** The second account of the same person has the surname first. */
function signUpAgain({ name }: Founder, second: Founder | undefined): void {
  if (second) second.name = name.split(' ').toReversed().join(' ');
}

const standings: Member['status'][] = [
  ...Array<Member['status']>(16).fill('active'),
  'pending',
  'pending',
  'suspended',
];
