import { type ChildProcessByStdio, spawn } from 'node:child_process';
import { rmSync } from 'node:fs';
import { join } from 'node:path';
import type { Readable } from 'node:stream';
import type { Settings } from './settings';

type Program = ChildProcessByStdio<null, Readable, Readable>;

const root = join(__dirname, '../..');

/** Runs the project's Expo command line, with these build settings and no others. */
export function expo(args: string[], settings: Settings = {}, folder = root): Program {
  const env: NodeJS.ProcessEnv = { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1' };
  for (const name of Object.keys(env)) {
    if (name.startsWith('ZEFO_')) delete env[name];
  }
  Object.assign(env, settings);
  const program = join(root, 'node_modules/expo/bin/cli');
  return spawn(process.execPath, [program, ...args], { cwd: folder, env, stdio: ['ignore', 'pipe', 'pipe'] });
}

/** For the phone the scripts as its build packs them, before the engine's compiler turns them into code of its own. */
const options = { android: ['--no-bytecode', '--no-minify'], web: [] };

/**
 * Exports an app as it would be delivered, into a folder that lasts as long as this process. Programs that it
 * starts from then on find that folder in their environment, and export nothing themselves.
 */
export async function exportApp(platform: 'android' | 'web'): Promise<string> {
  const place = `BUILT_${platform.toUpperCase()}`;
  const built = process.env[place];
  if (built) return built;
  const folder = join(root, '.preview', `${platform}-${process.pid}`);
  process.on('exit', () => rmSync(folder, { recursive: true, force: true }));
  await output(expo(['export', '--platform', platform, '--output-dir', folder, ...options[platform]]));
  process.env[place] = folder;
  return folder;
}

/** What the program prints; when it fails, that and its complaints are the error. */
export async function output(program: Program): Promise<string> {
  let printed = '';
  let complaints = '';
  program.stdout.on('data', (part) => {
    printed += part;
  });
  program.stderr.on('data', (part) => {
    complaints += part;
  });
  const code = await new Promise((resolve) => program.on('close', resolve));
  if (code !== 0) throw new Error(printed + complaints);
  return printed;
}
