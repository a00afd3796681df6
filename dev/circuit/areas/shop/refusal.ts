/** The shop's "no"; the app knows its reason by the code. */
export class Refusal extends Error {}

export function need(condition: unknown, code: string): asserts condition {
  if (!condition) throw new Refusal(code);
}
