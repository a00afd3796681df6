import { spawn } from 'node:child_process';
import { readdirSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { join } from 'node:path';
import { exportApp } from '../dev/preview/expo';

const tests = join(__dirname, '../tests');

/** Each kind of walk: the app that it needs, and how many of it go side by side. */
const kinds = {
  walk: {
    app: 'web',
    folder: tests,
    ending: '.walk.ts',
    abreast: Math.max(2, availableParallelism()),
  },
  // Fingers and animations keep time, which a busy machine would spoil.
  gestures: {
    app: 'web',
    folder: tests,
    ending: '.gestures.ts',
    abreast: availableParallelism() < 8 ? 1 : 2,
  },
  android: { app: 'android', folder: tests, ending: '.android.ts', abreast: 5 },
  screens: { app: 'web', folder: join(tests, 'screens'), ending: '.ts', abreast: 2 },
} as const;
type Kind = keyof typeof kinds;

/**
 * Builds the preview and walks through it: all of it, or only the files whose names begin as told. "--walk" and
 * "--gestures" take one kind alone, "--android" walks through the Android build, and "--screens" takes the pictures.
 */
async function walk(words: string[]) {
  const asked = (Object.keys(kinds) as Kind[]).filter((kind) => words.includes(`--${kind}`));
  const names = words.filter((word) => !word.startsWith('--'));
  if (names.length === 0) process.env.SECOND_TRY = 'yes';
  const wanted: Kind[] = asked.length > 0 ? asked : ['walk', 'gestures'];
  const unknown = names.filter((name) => wanted.every((kind) => filesOf(kind, [name]).length === 0));
  if (unknown.length > 0) {
    const files = wanted.map((kind) => `*${kinds[kind].ending}`).join(' or ');
    throw new Error(`No ${files} begins with ${unknown.join(' or ')}.`);
  }
  let failed = false;
  for (const kind of wanted) {
    const { app, abreast } = kinds[kind];
    const files = filesOf(kind, names);
    if (files.length === 0) continue;
    await exportApp(app);
    failed = (await run([String(abreast), ...files])) || failed;
  }
  process.exit(failed ? 1 : 0);
}

/** The walks of one kind: all of them, or those whose file names begin with one of the given. */
function filesOf(kind: Kind, names: string[]): string[] {
  const { folder, ending } = kinds[kind];
  return readdirSync(folder)
    .filter((file) => file.endsWith(ending))
    .filter((file) => names.length === 0 || names.some((name) => file.startsWith(name)))
    .map((file) => join(folder, file));
}

/** Whether any of them failed. */
function run(words: string[]): Promise<boolean> {
  const options = [
    '--import',
    'tsx',
    '--test-force-exit',
    '--test-reporter=spec',
    join(tests, 'support/run.ts'),
  ];
  const walking = spawn(process.execPath, [...options, ...words], { stdio: 'inherit' });
  return new Promise((resolve) => walking.on('exit', (code) => resolve(code !== 0)));
}

walk(process.argv.slice(2)).catch((failure: Error) => {
  console.error(failure.message);
  process.exit(1);
});
