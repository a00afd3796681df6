import assert from 'node:assert/strict';
import { execFileSync } from 'node:child_process';
import { cpSync, existsSync, mkdirSync, readdirSync, readFileSync, rmSync, symlinkSync } from 'node:fs';
import { join } from 'node:path';
import { createFingerprintAsync } from '@expo/fingerprint';
import { AndroidConfig } from 'expo/config-plugins';
import { expo, output } from '../dev/preview/expo';

const root = join(__dirname, '..');
const copy = join(root, '.preview', `native-${process.pid}`);

type Manifest = AndroidConfig.Manifest.AndroidManifest['manifest'];

/** All that the installed app may ask of a phone. Whoever adds to it must mean to. */
const permissions = [
  'ACCESS_BACKGROUND_LOCATION',
  'ACCESS_COARSE_LOCATION',
  'ACCESS_FINE_LOCATION',
  'ACCESS_NETWORK_STATE',
  'CAMERA',
  'FOREGROUND_SERVICE',
  'FOREGROUND_SERVICE_LOCATION',
  'INTERNET',
  'MODIFY_AUDIO_SETTINGS',
  'POST_NOTIFICATIONS',
  'READ_EXTERNAL_STORAGE',
  'RECEIVE_BOOT_COMPLETED',
  'RECORD_AUDIO',
  'VIBRATE',
  'WRITE_EXTERNAL_STORAGE',
];

/** Generates the native project in a copy, since the generator writes where it reads, and checks its manifest. */
async function checkNativeProject() {
  process.on('exit', () => rmSync(copy, { recursive: true, force: true }));
  mkdirSync(copy, { recursive: true });
  for (const name of ['package.json', 'app.config.ts', 'assets', 'modules', 'plugins']) {
    if (existsSync(join(root, name))) cpSync(join(root, name), join(copy, name), { recursive: true });
  }
  symlinkSync(join(root, 'node_modules'), join(copy, 'node_modules'), 'junction');
  const settings = {
    ZEFO_PROVIDER_HOST: 'accesso.zefo.test',
    ZEFO_INVITE_ORIGIN: 'https://invito.zefo.test',
  };
  await output(expo(['prebuild', '--platform', 'android', '--no-install'], settings, copy));

  const main = join(copy, 'android/app/src/main');
  const own = await readManifest(join(main, 'AndroidManifest.xml'));
  const libraries = await Promise.all(libraryManifests().map(readManifest));
  const removed = permissionsOf(own, true);
  const asked = [own, ...libraries].flatMap((manifest) => permissionsOf(manifest, false));
  assert.deepEqual([...new Set(asked)].filter((name) => !removed.includes(name)).sort(), permissions);

  const services = libraries.flatMap(({ application }) => application?.[0]?.service ?? []);
  const attributes = services.map(({ $ }): Record<string, string | undefined> => ({ ...$ }));
  const location = attributes.find((service) => service['android:name'] === '.services.LocationTaskService');
  assert.equal(location?.['android:foregroundServiceType'], 'location');
  assert.deepEqual(linksOf(own), [
    'MainActivity https://invito.zefo.test',
    'MainActivity zarorevo://orders',
    'MainActivity zarorevo://referral',
    'RedirectActivity zarorevo://accesso.zefo.test',
  ]);
  const application: Record<string, string | undefined> = { ...own.application?.[0]?.$ };
  assert.equal(application['android:allowBackup'], 'false');
  assert.equal(application['android:dataExtractionRules'], '@xml/data_extraction_rules');
  assert.ok(existsSync(join(main, 'res/xml/data_extraction_rules.xml')));
  assert.deepEqual(readdirSync(join(main, 'res/raw')), ['cha_ching.wav']);
  assert.match(linkedModules(), /"eu\.zefo\.ticket\.ZefoTicketModule"/);
  const activity = readFileSync(join(main, 'java/eu/zefo/app/MainActivity.kt'), 'utf8');
  assert.match(activity, /setRecentsScreenshotEnabled\(false\)/);
  assert.equal(await fingerprint('/here.pem'), await fingerprint('/there/as-well.pem'));
}

/** What decides which packages an update fits, with the updates' certificate at some place. */
async function fingerprint(certificate: string): Promise<string> {
  process.env.ZEFO_UPDATES_URL = 'https://aggiornamenti.zefo.test';
  process.env.ZEFO_UPDATES_CERTIFICATE = certificate;
  // The files are the same each time, and take long to read.
  return (await createFingerprintAsync(root, { platforms: ['android'], ignorePaths: ['**/*'] })).hash;
}

/** What the build will link into the app, the app's own modules included. */
function linkedModules(): string {
  const program = join(root, 'node_modules/expo-modules-autolinking/bin/expo-modules-autolinking.js');
  const args = [program, 'resolve', '--platform', 'android', '--json'];
  return execFileSync(process.execPath, args, { cwd: copy, encoding: 'utf8' });
}

async function readManifest(file: string): Promise<Manifest> {
  return (await AndroidConfig.Manifest.readAndroidManifestAsync(file)).manifest;
}

/** Every installed module with a native side is linked into the app, with its own manifest. */
function libraryManifests(): string[] {
  return readdirSync(join(root, 'node_modules'))
    .filter((name) => /^(expo|react-native)-/.test(name))
    .map((name) => join(root, 'node_modules', name, 'android/src/main/AndroidManifest.xml'))
    .filter(existsSync);
}

function permissionsOf(manifest: Manifest, removed: boolean): string[] {
  return (manifest['uses-permission'] ?? [])
    .filter(({ $ }) => 'tools:node' in $ === removed)
    .map(({ $ }) => $['android:name'].replace('android.permission.', ''));
}

/** Which addresses open which activity. */
function linksOf(manifest: Manifest): string[] {
  const links = (manifest.application?.[0]?.activity ?? []).flatMap((activity) => {
    const name = activity.$['android:name'].split('.').at(-1);
    const data = (activity['intent-filter'] ?? []).flatMap((filter) => filter.data ?? []);
    return data.map(({ $ }) => `${name} ${$['android:scheme']}://${$['android:host']}`);
  });
  return [...new Set(links)].sort();
}

checkNativeProject().catch((failure: Error) => {
  console.error(failure.message);
  process.exit(1);
});
