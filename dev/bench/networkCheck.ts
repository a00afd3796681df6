import { timeCheck, uuid } from './phoneEngine';

/**
 * The check of the largest network reply against parsing its JSON, on the phone's engine.
 * Wanted: at most 2.5 times as long. Run with `npx tsx dev/bench/networkCheck.ts`.
 */

/** The member's whole tree: five persons under each, five levels deep. */
function fullMatrix(memberId: string) {
  const matrix = [];
  let parents = [memberId];
  for (let level = 1; level <= 5; level++) {
    const ids: string[] = [];
    for (const parentId of parents) {
      for (let slot = 1; slot <= 5; slot++) {
        const number: number = matrix.length;
        const id = uuid(1, number);
        ids.push(id);
        matrix.push({
          id,
          name: `Persona Numero ${number}`,
          status: 'active',
          purchased: number % 3 > 0,
          joinedAt: new Date(Date.UTC(2024, 0, 1, 8) + number * 7_000_000).toISOString(),
          qualification: 'Promotore',
          avatarUrl: `https://photos.zefo.test/members/${id}.jpg`,
          parentId,
          level,
          slot,
          childCount: 5,
          branchCount: String((5 ** (6 - level) - 5) / 4),
        });
      }
    }
    parents = ids;
  }
  return matrix;
}

function largestReply() {
  const memberId = uuid(2, 0);
  const matrix = fullMatrix(memberId);
  const items = matrix
    .slice(0, 50)
    .map(({ id, joinedAt }) => ({ id, points: '125', level: 1, orderId: id, createdAt: joinedAt }));
  return {
    state: 'ready',
    memberId,
    name: 'Giulia Ferrari',
    career: { level: 'Direttore', directPurchased: 50, networkPurchased: 3905, next: null },
    personalTotal: '3905',
    earnings: {
      cashback: '1200',
      commission: '700',
      monthlyCashback: '120',
      monthlyCommission: '70',
      commissionByLevel: {
        levels: ['100', '100', '100', '100', '100'],
        administrative: '100',
        unassigned: '100',
      },
    },
    commissions: { items, nextCursor: items[49]?.id },
    matrix,
    levels: [5, 25, 125, 625, 3125],
    personal: matrix
      .slice(0, 50)
      .map(({ parentId, level, slot, childCount, branchCount, ...person }) => person),
    nextCursor: matrix[49]?.id,
    childCount: 5,
    branchCount: '3905',
  };
}

timeCheck('Network of 3,905 persons', 'networkCheckOnPhone.ts', largestReply());
