import type { Circuit } from '../../machine/call';
import { type Command, once } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { childrenOf, type Member, memberById, membersOf } from '../../town/members';
import { adminArea } from './adminArea';
import { record } from './register';

/** What the network derives from who stands under whom, and may lag behind. */
type Derived = { path: string; level: number; children: number };

/** The check of the network's places, and the repair of what is derived from them. */
export const adminMatrix = adminArea('admin-members', 'ACTIVITY_FORBIDDEN', {
  matrix: ({ circuit }) => report(circuit),
  matrixRepair: once(({ person, body, circuit }: Command<{ requestKey: string; reason: string }>) => {
    const reason = String(body.reason ?? '').trim();
    need(reason.length >= 5 && reason.length <= 1_000, 'INVALID_MATRIX_REPAIR');
    const changed = sum(Object.values(lagging(circuit)));
    align(membersOf(circuit), circuit);
    record(person, { action: 'matrix_repaired', category: 'system', entityType: 'network', reason }, circuit);
    return { changed };
  }),
});

const labels = {
  path: 'Percorso non allineato',
  level: 'Livello non allineato',
  children: 'Conteggio figli non allineato',
  cycles: 'Cicli nella rete',
  selfSponsored: 'Membri sponsor di sé stessi',
  orphans: 'Sponsor mancante',
};

function report(circuit: Circuit) {
  const members = membersOf(circuit);
  const count = (fits: (member: Member) => boolean) => members.filter(fits).length;
  const checks = {
    ...lagging(circuit),
    cycles: 0,
    selfSponsored: count(({ id, sponsorId }) => sponsorId === id),
    orphans: count(({ sponsorId }) => sponsorId !== null && !memberById(sponsorId, circuit)),
  };
  const issues = sum(Object.values(checks));
  return {
    status: issues > 0 ? 'degraded' : 'healthy',
    members: members.length,
    roots: count(({ parentId }) => parentId === null),
    registrations5m: count(({ joinedAt }) => Date.parse(joinedAt) > circuit.now() - 5 * 60_000),
    updatedAt: new Date(circuit.now()).toISOString(),
    incomplete: false,
    issues,
    labels,
    checks,
  };
}

/** How many members have each value otherwise than their place says. */
function lagging(circuit: Circuit) {
  const stored = storedOf(circuit);
  const counts = { path: 0, level: 0, children: 0 };
  for (const member of membersOf(circuit)) {
    const now = derive(member, circuit);
    const kept = stored.get(member.id);
    if (kept?.path !== now.path) counts.path++;
    if (kept?.level !== now.level) counts.level++;
    if (kept?.children !== now.children) counts.children++;
  }
  return counts;
}

/** Works out anew what is derived from these members' places. */
export function align(members: (Member | undefined)[], circuit: Circuit): void {
  const stored = storedOf(circuit);
  for (const member of members) if (member) stored.set(member.id, derive(member, circuit));
}

/** The last two who were placed are not yet counted. */
function storedOf(circuit: Circuit): Map<string, Derived> {
  return circuit.state('matrix derived', () => {
    const members = membersOf(circuit);
    const stored = new Map(members.map((member) => [member.id, derive(member, circuit)]));
    for (const { parentId } of members.slice(-2)) {
      const above = stored.get(parentId ?? '');
      if (above) above.children--;
    }
    return stored;
  });
}

function derive(member: Member, circuit: Circuit): Derived {
  const path: string[] = [];
  for (let at: Member | undefined = member; at; at = memberById(at.parentId, circuit)) path.unshift(at.id);
  return { path: path.join('.'), level: path.length, children: childrenOf(member.id, circuit).length };
}

const sum = (counts: number[]) => counts.reduce((total, count) => total + count, 0);
