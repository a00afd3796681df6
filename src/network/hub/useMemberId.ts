import { useEffect, useState } from 'react';

/** Who is behind each sign-in, since the app started. */
const members = new Map<string, string>();

/**
 * The signed-in member, also before the network is read again: their conversations don't wait for it, and can be
 * read without it.
 */
export function useMemberId(signIn: string, read: string | undefined): string | undefined {
  const [held] = useState(() => members.get(signIn));
  useEffect(() => {
    if (read) members.set(signIn, read);
  }, [signIn, read]);
  return read ?? held;
}
