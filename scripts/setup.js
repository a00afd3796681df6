// Installs what the project needs and this machine lacks. It runs first, so it uses nothing but Node itself.
const { spawnSync } = require('node:child_process');
const { existsSync, readFileSync } = require('node:fs');
const { join } = require('node:path');
const { findChromium } = require('./chromium');

const root = join(__dirname, '..');
const [major, minor] = process.versions.node.split('.').map(Number);

if (major < 20 || (major === 20 && minor < 19)) {
  fail(`ZEFO needs Node 20.19 or later, and this is ${process.version}.`);
}
if (!packagesAreInstalled()) {
  console.log('Installing packages…');
  run('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error']) ||
    fail('The packages could not be installed.');
}
if (process.argv.includes('--browser') && !findChromium()) {
  console.log('Installing Chromium…');
  installChromium() || fail('No Chromium could be installed. Install one, or name its program in CHROMIUM.');
}

/** npm keeps beside the packages what it installed; a changed lock file names others. */
function packagesAreInstalled() {
  const record = join(root, 'node_modules/.package-lock.json');
  if (!existsSync(record)) return false;
  const wanted = packagesOf(join(root, 'package-lock.json'));
  const installed = packagesOf(record);
  return Object.entries(wanted).every(
    ([path, { version, optional }]) =>
      path === '' || (installed[path] ? installed[path].version === version : optional),
  );
}

function packagesOf(lockFile) {
  return JSON.parse(readFileSync(lockFile, 'utf8')).packages;
}

function installChromium() {
  const debian = process.getuid?.() === 0 && existsSync('/usr/bin/apt-get');
  if (
    debian &&
    run('apt-get', ['update', '-qq']) &&
    run('apt-get', ['install', '-y', '-qq', 'chromium', 'fonts-noto-color-emoji'])
  )
    return true;
  return run(process.execPath, [join(root, 'node_modules/playwright-core/cli.js'), 'install', 'chromium']);
}

function run(program, args) {
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
  const windows = process.platform === 'win32';
  return spawnSync(program, args, { cwd: root, env, stdio: 'inherit', shell: windows }).status === 0;
}

function fail(message) {
  console.error(message);
  process.exit(1);
}
