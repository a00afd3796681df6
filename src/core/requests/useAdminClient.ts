import { useEffect, useRef } from 'react';
import type { GetToken } from './exchange';

/**
 * Gives a screen its client of the administrators' service: another one for another person, closed when the
 * screen is.
 */
export function useAdminClient<Client extends { close(): void }>(
  make: (origin: string, getToken: GetToken) => Client,
  origin: string,
  getToken: GetToken,
): () => Client {
  const client = useRef<Client | null>(null);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a client belongs to one person at one service
  useEffect(
    () => () => {
      client.current?.close();
      client.current = null;
    },
    [origin, getToken],
  );

  return () => {
    const open = client.current ?? make(origin, getToken);
    client.current = open;
    return open;
  };
}
