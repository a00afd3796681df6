/** What became of the last thing that an administrator did in a tool. */
export type OutcomeText = { message: string; kind: 'good' | 'error' };

export const outcomeOf = (refusal: string, success: string): OutcomeText =>
  refusal ? { message: refusal, kind: 'error' } : { message: success, kind: 'good' };

/** What is left of it once somebody has the tool read again. */
export const exceptFailure = (outcome?: OutcomeText) => (outcome?.kind === 'error' ? undefined : outcome);
