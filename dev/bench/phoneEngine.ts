import { execFileSync } from 'node:child_process';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { buildSync } from 'esbuild';

const root = join(__dirname, '../..');
const folders: Partial<Record<NodeJS.Platform, string>> = {
  linux: 'linux64-bin',
  darwin: 'osx-bin',
  win32: 'win64-bin',
};

/** Where the phone's engine keeps its programs for this machine, in each of its packages. */
export const enginePrograms = folders[process.platform] ?? '';

/** Runs a module of this folder on the phone's engine, with `reply` as a global text, and gives what it prints. */
export function runOnPhoneEngine(module: string, reply: unknown): unknown {
  const folder = mkdtempSync(join(tmpdir(), 'zefo-bench-'));
  try {
    const script = join(folder, 'check.js');
    const { outputFiles } = buildSync({
      entryPoints: [join(__dirname, module)],
      bundle: true,
      write: false,
      target: 'es2020',
      tsconfig: join(root, 'tsconfig.json'),
    });
    const text = JSON.stringify(JSON.stringify(reply));
    writeFileSync(script, `var reply = ${text};\n${outputFiles[0]?.text}`);
    const engine = join(root, 'node_modules/hermes-engine-cli', enginePrograms, 'hermes');
    return JSON.parse(execFileSync(engine, ['-O', script], { encoding: 'utf8' }));
  } finally {
    rmSync(folder, { recursive: true });
  }
}
