import type { Circuit } from '../machine/call';
import { firstMembers } from './firstMembers';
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

/** Everybody in the network of the circuit: one tree, five places below each. */
type Network = {
  members: Member[];
  byId: Map<string, Member>;
  /** Members by who stands above them, and by who invited them. */
  below: Map<string | null, Member[]>;
  invited: Map<string | null, Member[]>;
};

function networkOf(circuit: Circuit): Network {
  return circuit.state('network', () => {
    const network: Network = { members: [], byId: new Map(), below: new Map(), invited: new Map() };
    for (const member of firstMembers(circuit.people, circuit.now())) enter(member, network);
    return network;
  });
}

function enter(member: Member, network: Network): void {
  network.members.push(member);
  network.byId.set(member.id, member);
  settle(member, network);
}

function settle(member: Member, { below, invited }: Network): void {
  below.set(member.parentId, [...(below.get(member.parentId) ?? []), member]);
  const others = invited.get(member.sponsorId);
  if (others) others.push(member);
  else invited.set(member.sponsorId, [member]);
}

export function membersOf(circuit: Circuit): Member[] {
  return networkOf(circuit).members;
}

export function memberById(id: string | null, circuit: Circuit): Member | undefined {
  return id ? networkOf(circuit).byId.get(id) : undefined;
}

export function memberOf({ memberId }: Person, circuit: Circuit): Member | undefined {
  return memberById(memberId, circuit);
}

export function childrenOf(id: string, circuit: Circuit): Member[] {
  return networkOf(circuit).below.get(id) ?? [];
}

export function invitedBy({ id }: Member, circuit: Circuit): Member[] {
  return networkOf(circuit).invited.get(id) ?? [];
}

/** Who stands below a member, level by level. */
export function branchBelow(id: string, circuit: Circuit, levels = Number.POSITIVE_INFINITY): Placed[] {
  const branch: Placed[] = [];
  let parents = [id];
  for (let level = 1; parents.length > 0 && level <= levels; level++) {
    const children = parents.flatMap((parent) => childrenOf(parent, circuit));
    for (const member of children) branch.push({ member, level });
    parents = children.map((member) => member.id);
  }
  return branch;
}

/** How many stand below a member, or how many of them are as asked. */
export function countBelow(
  id: string,
  circuit: Circuit,
  levels = Number.POSITIVE_INFINITY,
  counts: (member: Member) => boolean = () => true,
): number {
  if (levels === 0) return 0;
  return childrenOf(id, circuit).reduce(
    (total, child) => total + Number(counts(child)) + countBelow(child.id, circuit, levels - 1, counts),
    0,
  );
}

/** The members above somebody who earn by what they buy, nearest first: five at most. */
export function sponsorsOf({ parentId }: Member, circuit: Circuit): Member[] {
  const sponsors: Member[] = [];
  let next = memberById(parentId, circuit);
  while (next && sponsors.length < 5) {
    sponsors.push(next);
    next = memberById(next.parentId, circuit);
  }
  return sponsors;
}

/** Takes the first free place below the sponsor; without one, in the branch of the circuit itself. */
export function join(circuit: Circuit, name: string, sponsor: Member | undefined): Member {
  const member: Member = {
    id: crypto.randomUUID(),
    name,
    referralCode: null,
    inviteCode: null,
    sponsorId: sponsor?.id ?? null,
    ...placeBelow(sponsor ?? (membersOf(circuit)[0] as Member), circuit),
    status: 'pending',
    purchased: false,
    joinedAt: new Date(circuit.now()).toISOString(),
  };
  enter(member, networkOf(circuit));
  return member;
}

/** Puts somebody under another sponsor. Whoever stands below comes along. */
export function move(member: Member, sponsor: Member, circuit: Circuit): void {
  const network = networkOf(circuit);
  const others = (members: Member[] = []) => members.filter((one) => one !== member);
  network.below.set(member.parentId, others(network.below.get(member.parentId)));
  network.invited.set(member.sponsorId, others(network.invited.get(member.sponsorId)));
  Object.assign(member, { sponsorId: sponsor.id, ...placeBelow(sponsor, circuit) });
  settle(member, network);
}

/** The first free place, nearest first. */
function placeBelow(top: Member, circuit: Circuit): Pick<Member, 'parentId' | 'slot'> {
  const places = [top, ...branchBelow(top.id, circuit).map(({ member }) => member)];
  const parent = places.find(({ id }) => childrenOf(id, circuit).length < 5) as Member;
  const taken = childrenOf(parent.id, circuit).map(({ slot }) => slot);
  return { parentId: parent.id, slot: [1, 2, 3, 4, 5].find((slot) => !taken.includes(slot)) as number };
}
