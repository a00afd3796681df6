import type { GetToken } from './exchange';
import { post } from './post';
import { Refusal } from './refusal';

export type AdminCommand = { action: string; [field: string]: unknown };

/** One address of the administrators' service, for as long as a screen uses it. */
export type AdminApi = {
  /** Gives the reply unchecked. A failure's message is the service's code, or "RESULT_UNKNOWN". */
  call(command: AdminCommand): Promise<unknown>;
  /** Ends what is under way, and takes nothing more. */
  close(): void;
};

/** The first call asks for whom it acts; that holds for all later ones. */
export function createAdminApi(origin: string, getToken: GetToken, path: string): AdminApi {
  const closing = new AbortController();
  let actor = '';

  async function send(body: AdminCommand, actorId: string): Promise<unknown> {
    const { signal } = closing;
    const { ok, status, reply } = await post({ origin, path, getToken, actorId, body, ms: 15_000, signal });
    if (ok) return reply;
    throw new Refusal(field(reply, 'error') || 'SERVICE_UNAVAILABLE', status);
  }

  return {
    async call(command) {
      if (!actor) actor = field(await send({ action: 'context' }, ''), 'actorId');
      return send(command, actor);
    },
    close: () => closing.abort(),
  };
}

/** A member of a reply as text; "" where there is none. */
function field(reply: unknown, name: string): string {
  return String((reply as Record<string, unknown> | null)?.[name] ?? '');
}
