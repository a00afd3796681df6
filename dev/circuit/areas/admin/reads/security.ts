import type { Circuit } from '../../../machine/call';
import { administratorOf, balanceOf, movementsSince, purchasesBy } from '../../../town/ledger';
import { type Member, memberById, memberOf } from '../../../town/members';

const day = 24 * 60 * 60_000;
const limits = { domainAccounts: 50, movements24h: 20, idleBalance: 5_000, idleDays: 90 };

type Alert = { id: string; title: string; detail: string; severity: 'high' | 'medium' | 'low' };

export function security(circuit: Circuit) {
  const alerts = [...busyWallets(circuit), ...idleWallets(circuit)];
  const of = (severity: Alert['severity']) => alerts.filter((alert) => alert.severity === severity).length;
  return {
    counts: { total: alerts.length, high: of('high'), medium: of('medium'), low: of('low') },
    incomplete: false,
    updatedAt: new Date(circuit.now()).toISOString(),
    alerts,
    limits,
  };
}

function busyWallets(circuit: Circuit): Alert[] {
  const counts = new Map<string, number>();
  for (const { memberId } of movementsSince(circuit.now() - day, circuit)) {
    if (memberId !== administratorOf(circuit)) counts.set(memberId, (counts.get(memberId) ?? 0) + 1);
  }
  return [...counts]
    .filter(([, count]) => count > limits.movements24h)
    .map(([id, count]) => ({
      id: `busy ${id}`,
      title: 'Molti movimenti in 24 ore',
      detail: `${memberById(id, circuit)?.name}: ${count} movimenti`,
      severity: 'medium',
    }));
}

/** Of those who have an account. */
function idleWallets(circuit: Circuit): Alert[] {
  const isIdle = (member: Member) => {
    const last = purchasesBy(member, circuit)[0]?.at ?? 0;
    return circuit.now() - last > limits.idleDays * day && balanceOf(member, circuit) > limits.idleBalance;
  };
  return circuit.people
    .flatMap((person) => memberOf(person, circuit) ?? [])
    .filter(isIdle)
    .map(({ id, name }) => ({
      id: `idle ${id}`,
      title: 'Saldo fermo',
      detail: `${name}: saldo alto senza acquisti recenti`,
      severity: 'low',
    }));
}
