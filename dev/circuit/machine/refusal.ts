/** The service's "no"; the app knows its reason by the code. */
export class Refusal extends Error {
  status: number;

  constructor(code: string, status = usualStatus(code)) {
    super(code);
    this.status = status;
  }
}

function usualStatus(code: string): number {
  if (code.endsWith('FORBIDDEN') || code.endsWith('MISMATCH')) return 403;
  if (code.endsWith('NOT_FOUND')) return 404;
  return code.startsWith('INVALID_') ? 400 : 409;
}

/** Refuses the whole call unless the condition holds. */
export function need(condition: unknown, code: string, status?: number): asserts condition {
  if (!condition) throw new Refusal(code, status);
}

/** What the app's own check makes of a command; one that it throws at is refused, as a rule with its words. */
export function needSound<T>(read: () => T, code?: string): T {
  try {
    return read();
  } catch (error) {
    throw new Refusal(code ?? (error as Error).message, 400);
  }
}
