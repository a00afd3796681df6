import { exchange, type GetToken, within } from './exchange';
import { apiOrigin } from './origin';

export type AdminCommand = { action: string; [field: string]: unknown };

/** One address of the administrators' service, for as long as a screen uses it. */
export type AdminApi = {
  /** Gives the reply unchecked. A failure's message is the service's code, or "RESULT_UNKNOWN". */
  call(command: AdminCommand): Promise<unknown>;
  /** Ends what is under way, and takes nothing more. */
  close(): void;
};

const unknown = () => new Error('RESULT_UNKNOWN');

/** The first call asks for whom it acts; that holds for all later ones. */
export function createAdminApi(origin: string, getToken: GetToken, path: string): AdminApi {
  const closing = new AbortController();
  let actor = '';

  async function send(body: AdminCommand, as: string): Promise<unknown> {
    if (closing.signal.aborted) throw unknown();
    if (apiOrigin(origin) !== origin) throw new Error('INVALID_ORIGIN');
    return within({ ms: 15_000, signal: closing.signal, failure: unknown }, async (signal) => {
      const token = await getToken();
      if (signal.aborted) throw unknown();
      const headers = as ? { 'X-Zefo-Actor': as } : undefined;
      const answer = await exchange({ url: `${origin}${path}`, token, headers, body, signal });
      const reply: unknown = JSON.parse(answer.text);
      if (!answer.ok) throw new Error(field(reply, 'error') || 'SERVICE_UNAVAILABLE');
      return reply;
    });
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
