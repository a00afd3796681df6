/**
 * The asynchronous function, handed to every panel, that yields the current access token. It belongs to one
 * person, and fails once they have signed out.
 */
export type GetToken = {
  (): Promise<string>;
  /** The person has signed out: whatever ends only now must not be told to the one who sits there. */
  hasLeft?(): boolean;
  /** Who the person is to the sign-in provider. */
  subject?: string | null;
};

/** What performs a request: the platform's `fetch`, or what a caller puts in its place. */
export type HttpClient = (url: string, init: RequestInit) => Promise<Response>;

export type Message = {
  url: string;
  token: string;
  headers?: Record<string, string>;
  /** Sent as JSON in a POST; without it the message is a GET. */
  body?: unknown;
  signal?: AbortSignal;
  request?: HttpClient;
};

export type Answer = { status: number; ok: boolean; text: string };

/**
 * The one way in which the app talks to the circuit: a bearer token, no cookies, no redirects,
 * the whole body read as text. Fails as the transport does when no complete answer comes.
 */
export async function exchange(message: Message): Promise<Answer> {
  const { url, token, headers, body, signal, request = fetch } = message;
  const response = await request(url, {
    method: body === undefined ? 'GET' : 'POST',
    headers: {
      Authorization: `Bearer ${token}`,
      ...(body === undefined ? { Accept: 'application/json' } : { 'Content-Type': 'application/json' }),
      ...headers,
    },
    body: body === undefined ? undefined : JSON.stringify(body),
    credentials: 'omit',
    redirect: 'error',
    signal,
  });
  // A client that quietly follows redirects shows it here: the answer comes from elsewhere.
  if (response.redirected || (response.url && response.url !== url)) throw new Error('REDIRECTED');
  return { status: response.status, ok: response.ok, text: await response.text() };
}

export type Limit = {
  /** Without it only the caller's signal ends the work. */
  ms?: number;
  /** The caller's own cancellation, which ends the work like the time limit does. */
  signal?: AbortSignal;
  /** What the work fails with, at once, when time is up or the caller cancels. */
  failure: () => Error;
};

/**
 * Runs `work` under a time limit. The end comes at once, whatever is still in flight, and nothing that
 * arrives later changes it; the signal handed to the work cancels what it can.
 */
export function within<T>(limit: Limit, work: (signal: AbortSignal) => Promise<T>): Promise<T> {
  const handle = new AbortController();
  return new Promise<T>((resolve, reject) => {
    const end = () => {
      release();
      handle.abort();
      reject(limit.failure());
    };
    const timer = limit.ms === undefined ? undefined : setTimeout(end, limit.ms);
    const release = () => {
      clearTimeout(timer);
      limit.signal?.removeEventListener('abort', end);
    };
    if (limit.signal?.aborted) return end();
    limit.signal?.addEventListener('abort', end);
    work(handle.signal).then(
      (value) => {
        release();
        resolve(value);
      },
      (error) => {
        release();
        reject(error);
      },
    );
  });
}
