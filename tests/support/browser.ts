import { setTimeout as sleep } from 'node:timers/promises';
import {
  type Browser,
  type BrowserContext,
  chromium,
  type Locator,
  type Page,
  type Request,
} from 'playwright-core';
import type { Circuit } from '../../dev/circuit/machine/call';
import { circuitOrigin } from '../../dev/circuit/machine/wire';
import { exportApp } from '../../dev/preview/expo';
import { type Preview, servePreview } from '../../dev/preview/server';
import type { Settings } from '../../dev/preview/settings';
import { aheadAt, begin, clockAhead } from '../../dev/testing/clock';
import { findChromium } from '../../scripts/chromium';
import { borrowCamera, cameraArguments, showCamera } from './camera';
import { learnPatience } from './patience';

const phoneSize = { width: 412, height: 915 };

/** The app on a phone of its own, with a circuit of its own: used as a person uses it. */
export type Phone = {
  page: Page;
  circuit: Circuit;
  /** Whatever can be pressed under this name. */
  button(name: string | RegExp): Locator;
  press(name: string | RegExp): Promise<void>;
  type(field: string, text: string): Promise<void>;
  /** Waits until the text shows. */
  sees(text: string | RegExp): Promise<void>;
  seesNo(text: string | RegExp): Promise<void>;
  /** Starts the app, unless something was done on this phone already. */
  start(): Promise<void>;
  /**
   * Makes one of the circuit's people the one who uses the phone. Before the app has started they signed in some other
   * day, which spares every walk the provider's page; afterwards they go through it.
   */
  signIn(name: string): Promise<void>;
  back(): Promise<void>;
  /** Holds a QR code before the camera, which is this phone's from then on. */
  pointCameraAt(text: string): Promise<void>;
  /** Ends the app at once, whatever it is doing, and starts it again. */
  restart(): Promise<void>;
  /** Another person's phone in the same circuit, which a link may have opened. */
  another(link?: string): Promise<Phone>;
  /** The app in a second window of the same browser. */
  window(): Promise<Phone>;
  /** Lets minutes go by at once for everybody, in a walk that holds the clock. */
  pass(minutes: number): Promise<void>;
};

export type Start = {
  /** The build's settings, when they are not the preview's. */
  settings?: Settings;
  /** A single component in place of the app. */
  example?: string;
  /** The link that opened the app. */
  link?: string;
  /** Whether the phone has already granted notifications and position. */
  permissions?: boolean;
  /** When it is, for the circuit and on its phones; the moment of all tests, unless told otherwise. */
  at?: string;
  /** Whether the walk can move the phones' clock, with `pass` or `page.clock`. They draw no true frames then. */
  holdsClock?: boolean;
};

/**
 * What the browser leaves out: the suggestions below its address bar, which are two more pages for each phone, an empty
 * page held ready for the next one, and what Playwright leaves out itself, since a browser heeds only the last such
 * list.
 */
const unwanted = [
  ...['WebUIOmniboxPopup', 'WebUIOmniboxAimPopup', 'SpareRendererForSitePerProcess'],
  ...['AvoidUnnecessaryBeforeUnloadCheckSync', 'DestroyProfileOnBrowserClose', 'HttpsUpgrades'],
  ...['HttpsFirstBalancedModeAutoEnable', 'LensOverlay', 'MediaRouter', 'PaintHolding'],
  ...['SuppressFullscreenFromUnfocusedView', 'ThirdPartyStoragePartitioning', 'TcpPortRandomizationWin'],
  ...['AvoidCorsURLLoaderRestartOnRedirect', 'OptimizationHints', 'NetworkTimeServiceQuerying', 'AimEnabled'],
  'PreconnectToSearch',
].join();

/** How the browser is started. */
export const browserArguments = ['--disable-quic', `--disable-features=${unwanted}`, ...cameraArguments];

let browser: Promise<Browser> | undefined;
let built: Promise<string> | undefined;

/** Closes the browser that all phones of this process share. */
export async function closeBrowser() {
  await (await browser)?.close();
}

export async function openPhone(start: Start = {}) {
  built ??= exportApp('web');
  const { settings, at = begin, holdsClock = false } = start;
  let ahead = aheadAt(at);
  const now = () => Date.now() + ahead;
  const preview = await servePreview({ source: { folder: await built }, settings, now });
  const contexts: BrowserContext[] = [];
  const errors: string[] = [];
  const underway = new Set<Request>();

  async function open({ example, link, permissions = true }: Start): Promise<Phone> {
    const context = await newContext(permissions);
    contexts.push(context);
    context.on('request', (request) => void (isOfApp(request) && underway.add(request)));
    context.on('requestfinished', (request) => underway.delete(request));
    context.on('requestfailed', (request) => underway.delete(request));
    if (holdsClock) await context.clock.install({ time: now() });
    else await context.addInitScript(clockAhead(ahead));
    const query = new URLSearchParams({ ...(example && { example }), ...(link && { link }) });
    const phone = await openWindow(context, `${preview.address}/app?${query}`);
    if (example || link) await phone.start();
    return phone;
  }

  async function openWindow(context: BrowserContext, address: string): Promise<Phone> {
    const page = await context.newPage();
    page.setDefaultTimeout(30_000);
    learnPatience(page);
    page.on('pageerror', (error) => errors.push(String(error.stack ?? error)));
    return phoneOn(page, address, preview, {
      another: (link) => open({ permissions: start.permissions, link }),
      async window() {
        const window = await openWindow(context, `${preview.address}/app`);
        await window.start();
        return window;
      },
      pointCameraAt,
      pass,
    });
  }

  let returnCamera: (() => void) | undefined;
  async function pointCameraAt(text: string) {
    returnCamera ??= await borrowCamera();
    showCamera(text);
  }

  async function pass(minutes: number) {
    if (!holdsClock) throw new Error('Only a walk with `holdsClock` can let time pass.');
    // A request that hours went over would fail.
    for (let waits = 0; underway.size > 0 && waits < 100; waits++) await sleep(50);
    ahead += minutes * 60_000;
    await Promise.all(contexts.map(({ clock }) => clock.fastForward(minutes * 60_000)));
  }

  async function close() {
    for (const context of contexts) await context.close();
    returnCamera?.();
    preview.close();
  }

  return {
    phone: await open(start),
    pages: () => contexts.flatMap((context) => context.pages()),
    errors,
    close,
  };
}

function isOfApp(request: Request): boolean {
  return request.url().startsWith(`${circuitOrigin}/api/mobile/`);
}

async function newContext(permissions: boolean): Promise<BrowserContext> {
  browser ??= chromium.launch({
    executablePath: findChromium() ?? undefined,
    args: browserArguments,
  });
  const context = await (await browser).newContext({
    viewport: phoneSize,
    deviceScaleFactor: 2,
    hasTouch: true,
    colorScheme: 'dark',
    locale: 'it-IT',
    timezoneId: 'Europe/Brussels',
    geolocation: { latitude: 50.6405, longitude: 5.5719 },
    permissions: permissions ? ['geolocation', 'notifications'] : [],
  });
  if (permissions) {
    await context.addInitScript(() => {
      for (const phone of [1, 2]) localStorage.setItem(`phone ${phone}:notifications`, 'granted');
    });
  }
  return context;
}

function phoneOn(
  page: Page,
  address: string,
  { circuit, address: provider }: Preview,
  world: Pick<Phone, 'another' | 'window' | 'pointCameraAt' | 'pass'>,
): Phone {
  const pressable =
    'button,a,[role=button],[role=tab],[role=link],[role=switch],[role=radio],[role=checkbox]';

  function button(name: string | RegExp): Locator {
    const labelled = page.getByLabel(name, { exact: true }).and(page.locator(pressable));
    const written = page.locator(pressable).filter({ has: page.getByText(name, { exact: true }) });
    return labelled.or(written).filter({ visible: true }).last();
  }

  function shown(text: string | RegExp): Locator {
    return page.getByText(text).filter({ visible: true }).first();
  }

  let started: Promise<unknown> | undefined;
  async function start() {
    started ??= page.goto(address);
    await started;
  }

  /** Leaves on the phone what the provider gave somebody who signed in there. */
  async function holdCredentials(name: string) {
    await page.goto(`${provider}/circuit/sign-in`);
    await page.evaluate(async (code) => {
      const reply = await fetch('/circuit/token', { method: 'POST', body: JSON.stringify({ code }) });
      localStorage.setItem('phone 1:identity', await reply.text());
    }, circuit.person(name).subject);
  }

  const phone: Phone = {
    page,
    circuit,
    button,
    start,
    async press(name) {
      await start();
      await button(name).click();
    },
    type: (field, text) => page.getByLabel(field, { exact: true }).filter({ visible: true }).fill(text),
    async sees(text) {
      await start();
      await shown(text).waitFor();
    },
    seesNo: (text) => shown(text).waitFor({ state: 'detached' }),
    async signIn(name) {
      if (started) {
        await phone.press('Accedi');
        await page.frameLocator('dialog iframe').getByText(name).click();
      } else {
        await holdCredentials(name);
        await start();
        await page.locator(pressable).first().waitFor();
      }
      await page.getByLabel('Accesso in corso').first().waitFor({ state: 'detached' });
    },
    back: () => page.keyboard.press('Escape'),
    restart: async () => void (await page.reload()),
    ...world,
  };
  return phone;
}
