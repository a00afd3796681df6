import type { Check } from '../checks/check';
import { exchange, type GetToken, type Limit, type Message, within } from './exchange';
import { apiOrigin } from './origin';
import { parsed } from './parsed';
import { refusalCode } from './refusal';

/** The failure of such a command. Its message is the code. */
export class CommandFailure extends Error {
  /** The same command may simply be sent again. */
  readonly retryable: boolean;
  /** The service's own answer; none when there was no answer. */
  readonly status?: number;

  constructor(code: string, retryable = false, status?: number) {
    super(code);
    this.retryable = retryable;
    this.status = status;
  }
}

type Command<T> = {
  message: Message;
  limit: Omit<Limit, 'failure'>;
  /** What a success must look like: anything else leaves open whether the command was carried out. */
  confirmation: Check<T>;
  /** The code of a refusal that names none: the service doesn't know such commands yet. */
  unavailable: string;
  Failure: typeof CommandFailure;
};

/**
 * Sends a command of the member's own area. It may be sent again after no answer, an answer that confirms
 * nothing, or a fault on the server's side.
 */
export async function confirmedCommand<T>(command: Command<T>): Promise<T> {
  const { message, limit, confirmation, unavailable, Failure } = command;
  const unknown = () => new Failure('RESULT_UNKNOWN', true);
  const sent = within({ ...limit, failure: unknown }, (signal) => exchange({ ...message, signal }));
  const answer = await sent.catch(() => {
    throw unknown();
  });
  const body = parsed(answer.text);
  if (!answer.ok) {
    // A gateway that waited too long answers like this, and knows nothing of the command.
    const isFault = answer.status >= 500;
    throw new Failure(refusalCode(body, isFault ? 'RESULT_UNKNOWN' : unavailable), isFault, answer.status);
  }
  if (!confirmation(body)) throw unknown();
  return body;
}

type OwnCommand<T> = Omit<Command<T>, 'message' | 'limit'> &
  Pick<Message, 'body' | 'request'> & { origin: string; path: string; getToken: GetToken; ms: number };

/**
 * A confirmed command that asks for the token itself. The time spent on the token counts, but the token is
 * waited for: its failure says more than a time-out.
 */
export async function ownCommand<T>({
  origin,
  path,
  body,
  request,
  getToken,
  ms,
  ...command
}: OwnCommand<T>): Promise<T> {
  if (apiOrigin(origin) !== origin) throw new command.Failure('INVALID_ORIGIN');
  const limit = new AbortController();
  const timer = setTimeout(() => limit.abort(), ms);
  try {
    const token = await getToken();
    if (!token) throw new command.Failure('UNAUTHENTICATED');
    const headers = { Accept: 'application/json' };
    return await confirmedCommand({
      ...command,
      message: { url: `${origin}${path}`, token, headers, body, request },
      limit: { signal: limit.signal },
    });
  } finally {
    clearTimeout(timer);
  }
}
