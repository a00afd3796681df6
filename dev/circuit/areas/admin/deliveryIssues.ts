import type { Circuit } from '../../machine/call';
import { type Command, once } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { type Issue, issuesOf } from '../delivery/issues';
import { runsOf } from '../delivery/runs';
import { tellDriver } from '../delivery/telling';
import { adminArea } from './adminArea';
import { record } from './register';

type Escalation = { issueId: string; requestKey: string };
type Resolution = Escalation & { notes: string };

/** What drivers report on their way, as the administrators deal with it. */
export const adminDelivery = adminArea('admin-delivery', 'ISSUE_FORBIDDEN', {
  list: ({ circuit }) => {
    const issues = issuesOf(circuit);
    return {
      issues: issues.slice(0, 200).map((issue) => viewOf(issue, circuit)),
      open: issues.filter(({ status }) => status !== 'resolved').length,
      truncated: issues.length > 200,
    };
  },
  escalate: once((command: Command<Escalation>) => {
    const issue = issueOf(command, ['open']);
    issue.status = 'escalated';
    note(command, issue, 'delivery_issue_escalated');
    return { saved: true };
  }),
  resolve: once((command: Command<Resolution>) => {
    const notes = String(command.body.notes ?? '').trim();
    need(notes.length >= 5 && notes.length <= 1_000, 'INVALID_ISSUE');
    const issue = issueOf(command, ['open', 'escalated']);
    Object.assign(issue, { status: 'resolved', resolutionNotes: notes });
    note(command, issue, 'delivery_issue_resolved', notes);
    const run = runsOf(command.circuit).find(({ id }) => id === issue.deliveryId);
    if (run) tellDriver(run, 'delivery_issue', 'Segnalazione risolta', command.circuit);
    return { saved: true };
  }),
});

function issueOf({ body, circuit }: Command<Escalation>, statuses: Issue['status'][]): Issue {
  const issue = issuesOf(circuit).find(({ id }) => id === body.issueId);
  need(issue, 'ISSUE_NOT_FOUND');
  need(statuses.includes(issue.status), 'ISSUE_STATE');
  return issue;
}

function note({ person, circuit }: Command, { id }: Issue, action: string, reason?: string): void {
  record(person, { action, category: 'operations', entityType: 'delivery', entityId: id, reason }, circuit);
}

function viewOf(issue: Issue, circuit: Circuit) {
  const { id, issueType, status, description, resolutionNotes, at, merchantId, deliveryId } = issue;
  const run = runsOf(circuit).find((candidate) => candidate.id === deliveryId);
  return {
    issueId: id,
    issueType,
    status,
    deliveryRef: run?.receiptReference ?? deliveryId.slice(0, 8),
    merchantName: circuit.stores.find((store) => store.id === merchantId)?.name ?? '',
    driverName: circuit.people.find(({ userId }) => userId === issue.driverUserId)?.name ?? '',
    description,
    resolutionNotes,
    createdAt: new Date(at).toISOString(),
  };
}
