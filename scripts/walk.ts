import { spawn } from 'node:child_process';
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { exportApp } from '../dev/preview/expo';

const folder = join(__dirname, '../tests');

/** Builds the preview and walks through it: all of it, or only the walks whose names begin as told. */
async function walk(names: string[]) {
  const env = { ...process.env, BUILT_APP: await exportApp('web') };
  const files = readdirSync(folder)
    .filter((file) => file.endsWith('.walk.ts'))
    .filter((file) => names.length === 0 || names.some((name) => file.startsWith(name)))
    .map((file) => join(folder, file));
  const options = ['--import', 'tsx', '--test', '--test-concurrency=4', '--test-force-exit'];
  const walking = spawn(process.execPath, [...options, ...files], { env, stdio: 'inherit' });
  walking.on('exit', (code) => process.exit(code ?? 1));
}

walk(process.argv.slice(2)).catch((failure: Error) => {
  console.error(failure.message);
  process.exit(1);
});
