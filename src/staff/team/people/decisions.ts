import type { EmployeeActivation, EmployeeProfile, EmployeeRoster } from '../../lifecycle/employeeRecords';

export type Verdict = 'approve' | 'reject';

/** What a manager is about to decide about one person, as the person was when the decision was opened. */
export type Decision =
  | { kind: 'form'; profile?: EmployeeProfile }
  | { kind: 'account'; profile: EmployeeProfile; account: string }
  | { kind: 'imported'; profile: EmployeeProfile; verdict: Verdict; account: string; reason: string }
  | { kind: 'request'; request: EmployeeActivation; verdict: Verdict; profileId: string; reason: string };

export const decisionOn = {
  imported: (profile: EmployeeProfile, verdict: Verdict): Decision => ({
    kind: 'imported',
    profile,
    verdict,
    account: profile.userId ?? '',
    reason: '',
  }),
  request: (request: EmployeeActivation, verdict: Verdict): Decision => ({
    kind: 'request',
    request,
    verdict,
    profileId: request.profileId ?? '',
    reason: '',
  }),
};

/** By this a decision knows whether its person or request is still as it was. */
export function markOf(record: EmployeeProfile | EmployeeActivation): string {
  const actions = [...record.allowedActions].sort();
  return JSON.stringify(
    'base' in record
      ? [record.profileId, record.base, record.expectedBinding, record.status, actions]
      : [record.activationId, record.revision, record.status, actions],
  );
}

/** The person or the request that a decision is about, as the roster has it now. */
function heldFor(decision: Decision, roster: EmployeeRoster) {
  return decision.kind === 'request'
    ? roster.activations.find(({ activationId }) => activationId === decision.request.activationId)
    : roster.profiles.find(({ profileId }) => profileId === decision.profile?.profileId);
}

export function hasChanged(decision: Decision, roster: EmployeeRoster): boolean {
  const seen = decision.kind === 'request' ? decision.request : decision.profile;
  if (!seen) return false;
  const held = heldFor(decision, roster);
  return held === undefined || markOf(held) !== markOf(seen);
}

export function isStillAllowed(decision: Decision, roster: EmployeeRoster): boolean {
  if (decision.kind === 'form' && !decision.profile) return true;
  const actions: readonly string[] = heldFor(decision, roster)?.allowedActions ?? [];
  return actions.includes(actionOf(decision));
}

function actionOf(decision: Decision): string {
  if (decision.kind === 'request') return decision.verdict;
  return { form: 'updateEmployee', account: 'bindEmployee', imported: 'reviewImportedEmployee' }[
    decision.kind
  ];
}

/** The same decision on today's data, without what was typed; none when it can no longer be taken. */
export function reopened(decision: Decision, roster: EmployeeRoster): Decision | undefined {
  const held = heldFor(decision, roster);
  if (!held || (decision.kind !== 'form' && !isStillAllowed(decision, roster))) return undefined;
  if (!('base' in held)) {
    return decision.kind === 'request' ? decisionOn.request(held, decision.verdict) : undefined;
  }
  if (decision.kind === 'imported') return decisionOn.imported(held, decision.verdict);
  return decision.kind === 'account'
    ? { kind: 'account', profile: held, account: '' }
    : { kind: 'form', profile: held };
}

/** Whom an account that asks to join may already be: somebody without an account, or the one who has this very one. */
export function candidatesFor(request: EmployeeActivation, roster: EmployeeRoster): EmployeeProfile[] {
  return roster.profiles.filter(({ profileId, userId, status, allowedActions }) => {
    if (userId === null) return status === 'active' && allowedActions.includes('bindEmployee');
    const isNamed = request.profileId === null || request.profileId === profileId;
    const isGone = status === 'terminated' || status === 'rejected';
    return userId === request.accountId && isNamed && !isGone;
  });
}
