import type { Circuit } from '../../machine/call';
import { type Command, once } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { runOf } from './runs';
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

export const issuesOf = (circuit: Circuit) => circuit.state('delivery issues', () => [] as Issue[]);

export const issueReport = once((command: Command<Report>) => {
  const { person, body, circuit } = command;
  const { issueType, description } = body;
  const run = runOf(command);
  need(run.driverUserId === person.userId, 'ISSUE_FORBIDDEN');
  const isSound = issueTypes.includes(issueType) && description.trim() && description.length <= 1500;
  need(isSound, 'INVALID_ISSUE');
  const { id: deliveryId, merchantId } = run;
  const issue = { merchantId, deliveryId, driverUserId: person.userId, issueType, description };
  issuesOf(circuit).unshift({ id: crypto.randomUUID(), at: circuit.now(), ...issue });
  tellStore(run, 'delivery_issue', `${person.name} segnala un problema`, circuit);
  return { saved: true };
});
