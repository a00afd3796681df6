import type { Reply } from './call';

/**
 * What goes wrong with one request. Without `path` (the end of it is enough) and `action` the next
 * request of any kind is hit.
 * - lost: the circuit does what was asked, and its reply never arrives, which shows at once, or with `until`
 * - timed out: the circuit does what was asked, but a gateway before it has given up and answers itself
 * - unreachable: the request never arrives
 * - late: it is answered after `milliseconds`, or once `until` is fulfilled
 * - refused: with `status` and `code`, and nothing is done
 * - malformed: a success that is not JSON
 * - redirected: to an address that would answer well
 */
export type Fault = {
  path?: string;
  action?: string;
  kind: 'lost' | 'timed out' | 'unreachable' | 'late' | 'refused' | 'malformed' | 'redirected';
  milliseconds?: number;
  until?: Promise<void>;
  status?: number;
  code?: string;
};

export async function spoil(fault: Fault, answer: () => Promise<Reply>): Promise<Reply | null> {
  switch (fault.kind) {
    case 'lost':
      await answer();
      await fault.until;
      return null;
    case 'timed out':
      await answer();
      return { status: 504, body: {} };
    case 'unreachable':
      return null;
    case 'late':
      await (fault.until ?? new Promise((resolve) => setTimeout(resolve, fault.milliseconds ?? 20_000)));
      return answer();
    case 'refused':
      return {
        status: fault.status ?? 403,
        body: { error: fault.code ?? 'FORBIDDEN', requestId: crypto.randomUUID() },
      };
    case 'malformed':
      return { type: 'text/html', body: '<!doctype html><title>Manutenzione</title>' };
    case 'redirected':
      return { status: 307, headers: { location: '/circuit/elsewhere' } };
  }
}
