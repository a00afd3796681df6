import { spawn } from 'node:child_process';
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { exportApp } from '../dev/preview/expo';

const tests = join(__dirname, '../tests');

/**
 * Builds the preview and walks through it: all of it, or only the files whose names begin as told.
 * With "--screens" it takes the pictures instead.
 */
async function walk(words: string[]) {
  const [folder, ending] = words.includes('--screens')
    ? [join(tests, 'screens'), '.ts']
    : [tests, '.walk.ts'];
  const names = words.filter((word) => !word.startsWith('--'));
  const files = readdirSync(folder)
    .filter((file) => file.endsWith(ending))
    .filter((file) => names.length === 0 || names.some((name) => file.startsWith(name)))
    .map((file) => join(folder, file));
  const env = { ...process.env, BUILT_APP: await exportApp('web') };
  const options = ['--import', 'tsx', '--test', '--test-concurrency=4', '--test-force-exit'];
  const walking = spawn(process.execPath, [...options, ...files], { env, stdio: 'inherit' });
  walking.on('exit', (code) => process.exit(code ?? 1));
}

walk(process.argv.slice(2)).catch((failure: Error) => {
  console.error(failure.message);
  process.exit(1);
});
