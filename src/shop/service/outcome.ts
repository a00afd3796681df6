export function insist(holds: boolean, code: string): asserts holds {
  if (!holds) throw new Error(code);
}
