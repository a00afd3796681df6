import type { AdminApi } from '#/core/requests/adminApi';
import { errorText } from '#/core/requests/errorText';

/** A member in the matrix, where everybody has room for five below. */
export type GenealogyNode = {
  memberId: string;
  name: string;
  email: string;
  active: boolean;
  isAdmin: boolean;
  /** Has a store. */
  isOwner: boolean;
  /** How many stand directly below. */
  children: number;
  /** The place among those below the same member, from 1. */
  slot?: number | null;
  qualification?: string | null;
};

export type GenealogyRoots = {
  /** The first fifty. */
  roots: GenealogyNode[];
  totals?: { total: number; roots: number; full: number; active: number };
  truncated?: boolean;
};

export async function readRoots(api: AdminApi): Promise<GenealogyRoots> {
  const answer = (await api.call({ action: 'genealogy', mode: 'roots' })) as GenealogyRoots | null;
  if (!Array.isArray(answer?.roots)) throw new Error('INVALID_RESPONSE');
  return answer;
}

export async function readChildren(api: AdminApi, memberId: string): Promise<GenealogyNode[]> {
  const answer = await api.call({ action: 'genealogy', mode: 'children', memberId });
  return (answer as { children?: GenealogyNode[] } | null)?.children ?? [];
}

/** Members by their name or e-mail; `query` has at least two characters. */
export async function searchMembers(api: AdminApi, query: string): Promise<GenealogyNode[]> {
  const answer = await api.call({ action: 'genealogy', mode: 'search', query });
  return (answer as { results?: GenealogyNode[] } | null)?.results ?? [];
}

/** From the member to the root of the matrix. */
export async function readPath(api: AdminApi, memberId: string): Promise<GenealogyNode[]> {
  const answer = await api.call({ action: 'genealogy', mode: 'path', memberId });
  return (answer as { path?: GenealogyNode[] } | null)?.path ?? [];
}

/** The texts of a failed reading; `disabled` is for a service that isn't there yet. */
export const genealogyMessage = (disabled: string) => (failure: unknown) =>
  errorText(
    failure,
    {
      MEMBERS_INTERFACE_DISABLED: disabled,
      ACTIVITY_FORBIDDEN: 'Questo account non ha i permessi necessari.',
      GENEALOGY_NOT_FOUND: 'Player non trovato nella matrice.',
    },
    'Caricamento non riuscito. Controlla la connessione e riprova.',
  );
