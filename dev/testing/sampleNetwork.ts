import type { NetworkMatrixEntry, ReadyNetwork } from '#/member/networkFormat';

/** Test support: the network of the member "me", with nobody in it unless told. */
export function sampleNetwork(changes: Partial<ReadyNetwork> = {}): ReadyNetwork {
  const { matrix = [] } = changes;
  return {
    state: 'ready',
    memberId: 'me',
    name: 'Giulia Ferrari',
    career: {
      level: 'Promotore',
      directPurchased: 3,
      networkPurchased: 6,
      next: { level: 'Leader', missingDirect: 2, missingNetwork: 9 },
    },
    personalTotal: '12',
    earnings: { cashback: '300', commission: '700', monthlyCashback: '20', monthlyCommission: '40' },
    commissions: { items: [], nextCursor: null },
    levels: [1, 2, 3, 4, 5].map((level) => matrix.filter((entry) => entry.level === level).length),
    matrix,
    personal: [],
    nextCursor: null,
    ...changes,
  };
}

/** Somebody of that network, at its first level unless told. */
export function samplePerson(
  id: string,
  parentId: string,
  changes: Partial<NetworkMatrixEntry> = {},
): NetworkMatrixEntry {
  return { id, name: `Persona ${id}`, status: 'active', parentId, level: 1, slot: null, ...changes };
}
