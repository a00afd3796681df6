/** What became of the last thing that an administrator did in a tool. */
export type OutcomeText = { message: string; kind: 'good' | 'error' };

export const outcomeOf = (refusal: string, success: string): OutcomeText =>
  refusal ? { message: refusal, kind: 'error' } : { message: success, kind: 'good' };
