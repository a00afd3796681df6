/** The pages of the network's host. */
export type NetworkHubKind =
  | 'stats'
  | 'matrix'
  | 'topPV'
  | 'referral'
  | 'control'
  | 'leaderboard'
  | 'recognitions'
  | 'personal'
  | 'chat';

export type NetworkPlace = {
  kind: NetworkHubKind;
  /** Whose detail is open. */
  person: string | null;
  /** The people looked at on the way there, the first one first. */
  history: string[];
};

const longestHistory = 20;

/** Where the way back leads, unless it is the page that the host opened on. */
const above: Partial<Record<NetworkHubKind, NetworkHubKind>> = {
  control: 'stats',
  leaderboard: 'stats',
  recognitions: 'stats',
  personal: 'matrix',
};

export const pageOf = (kind: NetworkHubKind): NetworkPlace => ({ kind, person: null, history: [] });

/** From one person on to another. */
export function toPerson(place: NetworkPlace, id: string): NetworkPlace {
  const { person, history } = place;
  if (id === person) return place;
  return { ...place, person: id, history: person ? [...history, person].slice(-longestHistory) : [] };
}

/** To a person's place in the matrix; whoever is open already closes. */
export function toPersonInMatrix({ person }: NetworkPlace, id: string): NetworkPlace {
  if (id === person) return pageOf('matrix');
  return { kind: 'matrix', person: id, history: person ? [person] : [] };
}

export function back({ kind, person, history }: NetworkPlace, home: NetworkHubKind): NetworkPlace {
  if (person) return { kind, person: history.at(-1) ?? null, history: history.slice(0, -1) };
  return pageOf(above[kind] ?? home);
}
