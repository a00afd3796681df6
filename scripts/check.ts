import { spawn } from 'node:child_process';
import { availableParallelism } from 'node:os';
import { join } from 'node:path';
import { exportApp } from '../dev/preview/expo';

const root = join(__dirname, '..');
const workers = Math.max(2, Math.floor((availableParallelism() * 3) / 4));

type Check = {
  name: string;
  command: string[];
  /** How many tests passed and failed, told by the program's words; without it the check counts as one. */
  count?: (words: string) => { passed: number; failed: number };
};

const installed = (program: string) => join(root, 'node_modules', program);

const sideBySide: Check[] = [
  { name: 'types', command: [installed('typescript/bin/tsc'), '--noEmit'] },
  {
    name: 'lint and import cycles',
    command: [installed('@biomejs/biome/bin/biome'), 'ci', '--colors=off', '--error-on-warnings'],
  },
  { name: 'layers', command: ['--import', 'tsx', 'dev/layers.ts'] },
  { name: 'translations', command: ['--import', 'tsx', 'dev/translations.ts'] },
  { name: 'native project', command: ['--import', 'tsx', 'scripts/native.ts'] },
  {
    name: 'unit tests',
    command: [installed('jest/bin/jest.js'), `--maxWorkers=${workers}`],
    count: (words) => ({
      passed: numberIn(words, /^Tests:.* (\d+) passed/m),
      failed: numberIn(words, /^Tests:.* (\d+) failed/m),
    }),
  },
];

const bundle: Check = { name: 'Android bundle', command: ['--import', 'tsx', 'scripts/bundle.ts'] };

function walks(name: string, kind: string): Check {
  return {
    name,
    command: ['--import', 'tsx', 'scripts/walk.ts', kind],
    count: (words) => ({
      passed: numberIn(words, /^\S+ pass (\d+)/m),
      failed: numberIn(words, /^\S+ fail (\d+)/m),
    }),
  };
}

function numberIn(words: string, pattern: RegExp): number {
  return Number(pattern.exec(words)?.[1] ?? 0);
}

async function run({ name, command, count }: Check) {
  const start = Date.now();
  const { ok, words } = await finished(command);
  const seconds = Math.round((Date.now() - start) / 1000);
  console.log(`${ok ? 'ok    ' : 'FAILED'} ${name} (${seconds} s)${ok ? '' : `\n\n${words}\n`}`);
  for (const [line] of ok ? words.matchAll(/Failed once.*/g) : []) console.log(`       ${line}`);
  const { passed, failed } = count?.(words) ?? { passed: ok ? 1 : 0, failed: 0 };
  return { passed, failed: ok ? 0 : Math.max(failed, 1) };
}

function finished(command: string[]): Promise<{ ok: boolean; words: string }> {
  return new Promise((resolve) => {
    const running = spawn(process.execPath, command, { cwd: root });
    let words = '';
    for (const stream of [running.stdout, running.stderr]) {
      stream.on('data', (part) => {
        words += part;
      });
    }
    running.on('close', (code) => resolve({ ok: code === 0, words }));
  });
}

/** Everything that must hold before a change lands. */
async function check() {
  // Whoever finds no app builds it again, and tells what is wrong.
  const web = exportApp('web').catch(() => {});
  const android = exportApp('android').catch(() => {});
  const first = await Promise.all([
    ...sideBySide.map(run),
    web.then(() => run(walks('walks through the app', '--walk'))),
    android.then(() => run(bundle)),
    android.then(() => run(walks('walks through the Android build', '--android'))),
  ]);
  // Fingers and animations keep time, which a busy machine would spoil.
  const outcomes = [...first, await run(walks('fingers on the map', '--gestures'))];
  const passed = outcomes.reduce((sum, outcome) => sum + outcome.passed, 0);
  const failed = outcomes.reduce((sum, outcome) => sum + outcome.failed, 0);
  console.log(`\n${passed} passed, ${failed} failed`);
  process.exit(failed === 0 ? 0 : 1);
}

check();
