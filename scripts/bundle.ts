import assert from 'node:assert/strict';
import { execFileSync } from 'node:child_process';
import { readdirSync, readFileSync, rmSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { enginePrograms } from '../dev/bench/phoneEngine';
import { circuitOrigin } from '../dev/circuit/machine/wire';
import { exportApp } from '../dev/preview/expo';

const compiler = join(__dirname, '../node_modules/hermes-compiler/hermesc', enginePrograms, 'hermesc');

/** Compiles the app for the phone; nothing of the preview's circuit may end up in it. Gives its size. */
export async function checkAndroidBundle(): Promise<number> {
  const folder = join(await exportApp('android'), '_expo/static/js/android');
  const scripts = join(folder, readdirSync(folder)[0] ?? '');
  assert.equal(
    readFileSync(scripts).includes(circuitOrigin),
    false,
    'The bundle holds parts of the preview.',
  );
  const bundle = join(folder, `../${process.pid}.hbc`);
  try {
    execFileSync(compiler, ['-O', '-w', '-emit-binary', '-out', bundle, scripts]);
    return statSync(bundle).size;
  } finally {
    rmSync(bundle, { force: true });
  }
}

if (require.main === module) {
  checkAndroidBundle().then(
    (size) => console.log(`${(size / 1e6).toFixed(1)} MB`),
    (failure: Error) => {
      console.error(failure.message);
      process.exit(1);
    },
  );
}
