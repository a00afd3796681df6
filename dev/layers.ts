/*
 * Fails the run when a source under src/ names a module in a folder above its own. A file's first
 * folder gives its rank in the list, a quoted path in its text gives another, and the path is
 * reported when its rank is higher. Test files are passed over, and a folder outside the list
 * stops the run with an error.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

/** The folders of src/ from the ground up: each may use those before it, and none after it. */
const layers = [
  ...['platform', 'core', 'i18n', 'member', 'ui'],
  ...['onboarding', 'wallet', 'social', 'shop', 'chat', 'home', 'network'],
  ...['staff', 'drivers', 'delivery', 'merchant', 'admin', 'account', 'app'],
];

const source = join(__dirname, '../src');

/** Each import that goes up, as "FILE uses MODULE". */
function upwardImports(): string[] {
  const files = readdirSync(source, { recursive: true, encoding: 'utf8' }).filter((file) =>
    /(?<!\.test)\.tsx?$/.test(file),
  );
  return files.flatMap((file) => {
    const own = layerOf(file.split(/[\\/]/)[0], file);
    // This matches quoted text, not parsed imports. In shop/Cart.ts, '../core/money' and
    // '#/core/money' both come out as core/money.
    const used = readFileSync(join(source, file), 'utf8').matchAll(/'(#|\.\.?)\/([^']*)'/g);
    return [...used]
      .map(([, from = '', path = '']) => (from === '#' ? path : join(file, '..', from, path)))
      .filter((path) => !path.startsWith('..') && layerOf(path.split(/[\\/]/)[0], path) > own)
      .map((path) => `${file} uses ${path}`);
  });
}

function layerOf(name: string | undefined, path: string): number {
  const layer = layers.indexOf(name ?? '');
  if (layer < 0) throw new Error(`${path} stands in no layer: name its folder in dev/layers.ts.`);
  return layer;
}

const upward = upwardImports();
if (upward.length > 0) {
  console.error(`These use what stands above them:\n${upward.join('\n')}`);
  process.exit(1);
}
