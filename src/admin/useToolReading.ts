import { createAdminApi } from '#/core/requests/adminApi';
import type { GetToken } from '#/core/requests/exchange';
import { useAdminClient } from '#/core/requests/useAdminClient';
import { useReading } from '#/core/screen/useReading';

/** The person for whom the console works, at one service. */
export type Account = { origin: string; getToken: GetToken };

/** What a tool shows and changes, as its own address tells it. `readReply` makes it sound. */
export function useToolReading<T>(
  { origin, getToken }: Account,
  path: string,
  action: string,
  readReply: (reply: unknown) => T,
) {
  const client = useAdminClient(
    (origin: string, getToken: GetToken) => createAdminApi(origin, getToken, path),
    origin,
    getToken,
  );
  return useReading<T>({
    about: [origin, getToken],
    read: async () => readReply(await client().call({ action })),
    onReturn: 60_000,
  });
}
