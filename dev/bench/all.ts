import { spawnSync } from 'node:child_process';
import { join } from 'node:path';
import { exportApp } from '../preview/expo';

/** One after the other, so that none disturbs the next. Figures only: no outcome fails anything. */
const benches =
  'networkCheck orderCheck startUp home shop wallet network chat shifts team work map androidBundle'.split(
    ' ',
  );

async function measureAll() {
  await exportApp('web');
  for (const bench of benches) {
    const args = ['--import', 'tsx', join(__dirname, `${bench}.ts`)];
    const { status } = spawnSync(process.execPath, args, { stdio: ['ignore', 'inherit', 'pipe'] });
    if (status !== 0) console.log(`${bench}: could not be measured`);
  }
}

measureAll().catch((failure: Error) => console.error(failure.message));
