/** A service answered that it didn't do what it was asked. The message is its code. */
export class Refusal extends Error {
  override name = 'Refusal';
  readonly status: number;

  constructor(code: string, status = 400) {
    super(code);
    this.status = status;
  }
}

const openEnded = ['SERVICE_UNAVAILABLE', 'RESULT_UNKNOWN'];

/**
 * Whether the service refused a command, so that nothing was done. After any other failure it may have been
 * carried out: also when it was a gateway that answered, tired of waiting for the service.
 */
export function isRefusal(failure: unknown): boolean {
  return failure instanceof Refusal && failure.status < 500 && !openEnded.includes(failure.message);
}

/** The code that the server gives for a refusal, or `otherwise` when its body holds none. */
export function refusalCode(body: unknown, otherwise = 'SERVICE_UNAVAILABLE'): string {
  const code = (body as { error?: unknown } | null | undefined)?.error;
  return typeof code === 'string' ? code : otherwise;
}

/** The server's reference of a request, for whoever helps. */
export function supportId(body: unknown): unknown {
  return (body as { requestId?: unknown } | null)?.requestId;
}
