import { execFileSync } from 'node:child_process';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { buildSync } from 'esbuild';

/**
 * The check of the largest network reply against parsing its JSON, on the phone's engine.
 * Wanted: at most 2.5 times as long. Run with `npx tsx dev/bench/networkCheck.ts`.
 */

const root = join(__dirname, '../..');
const folders: Partial<Record<NodeJS.Platform, string>> = {
  linux: 'linux64-bin',
  darwin: 'osx-bin',
  win32: 'win64-bin',
};

function uuid(kind: number, number: number): string {
  const digits = (kind * 1_000_003 + number * 7919).toString(16).padStart(12, '0');
  return `5e0f${digits.slice(-4)}-${digits.slice(-4)}-4a7c-9b1d-${digits}`;
}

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

/** Both times in milliseconds. */
export function measureNetworkCheck(): { parsing: number; check: number } {
  const folder = mkdtempSync(join(tmpdir(), 'zefo-bench-'));
  try {
    const script = join(folder, 'check.js');
    const { outputFiles } = buildSync({
      entryPoints: [join(__dirname, 'networkCheckOnPhone.ts')],
      bundle: true,
      write: false,
      target: 'es2020',
      tsconfig: join(root, 'tsconfig.json'),
    });
    const reply = JSON.stringify(JSON.stringify(largestReply()));
    writeFileSync(script, `var reply = ${reply};\n${outputFiles[0]?.text}`);
    const engine = join(root, 'node_modules/hermes-engine-cli', folders[process.platform] ?? '', 'hermes');
    return JSON.parse(execFileSync(engine, ['-O', script], { encoding: 'utf8' }));
  } finally {
    rmSync(folder, { recursive: true });
  }
}

if (require.main === module) {
  const { parsing, check } = measureNetworkCheck();
  const ratio = (check / parsing).toFixed(2);
  console.log(
    `Network of 3,905 persons: check ${check} ms, parsing ${parsing} ms, ratio ${ratio} (wanted: 2.5 at most)`,
  );
}
