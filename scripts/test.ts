import { spawn } from 'node:child_process';
import { availableParallelism } from 'node:os';
import { join } from 'node:path';

const root = join(__dirname, '..');

type Outcome = { ok: boolean; words: string };
type Check = { name: string; command: string[]; count?: (words: string) => [passed: number, failed: number] };

const program = (name: string) => join(root, 'node_modules', name);
const workers = Math.max(2, Math.floor(availableParallelism() / 2));

/** Everything that must hold before a change lands, as one would run it by hand. */
const checks: Check[] = [
  { name: 'types', command: [program('typescript/bin/tsc'), '--noEmit'] },
  {
    name: 'lint and import cycles',
    command: [program('@biomejs/biome/bin/biome'), 'ci', '--reporter=summary'],
  },
  { name: 'native project', command: ['--import', 'tsx', 'scripts/native.ts'] },
  { name: 'Android bundle', command: ['--import', 'tsx', 'scripts/bundle.ts'] },
  {
    name: 'unit tests',
    command: [program('jest/bin/jest.js'), `--maxWorkers=${workers}`],
    count: (words) => [countIn(words, /^Tests:.* (\d+) passed/m), countIn(words, /^Tests:.* (\d+) failed/m)],
  },
  {
    name: 'walks through the app',
    command: ['--import', 'tsx', 'scripts/walk.ts'],
    count: (words) => [countIn(words, /^\S+ pass (\d+)/m), countIn(words, /^\S+ fail (\d+)/m)],
  },
];

function countIn(words: string, pattern: RegExp): number {
  return Number(pattern.exec(words)?.[1] ?? 0);
}

function run({ command }: Check): Promise<Outcome> {
  return new Promise((resolve) => {
    const running = spawn(process.execPath, command, {
      cwd: root,
      env: { ...process.env, FORCE_COLOR: '0' },
    });
    let words = '';
    for (const stream of [running.stdout, running.stderr]) {
      stream.on('data', (part) => {
        words += part;
      });
    }
    running.on('close', (code) => resolve({ ok: code === 0, words }));
  });
}

async function test() {
  let passed = 0;
  let failed = 0;
  await Promise.all(
    checks.map(async (check) => {
      const start = Date.now();
      const { ok, words } = await run(check);
      const [good, bad] = check.count?.(words) ?? [ok ? 1 : 0, ok ? 0 : 1];
      passed += good;
      failed += ok ? 0 : Math.max(bad, 1);
      const seconds = Math.round((Date.now() - start) / 1000);
      console.log(`${ok ? 'ok    ' : 'FAILED'} ${check.name} (${seconds} s)${ok ? '' : `\n\n${words}\n`}`);
    }),
  );
  console.log(`\n${passed} passed, ${failed} failed`);
  process.exit(failed === 0 ? 0 : 1);
}

test();
