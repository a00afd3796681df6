import type { Check } from '../checks/check';
import { exchange, type GetToken, type Limit, type Message, refusalCode, within } from './exchange';
import { parsed } from './parsed';

/** The failure of such a command. Its message is the code. */
export class CommandFailure extends Error {
  /** The same command may simply be sent again. */
  readonly retryable: boolean;

  constructor(code: string, retryable = false) {
    super(code);
    this.retryable = retryable;
  }
}

type Command<T> = {
  message: Message;
  limit: Omit<Limit, 'failure'>;
  /** What a success must look like: anything else leaves open whether the command was carried out. */
  confirmation: Check<T>;
  /** The code of a refusal that names none. */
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
  if (!answer.ok) throw new Failure(refusalCode(body, unavailable), answer.status >= 500);
  if (!confirmation(body)) throw unknown();
  return body;
}

type OwnCommand<T> = Omit<Command<T>, 'message' | 'limit'> &
  Pick<Message, 'url' | 'body' | 'request'> & { getToken: GetToken; ms: number };

/**
 * A confirmed command that asks for the token itself. The time spent on the token counts, but the token is
 * waited for: its failure says more than a time-out.
 */
export async function ownCommand<T>({
  url,
  body,
  request,
  getToken,
  ms,
  ...command
}: OwnCommand<T>): Promise<T> {
  const limit = new AbortController();
  const timer = setTimeout(() => limit.abort(), ms);
  try {
    const token = await getToken();
    if (!token) throw new command.Failure('UNAUTHENTICATED');
    const headers = { Accept: 'application/json' };
    return await confirmedCommand({
      ...command,
      message: { url, token, headers, body, request },
      limit: { signal: limit.signal },
    });
  } finally {
    clearTimeout(timer);
  }
}
