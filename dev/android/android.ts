/*
 * The app as a phone runs it, without a phone: the very scripts of the Android build, in Node, against a circuit of
 * their own. What is native there is played by the few lines beside this file, written after the installed modules'
 * Kotlin.
 *
 * It can't show how something is laid out and what covers it, gestures, the phone's engine (this is Node's), or
 * mistakes in the Kotlin.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { Script } from 'node:vm';
import { createCircuit } from '../circuit/machine/circuit';
import { pushesFor } from '../circuit/machine/phones';
import { exportApp } from '../preview/expo';
import { appConfig, previewSettings } from '../preview/settings';
import { aheadAt, begin } from '../testing/clock';
import type { Device } from './device';
import { installExpo } from './expo';
import { installReactNative, type Start } from './reactNative';
import { createRun, type Run } from './run';
import { installScreen, type Screen } from './screen';
import { createFiles } from './services/files';
import { installedModules } from './services/installed';
import { createKeystore } from './services/keystore';
import { createLocation } from './services/location';
import { networkOf } from './services/network';
import { createNotifications, pushToken } from './services/notifications';
import { createPermissions } from './services/permissions';
import { createPictures } from './services/pictures';
import { createProvider } from './services/provider';

type App = { run: Run; screen: Screen; native: ReturnType<typeof installReactNative>; emit: Device['emit'] };

const patience = 20_000;
const quickestFinger = 250;

let scripts: Promise<Script> | undefined;

async function loadScripts(): Promise<Script> {
  const folder = join(await exportApp('android'), '_expo/static/js/android');
  const filename = join(folder, readdirSync(folder)[0] as string);
  return new Script(readFileSync(filename, 'utf8'), { filename });
}

export type Android = Awaited<ReturnType<typeof openAndroid>>;

/** With `permissions` the phone has already granted notifications and position; `at` sets its clock. */
export async function openAndroid({ permissions: areGranted = true, at = begin } = {}) {
  scripts ??= loadScripts();
  const [bundle, manifest] = await Promise.all([scripts, appConfig(previewSettings)]);
  const ahead = aheadAt(at);
  const circuit = createCircuit({ now: () => Date.now() + ahead });
  /** The errors that ended the app. */
  const crashes: string[] = [];
  let app: App | undefined;
  let isClosed = false;

  const device: Device = {
    circuit,
    run: () => app?.run,
    isOnScreen: () => app?.native.isActive() ?? false,
    show() {
      if (!app) return start();
      app.native.draw();
      app.native.setActive(true);
    },
    async wake() {
      if (app) return;
      start({ isHidden: true });
      // What waited for the app is told a second after it listens.
      await sleep(1000);
    },
    async behind(work) {
      const native = app?.native;
      native?.setActive(false);
      try {
        return await work();
      } finally {
        native?.setActive(true);
      }
    },
    emit: (module, event, body) => app?.emit(module, event, body),
  };
  const permissions = createPermissions(device, areGranted ? ['notifications', 'location'] : []);
  const files = createFiles(circuit.now);
  const location = createLocation(device, permissions);
  const notifications = createNotifications(device, permissions);
  const provider = createProvider(device);
  const modules = {
    ...installedModules(manifest),
    ...createKeystore(),
    ...files.modules,
    ...location.modules,
    ...notifications.modules,
    ...createPictures(device, files),
  };

  function start(begin: Start = {}) {
    end();
    const run = createRun(ahead);
    const screen = installScreen(run);
    const libraries = { A0Auth0: provider.client(run) };
    const native = installReactNative(run, { ...begin, libraries, crashed });
    const emit = installExpo(run, { ...modules, ...networkOf(run, circuit) });
    app = { run, screen, native, emit };
    run.load(bundle);
    if (!begin.isHidden) native.draw();
  }

  function end() {
    app?.run.end();
    app = undefined;
  }

  function crashed(message: string) {
    crashes.push(message);
    end();
  }

  async function receivePushes() {
    while (!isClosed) for (const push of await pushesFor(circuit, pushToken)) notifications.push(push);
  }

  const texts = () => (app ? [...app.native.texts(), ...app.screen.texts()] : crashes);
  const shows = (text: string | RegExp) =>
    texts().some((shown) => (typeof text === 'string' ? shown.includes(text) : text.test(shown)));

  async function until<T>(what: string, look: () => T | undefined | false): Promise<T> {
    for (const end = Date.now() + patience; Date.now() < end; await sleep(20)) {
      const found = look();
      if (found) return found;
    }
    throw new Error(`${what}: ${texts().join(' | ').slice(0, 3000)}`);
  }

  start();
  void receivePushes();

  const phone = {
    circuit,
    crashes,
    async press(name: string | RegExp) {
      const matches = (text: string) => (typeof name === 'string' ? text.trim() === name : name.test(text));
      const find = () => app?.native.button(matches) ?? app?.screen.button(matches);
      (await until(`Nothing to press is called ${name}`, find))();
      await sleep(quickestFinger);
    },
    async type(field: string, text: string) {
      (await until(`No field is called ${field}`, () => app?.screen.field(field)))(text);
      await sleep(quickestFinger);
    },
    sees: (text: string | RegExp) => until(`Never saw ${text}`, () => shows(text)),
    seesNo: (text: string | RegExp) => until(`Still sees ${text}`, () => !shows(text)),
    /** Goes through the provider's page as one of the circuit's people. */
    async signIn(name: string) {
      await phone.press('Accedi');
      await (await phone.providerPage()).choose(name);
      await until('Still signs in', () => !app?.screen.isLabelled('Accesso in corso'));
    },
    providerPage: () => until('The provider’s page is not open', provider.page),
    async back() {
      if (!app?.screen.closeWindow()) app?.native.emit('hardwareBackPress');
    },
    /** Ends the app at once, whatever it is doing. */
    end,
    restart: async () => start(),
    /** Comes back by the app's icon, whatever stands before it. */
    comeBack() {
      provider.page()?.leave();
      device.show();
    },
    /** The address outside of the app that it has opened. */
    opened: () => until('The app has opened nothing', () => app?.native.opened()),
    /** Opens the app by a link. */
    follow(link: string) {
      if (!app) return start({ link });
      device.show();
      app.native.emit('url', { url: link });
    },
    /** Opens the app by a notification in the phone's list. */
    openPush: (title: string) => until(`No push is called ${title}`, () => notifications.tap(title)),
    /** Takes the phone somewhere else. */
    move: location.move,
    /** From now on this run of the app fails to draw such views. */
    breakView: (view: string) => app?.screen.broken.add(view),
    /** The error that ended the app, which was expected. */
    crashed: () => until('The app has not ended', () => crashes.shift()),
    close() {
      isClosed = true;
      end();
    },
  };
  return phone;
}
