import type { Circuit } from '../../machine/call';
import { type Command, once } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import type { Run } from '../../town/deliveries';
import { runOf, runsOf } from './runs';
import { tellStore } from './telling';

/** What a driver told the store about a run that went wrong. */
export type Issue = {
  id: string;
  merchantId: string;
  deliveryId: string;
  driverUserId: string;
  issueType: (typeof issueTypes)[number];
  description: string;
  at: number;
  status: 'open' | 'escalated' | 'resolved';
  /** What an administrator did about it. */
  resolutionNotes: string;
};

type Report = { deliveryId: string; issueType: Issue['issueType']; description: string; requestKey: string };

const issueTypes = [
  'wrong_address',
  'customer_absent',
  'access_problem',
  'payment_issue',
  'damaged_order',
  'other',
] as const;

/** Newest first. */
export const issuesOf = (circuit: Circuit) => circuit.state('delivery issues', () => firstIssues(circuit));

type Known = Pick<Issue, 'issueType' | 'description'> & Partial<Issue>;

/** What drivers told of runs that they had brought before the circuit began, by the ticket. */
const told: Record<string, Known> = {
  2034: {
    issueType: 'customer_absent',
    description: 'Il citofono non risponde e il telefono è spento. Ho aspettato dieci minuti.',
  },
  'T-301': {
    issueType: 'wrong_address',
    description: 'Il 310 è un magazzino chiuso: il cliente abita al 130 della stessa via.',
  },
  2009: {
    issueType: 'damaged_order',
    description: 'Il cartone si è aperto sul pavé e una pizza è da rifare.',
    status: 'resolved',
    resolutionNotes: 'Il locale ha rifatto la pizza, consegnata alle 20:40.',
  },
};

function firstIssues(circuit: Circuit): Issue[] {
  return runsOf(circuit)
    .flatMap((run) => {
      const known = told[run.receiptReference ?? ''];
      if (!known || !run.driverUserId) return [];
      return newIssue(run, { at: run.deliveredAt ?? run.createdAt, ...known });
    })
    .sort((one, other) => other.at - one.at);
}

function newIssue({ id, merchantId, driverUserId }: Run, known: Known & { at: number }): Issue {
  const about = { deliveryId: id, merchantId, driverUserId: driverUserId ?? '' };
  return { id: crypto.randomUUID(), status: 'open', resolutionNotes: '', ...about, ...known };
}

export const issueReport = once((command: Command<Report>) => {
  const { person, body, circuit } = command;
  const { issueType, description } = body;
  const run = runOf(command);
  need(run.driverUserId === person.userId, 'ISSUE_FORBIDDEN');
  const isSound = issueTypes.includes(issueType) && description.trim() && description.length <= 1500;
  need(isSound, 'INVALID_ISSUE');
  issuesOf(circuit).unshift(newIssue(run, { at: circuit.now(), issueType, description }));
  tellStore(run, 'delivery_issue', `${person.name} segnala un problema`, circuit);
  return { saved: true };
});
