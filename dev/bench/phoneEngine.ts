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

/** A different one for each kind and number, in the form of the service's. */
export function uuid(kind: number, number: number): string {
  const digits = (kind * 1_000_003 + number * 7919).toString(16).padStart(12, '0');
  return `5e0f${digits.slice(-4)}-${digits.slice(-4)}-4a7c-9b1d-${digits}`;
}

/** Prints how long a module of this folder takes to check a reply, beside the parsing of its JSON. */
export function timeCheck(name: string, module: string, reply: unknown): void {
  const { parsing, check } = runOnPhoneEngine(module, reply);
  const ratio = (check / parsing).toFixed(2);
  console.log(`${name}: check ${check} ms, parsing ${parsing} ms, ratio ${ratio} (wanted: 2.5 at most)`);
}

/** The module finds the reply as a global text, and prints both times. */
function runOnPhoneEngine(module: string, reply: unknown): { parsing: number; check: number } {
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
