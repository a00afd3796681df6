import assert from 'node:assert/strict';
import { readdirSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { circuitOrigin } from '../dev/circuit/machine/wire';
import { exportApp } from '../dev/preview/expo';

/** Compiles the app for the phone; nothing of the preview's circuit may end up in it. Gives its size. */
export async function checkAndroidBundle(): Promise<number> {
  const folder = await exportApp('android');
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' });
  const bundle = files.map((file) => join(folder, file)).find((file) => file.endsWith('.hbc'));
  assert.ok(bundle, 'There is no compiled bundle.');
  assert.equal(readFileSync(bundle).includes(circuitOrigin), false, 'The bundle holds parts of the preview.');
  return statSync(bundle).size;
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
